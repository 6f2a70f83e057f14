// Games: starting one, and playing it.
#include "tools/play/Games.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <optional>
#include <tuple>

#include "account/UserInfoModel.h"
#include "backend/Match.h"
#include "foundation/DateTime.h"
#include "game/SingleGamePlayer.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "net/MessageProcessor.h"
#include "net/protocol/social.pb.h"
#include "share/Ability.h"
#include "startup/GuideNode.h"
#include "startup/StartPage.h"
#include "tools/drive/Commands.h"
#include "tools/drive/Driver.h"
#include "tools/play/Person.h"
#include "tools/play/WorkOut.h"
#include "ui/NodeManager.h"

namespace {

// Throws rather than give back nothing, so call it only where a game has to be there, or after a
// wait for one.
SingleGameBase& TheGame() {
  auto& game = SingleGameManager::Instance().currentGame;
  if (!game) throw Driver::Failure("no game is running");
  return *game;
}

bool IsPlaying() {
  const auto& root = SingleGameManager::Instance().singleGameRootNode;
  return root && root->currentSingleGame && !root->Outcome();
}

// The mode of that name; of all others a play would never begin.
wire::GameMode ModeOf(const std::string& name) {
  // Gathers the names that would have been accepted, for the message; it is complete only when
  // none of them fitted.
  std::string all;
  const auto& names = *wire::GameMode_descriptor();
  for (int i = 0; i < names.value_count(); ++i) {
    const auto mode = static_cast<wire::GameMode>(names.value(i)->number());
    if (!ModeRow(mode).hasGame) continue;
    if (names.value(i)->name() == name) return mode;
    (all += all.empty() ? "" : ", ") += names.value(i)->name();
  }
  throw Driver::Failure("'" + name + "' is none of " + all);
}

// The condition may act as well as ask: in `PlayOut` and `Solve` the person plays inside it. It is
// called before each step of 0.05 seconds and once more after the last.
template <class Condition>
void Until(Driver& driver, double seconds, const char* what, Condition condition) {
  while (!condition() && (seconds -= 0.05) > 0) driver.Frames(0.05);
  if (!condition()) throw Driver::Failure(what);
}

// What the start opens by itself would lie on the game.
void StartHere(Driver& driver, int game, int level, wire::GameMode mode) {
  Until(driver, 20, "the app doesn't get past its start",
        [] { return !StartPage::Instance || NodeManager::GetNode<GuideNode>(); });
  if (!Games::Start(game, level, mode)) throw Driver::Failure("the game doesn't start");
}

void Game(Driver& driver, const Arguments& words) {
  int level = 1;
  wire::GameMode mode = wire::CHALLENGE;
  // The words after the number may stand in any order: "7 level 3 TRAINING" sets the level to 3,
  // and what is not a level is looked up as a mode. A "level" with nothing behind it is looked up,
  // too.
  for (size_t i = 1; i < words.size(); ++i)
    if (words[i] == "level" && i + 1 < words.size())
      level = static_cast<int>(Driver::Number(words[++i]));
    else
      mode = ModeOf(words[i]);
  const int game = static_cast<int>(Driver::Number(words[0]));
  if (UserInfoModel::logining)
    SingleGameManager::Instance().RequestStartGame(mode, wire::GAME_TYPE_NORMAL, game, level);
  else
    StartHere(driver, game, level, mode);
  // This wait has to come first, since `TheGame` in the next one throws as long as there is no
  // game.
  Until(driver, 20, "the game doesn't start",
        [] { return SingleGameManager::Instance().IsPlaying(); });
  Until(driver, 20, "the first round doesn't begin", [] { return TheGame().IsOpen(); });
}

void Answer(Driver& driver, const Arguments& words) {
  // Between rounds the game may be closed to answers, and a gesture made then would be lost on it.
  Until(driver, 20, "the game takes no answer", [] { return TheGame().IsOpen(); });
  const Routine acting = Person::Do(TheGame(), words[0] == "right", 0);
  Until(driver, 20, "the gesture doesn't end", [&] { return !acting.IsRunning(); });
}

void PlayOut(Driver& driver, Person person) {
  // The person gets a turn before each step, for as long as the play has no outcome.
  Until(driver, 1200, "the play doesn't end", [&] {
    if (IsPlaying()) person.Play();
    return !IsPlaying();
  });
}

void Solve(Driver& driver, const Arguments& words) {
  Person person({"", 0.1f, 1 << 30});
  if (words.empty()) return PlayOut(driver, std::move(person));
  if (words[0] != "round")
    throw Driver::Failure("only a 'round' can be solved, or all of the play");
  // A reference to the living count, while `before` below is a copy made when the wait begins.
  // Were both copies, the round would never seem to end. The end of the play ends the wait as
  // well, as the last round may bring no further one.
  const int& solved = SingleGamePlayerManager::GetSelfPlayer().rightRoundCount;
  Until(driver, 1200, "the round doesn't end", [&, before = solved] {
    if (IsPlaying()) person.Play();
    return !IsPlaying() || solved > before;
  });
}

// ---- The plan of the day

// What opens by itself over the page that somebody wants to see.
void LookAway(Driver& driver) {
  constexpr const char* kQuestions[] = {"ShowBadgeNode", "FriendRecommendNode",
                                        "DeepEvalGuideTipNode", "AppCommentTipNode"};
  // The questions come up a while after the page, so a look at once would miss them.
  driver.Frames(2.5);
  // One may lie behind another or follow it: each turn sends one "back" and looks anew until none
  // of them can be seen.
  while (std::ranges::any_of(kQuestions, [](const char* each) { return Driver::Visible(each); })) {
    driver.Run("key back");
    driver.Frames(1);
  }
}

Person PersonOf(const std::string& name) {
  // The names come from the kinds themselves; the random number makes two persons of one kind
  // differ.
  for (const Person::Kind& kind :
       {Person::kSlow, Person::kSteady, Person::kQuick, Person::kFlawless})
    if (kind.name == name) return Person(kind, Random::Main().Range(0.f, 1.f));
  throw Driver::Failure("'" + name + "' is nobody");
}

// From the ready page until the play is over.
void PlayFromItsPage(Driver& driver, Person person) {
  driver.Run("until btnPlayGame");
  // The button can already be found while its page is still coming in, so some time passes before
  // the tap.
  driver.Frames(0.6);
  driver.Run("tap btnPlayGame");
  Until(driver, 20, "the game doesn't start", [&driver] {
    // The condition also clears the way: whatever offers to be skipped is skipped before the game
    // opens.
    if (Driver::Visible("btn_Skip")) driver.Run("tap btn_Skip");
    return IsPlaying() && TheGame().IsOpen();
  });
  PlayOut(driver, std::move(person));
  driver.Frames(0.1);
}

// One game, from its ready page to its result.
void TrainGame(Driver& driver, Person person) {
  PlayFromItsPage(driver, std::move(person));
  const auto& root = *SingleGameManager::Instance().singleGameRootNode;
  const GameCommonConfig& common = root.Common();
  // The third figure is the score as part of the target: 45 of 60 points print as 75%. The `max`
  // keeps a target of 0 from dividing.
  std::printf("  %2d level %2d %c%4d%% %3d s", common.gameId, common.gameLevel,
              Games::IsWon(root) ? '+' : '-',
              SingleGamePlayerManager::GetSelfPlayer().currentScore * 100 /
                  std::max(common.levelUpScore, 1),
              static_cast<int>(root.Model().playTime));
  // Shows the line at once, though the next game may take long.
  std::fflush(stdout);
  driver.Run("until btnReset");
  LookAway(driver);
}

void Train(Driver& driver, const Arguments& words) {
  // Makes a new person for each game, as a person is used up by the play.
  const auto person = [&words] { return PersonOf(words[0]); };
  // Called for its failure alone: a wrong name ends the command here and not after the way to the
  // plan.
  person();
  driver.Run("until tabs 20");
  driver.Run("open MainPage.OpenMainPage 1");
  LookAway(driver);
  driver.Run("tap btnOpenTrainInfo");
  driver.Run("until btnPlay");
  driver.Frames(0.6);
  driver.Run("tap btnPlay");
  // The first game is played before the condition is asked, the others after each tap on
  // "btnNext": a plan of three games taps it twice.
  for (TrainGame(driver, person()); Driver::Visible("btnNext"); TrainGame(driver, person()))
    driver.Run("tap btnNext");
  driver.Run("tap btnFinishTrain");
  LookAway(driver);
  driver.Run("until closeBtn");
  driver.Frames(2);
  driver.Run("tap closeBtn");
  LookAway(driver);
  const wire::BrainValue& value = UserInfoModel::Instance().brainValue;
  std::printf("   ");
  // Each ability carries a pointer to the getter of its own value, which is called here on the
  // user's values.
  for (const Ability& ability : Ability::All())
    std::printf(" %s %.0f", ability.style, static_cast<double>((value.*ability.value)()));
  std::printf("\n");
}

// ---- The match

// The next of its days, from an hour after it opens to the evening, when all places are known.
void PlayMatch(Driver& driver, const Arguments& words) {
  constexpr int kMorning = 11, kEvening = 23;
  // Gives more than 0 and at most 24 hours. At 14:30 the morning's 11 is 24 - fmod(27.5, 24) =
  // 20.5 hours away; at 9:00 it is 2, and at 11:00 sharp a whole day. The 24 added inside keeps
  // the dividend from going below zero, for which `fmod` would give a negative rest.
  const auto hoursUntil = [](int hour) {
    const DateTime now = DateTime::Now();
    const double passed = static_cast<double>(now.Ticks() - now.Date().Ticks()) / 3'600'000;
    return 24 - std::fmod(24 + passed - hour, 24);
  };
  const auto weekday = [] { return backend::Match::WeekdayOf(backend::World::Today()); };
  // First the hour is set, then whole days are added, so the hour stays the same while the right
  // day is sought.
  driver.Run("restart " + std::to_string(hoursUntil(kMorning)));
  while (weekday() < backend::Match::kFirstDay) driver.Run("restart 24");
  driver.Run("until tabs 20");
  LookAway(driver);
  driver.Run("open MatchActiviteNode");
  driver.Run("until joinInBtn");
  driver.Frames(0.6);
  driver.Run("tap joinInBtn");
  PlayFromItsPage(driver, PersonOf(words[0]));
  const int game = SingleGameManager::Instance().singleGameRootNode->Common().gameId;
  driver.Run("until resetBtn");
  // `away` takes seconds, `restart` above takes hours.
  driver.Run("away " + std::to_string(hoursUntil(kEvening) * 3600));
  // Empty until the reply has come, which a reply without any ranks is not. The frames below have
  // to go on for it to arrive.
  std::optional<wire::RankList_S2C> ranks;
  wire::RankList_C2S request;
  request.set_rank_type(wire::BRAIN_ACTIVE_TODAY);
  request.set_rank_id(weekday());
  request.set_page(1);
  // All places are asked for on one page, and the number printed behind "of" is that of the rows
  // which came back.
  request.set_page_count(100);
  Request<wire::RankList_S2C>(
      &UserInfoModel::Instance(), request,
      [&ranks](const wire::RankList_S2C& reply) { ranks = reply; }, UntilAnswered());
  Until(driver, 20, "nobody knows the places", [&ranks] { return ranks.has_value(); });
  std::printf("game %2d: %5s points, place %2d of %d\n", game, ranks->current_user().num().c_str(),
              ranks->current_user().sort(), ranks->ranks_size());
  std::fflush(stdout);
}

// Plays each level several times as each kind of person and keeps one result for each pair.
// `Climb` fills `levels`, and the two print methods and `Faults` read them, so it has to run
// first.
struct Ladder {
  Driver& driver;
  const int game;
  const wire::GameMode mode;
  // Members are set in the order in which they are declared: `plays` below reads `game` and this
  // one, so both must stand before it.
  const bool isEndless = ModeRow(mode).IsEndless();

  // Whoever searches may be lucky, and one mistake can end an endless play: it takes more plays to
  // see how far people get.
  const int plays = IsSearched(game) || isEndless ? 15 : 5;
  static constexpr Person::Kind kPeople[] = {Person::kSlow, Person::kSteady, Person::kQuick,
                                             Person::kFlawless};
  // The place of the flawless person in `kPeople`, and at the same time the number of ordinary
  // ones before it, over whom the loops below run. A change to the list has to keep that person
  // last.
  static constexpr size_t kFlawless = 3;

  // How far somebody gets in a level: of all plays, the one in the middle. Who makes no mistake
  // has to win even the worst, unless luck with the search decides it.
  struct Rung {
    bool isWon = false;
    int far = 0;  // points in % of the level's target; of an endless play the points
    int seconds = 0, step = 1;
  };
  using Level = std::array<Rung, std::size(kPeople)>;
  // Counted from 0, so `levels[0]` is level 1; within it the places are those of `kPeople`.
  std::vector<Level> levels;

  Rung Play(int level, const Person::Kind& kind, int play) {
    // The seed depends on the play alone, not on the person or the level, so differences between
    // persons don't come from different luck.
    Random::Main().Seed(static_cast<uint64_t>(play) + 1);  // the same boards for all
    StartHere(driver, game, level, mode);
    Person::Search search;
    if (IsSearched(game))
      search = [this, chance = Random(static_cast<uint64_t>(play) + 1)](
                   const SingleGameBase& board) mutable { return WorkOut(game, board, chance); };
    // The second value spreads the plays evenly: with five of them it is 0, 0.2, 0.4, 0.6 and 0.8.
    Person person(kind, static_cast<float>(play) / static_cast<float>(plays), std::move(search));
    for (double left = kLongest; IsPlaying() && left > 0; left -= 0.05) {
      person.Play();
      driver.Frames(0.05);
    }
    // An endless play may reach the limit and is then reported as not won; any other has to end by
    // itself.
    if (IsPlaying() && !isEndless) throw Driver::Failure("the play doesn't end");
    driver.Frames(0.1);
    const auto& root = *SingleGameManager::Instance().singleGameRootNode;
    const int score = SingleGamePlayerManager::GetSelfPlayer().currentScore;
    const int seconds = static_cast<int>(root.Model().playTime);
    // Here `far` holds bare points, as there is no target to measure by, and the step counts from
    // 1.
    if (isEndless)
      return {!IsPlaying() && Games::IsWon(root), score, seconds,
              root.Model().currentRoundIndex + 1};
    return {Games::IsWon(root), score * 100 / std::max(root.Common().levelUpScore, 1), seconds};
  }

  void Climb() {
    for (int level = 1; level <= Games::Levels(game, mode); ++level) {
      // The reference holds as long as nothing is added to `levels`, and `Play` adds nothing.
      Level& rungs = levels.emplace_back();
      for (size_t i = 0; i < rungs.size(); ++i) {
        std::vector<Rung> all;
        for (int play = 0; play < plays; ++play) all.push_back(Play(level, kPeople[i], play));
        // Lost plays sort before won ones, then fewer points before more, then shorter before
        // longer.
        std::ranges::sort(all, {}, [](const Rung& rung) {
          return std::tuple(rung.isWon, rung.far, rung.seconds);
        });
        // Of 5 plays the middle is place 2, of 15 it is place 7, counted from 0. Place 0 is the
        // worst, by which the flawless person is judged unless the game is searched.
        rungs[i] = all[i == kFlawless && !IsSearched(game) ? 0 : all.size() / 2];
      }
    }
  }

  // Somebody gets clearly further than in the level before, and the others don't fall back.
  bool IsEasier(size_t level) const {
    // The first level has none before it, and the points of endless plays are no percentages.
    if (level == 0 || isEndless) return false;
    int now = 0, before = 0;
    for (size_t i = 0; i < kFlawless; ++i) {
      now += levels[level][i].far;
      before += levels[level - 1][i].far;
    }
    // The sums of three persons are compared, so one's gain can be offset by another's loss. The
    // margin leaves room for chance: after a sum of 200 the line is at 211, so 212 is easier and
    // 210 is not.
    return now > before * 1.04 + 3;
  }

  // What should not be so.
  std::string Faults(size_t level) const {
    std::string faults;
    if (ModeRow(mode).settler == GameModeRow::Settler::Evaluation) return faults;  // it measures
    if (isEndless) {
      // The seconds were cut to whole ones, so a play stopped by the limit may stand a little
      // below it.
      if (levels[level][0].seconds >= kLongest - 1) faults += " slow never ends";
      return faults;
    }
    // The slow person should win the first level but not the last, and the flawless one each of
    // them. With a single level only the first of the two rules for the slow one applies.
    if (level == 0 && !levels[0][0].isWon) faults += " slow loses";
    if (level > 0 && level + 1 == levels.size() && levels[level][0].isWon) faults += " slow wins";
    if (!levels[level][kFlawless].isWon) faults += " flawless loses";
    if (IsEasier(level)) faults += " easier";
    return faults;
  }

  void PrintTable() const {
    std::printf("level   slow    steady  quick   flawless\n");
    for (size_t level = 0; level < levels.size(); ++level) {
      std::printf("%5zu", level + 1);
      for (const Rung& rung : levels[level]) {
        std::printf("   %c %3d", rung.isWon ? '+' : '-', rung.far);
        if (isEndless) std::printf(" (step %d, %d s)", rung.step, rung.seconds);
      }
      std::printf("  %s\n", Faults(level).c_str());
    }
  }

  // "+" and "-" for each level, and the steady person's points.
  void PrintLine() const {
    // For three levels each ordinary person gives a group such as "++-"; the percentages of the
    // steady one follow, then the faults.
    std::printf("%4d ", game);
    for (size_t i = 0; i < kFlawless; ++i) {
      std::printf(" ");
      for (const Level& level : levels)
        if (isEndless)
          std::printf("%5d (step %2d, %4d s) ", level[i].far, level[i].step, level[i].seconds);
        else
          std::printf("%c", level[i].isWon ? '+' : '-');
    }
    std::printf(" ");
    for (const Level& level : levels)
      if (!isEndless) std::printf(" %3d", level[1].far);
    std::string faults;
    // Each fault text begins with a space, so an easier third level prints as "3: easier".
    for (size_t level = 0; level < levels.size(); ++level)
      if (const std::string found = Faults(level); !found.empty())
        faults += "  " + std::to_string(level + 1) + ":" + found;
    std::printf("%s\n", faults.c_str());
  }

 private:
  static constexpr double kLongest = 1200;
};

void ClimbLadder(Driver& driver, const Arguments& words) {
  // Asked before anything is played, since `StartHere` starts the plays in the app itself.
  if (UserInfoModel::logining)
    throw Driver::Failure("the server knows nothing of these plays: only without a login");
  wire::GameMode mode = wire::CHALLENGE;
  bool isShort = false;
  for (size_t i = 1; i < words.size(); ++i)
    if (words[i] == "short")
      isShort = true;
    else
      mode = ModeOf(words[i]);
  // `levels` starts empty, and the number of plays follows from the game and the mode.
  Ladder ladder{driver, static_cast<int>(Driver::Number(words[0])), mode};
  ladder.Climb();
  // Prints only when all levels are climbed; a play that fails on the way ends the command without
  // a table.
  isShort ? ladder.PrintLine() : ladder.PrintTable();
}

const Commands table{
    {"game NUMBER [level] [N] [MODE]",
     "starts a play (CHALLENGE), without a login up to its settlement", Game},
    {"answer right|wrong", "does what the game says how", Answer},
    {"solve [round]", "answers right until the play is over, or only this round", Solve},
    {"train slow|steady|quick", "plays today's plan as such a person does, and says how it went",
     Train},
    {"match slow|steady|quick|flawless",
     "plays the match on its next day as such a person does, and says the place", PlayMatch},
    {"ladder NUMBER [MODE] [short]",
     "without a login: how far a slow, a steady, a quick and a flawless person get", ClimbLadder},
};

}  // namespace
