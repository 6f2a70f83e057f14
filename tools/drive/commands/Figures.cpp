// Plays a game and compares each figure that the app shows with what was played.
#include <algorithm>
#include <cctype>
#include <map>

#include "account/UserInfoModel.h"
#include "foundation/MiscUtils.h"
#include "game/Scoreboard.h"
#include "game/SingleGamePlayer.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "game/ready/GameReadyNode.h"
#include "game/settle/ChallengeSettleRankItem.h"
#include "game/settle/GameSettleNode.h"
#include "game/top/GameTop.h"
#include "tools/drive/Commands.h"
#include "tools/drive/Driver.h"
#include "tools/play/Games.h"
#include "tools/play/Person.h"
#include "ui/NodeManager.h"

namespace {

// Takes the last object of that name in the order of the tree, seen or not. Without an object or a
// text on it the result is empty, which `Figure` turns into -1.
std::string TextOf(const std::string& name) {
  const auto all = Driver::All(name);
  const auto* text = all.empty() ? nullptr : all.back()->Get<engine::Text>();
  return text ? text->GetText() : "";
}

// "Target 1,234" is 1234, "×1.5" is 1.5; -1 without a figure.
double FigureIn(const std::string& text) {
  std::string digits;
  for (const char c : text)
    if (std::isdigit(static_cast<unsigned char>(c)) || c == '.') digits += c;
  return digits.empty() ? -1 : std::atof(digits.c_str());
}
double Figure(const std::string& name) { return FigureIn(TextOf(name)); }

// An object that is still fading in or out doesn't count as shown.
bool IsShown(const std::string& name) {
  const SceneObject* object = Driver::Visible(name);
  return object && object->Opacity() > 0.9f;
}

// Keeps its own tally of each play, taken from how the player's counters change between frames,
// and holds the labels against it. Differences are gathered in `faults_` so that one run tells
// them all; only a step that gets stuck throws. `LookAtPlay` clears the tally of a play, while
// `best_`, `reached_` and `faults_` last from play to play.
class Figures {
 public:
  Figures(Driver& driver, int game) : driver_(driver), game_(game) {}

  // The last person is one who gets nowhere.
  void Play(wire::GameMode mode) {
    mode_ = mode;
    constexpr Person::Kind kPeople[] = {Person::kQuick, Person::kSteady, {"clumsy", 1.8f, 2}};
    for (const Person::Kind& kind : kPeople) {
      what_ = wire::GameMode_Name(mode) + ", " + kind.name;
      // A match is open for one game a day: of the others only the board is looked at.
      const bool isSettled = mode != wire::BRAIN_ACTIVE;
      // Only in levels does a win lead on, so the next person starts where the one before got to;
      // the other modes stay at level 1.
      const int level = mode == wire::CHALLENGE ? reached_ : 1;
      if (isSettled)
        SingleGameManager::Instance().RequestStartGame(mode, wire::GAME_TYPE_NORMAL, game_, level);
      else
        Games::Start(game_, level, mode);
      // A play that already has an outcome doesn't count as begun, so the one before can't be
      // taken for the new one.
      Until(20, "no play begins", [] {
        const auto& game = SingleGameManager::Instance().currentGame;
        return game && game->IsOpen() && !Root().Outcome();
      });
      LookAtPlay(kind);
      if (isSettled) {
        LookAtResult(level);
        LookAtReadyPage();
      } else {
        SingleGameManager::Instance().GameExit(false);
        driver_.Frames(0.5);
      }
    }
  }
  const std::string& Faults() const { return faults_; }

 private:
  static SingleGameRootNode& Root() { return *SingleGameManager::Instance().singleGameRootNode; }
  static SingleGamePlayer& Player() { return SingleGamePlayerManager::GetSelfPlayer(); }

  // Asks before each step, so a condition that already holds costs no frame, and once more at the
  // end to tell success from time run out.
  template <class Condition>
  void Until(double seconds, const char* what, Condition condition) {
    while (!condition() && (seconds -= 0.05) > 0) driver_.Frames(0.05);
    if (!condition()) throw Driver::Failure(what_ + ": " + what);
  }
  // Truth values come in as 1 and 0.
  void Expect(const char* what, double shown, double played) {
    if (std::abs(shown - played) < 0.001) return;
    const std::string fault = MiscUtils::Format("{0}: {1} {2} for {3}", what_, what, shown, played);
    // The text up to and including `what` serves as the key. Once "CHALLENGE, clumsy: score"
    // stands in the list, later differences of the score in that play are dropped, though their
    // figures vary; otherwise one wrong label would add a line in each frame.
    if (faults_.find(fault.substr(0, fault.find(what) + std::string(what).size())) ==
        std::string::npos)
      faults_ += "\n  " + fault;
  }

  // ---- The board, frame by frame

  void LookAtPlay(const Person::Kind& kind) {
    constexpr double kLongest = 400;
    Person person(kind);
    rights_ = wrongs_ = run_ = longest_ = score_ = 0;
    factor_ = 1;
    // The labels get their time to roll at the start of a play, too.
    changedAt_ = Clock::Time();
    for (double left = kLongest; !Root().Outcome() && left > 0; left -= 0.02) {
      person.Play();
      // One frame for each look, since `LookAtBoard` has to see the counters change in as small
      // steps as it can.
      driver_.Frames(0);
      LookAtBoard();
    }
    // Whoever goes on for ever is stopped by the clock.
    if (!Root().Outcome()) SingleGameManager::Instance().TimeUpGameOver();
  }

  void LookAtBoard() {
    constexpr double kRolls = 0.3, kSignStands = 1.3;
    const SingleGamePlayer& player = Player();
    const GameTopTemplate* top =
        Root().gameTop->gameTopTemplate ? &*Root().gameTop->gameTopTemplate : nullptr;
    // `exchange` stores the new count and gives back the old one, so the difference is what this
    // frame brought.
    const int rights = player.currentRightCount - std::exchange(rights_, player.currentRightCount);
    const int wrongs = player.currentWrongCount - std::exchange(wrongs_, player.currentWrongCount);
    // Of a right and a wrong one in the same frame the right one may have come first.
    longest_ = std::max(longest_, run_ + rights);
    // Both tallies are the most that the order within a frame allows. After a run of 4, a right
    // and a wrong answer together make `longest_` at least 5 and `run_` 1.
    run_ = wrongs > 0 ? rights : run_ + rights;
    // The combo may end in the very frame of an answer.
    const Scoreboard next(player, *Root().Model().gameConfig, Clock::UnixMillis());
    // The factor has dropped below the one last shown although this answer counted once: the
    // comparison below would then blame the label for the combo's end.
    const bool hasEnded = player.comboCountMultiple == 1 && next.factor < factor_;
    // Here `factor_` still holds what the frame before showed, which is what the answer should
    // have been multiplied by. It is renewed only afterwards; the other way round the new label
    // would be compared with the old answer.
    if (rights == 1 && wrongs == 0 && top && top->openCombo && player.currentPlusScore != 0 &&
        !hasEnded)
      Expect("the factor of an answer", factor_, player.comboCountMultiple);
    // A hidden pill or combo stands for the factor 1.
    factor_ = IsShown("comboPill") && IsShown("combo") ? Figure("comboBufferTxt") : 1;
    // As the tally is an upper bound, only a larger number of the player's is a fault, not a
    // smaller one.
    if (player.Run() > run_) Expect("answers in a row", player.Run(), run_);
    if (player.longestRun > longest_) Expect("most in a row", player.longestRun, longest_);

    // When the score has changed, the `||` below stops before it stores the target. A target that
    // changed in the same frame is noticed in a later one, which merely starts the wait again.
    const int target = Root().Common().levelUpScore;
    // The points roll anew, too, when a right and a wrong answer leave their sum as it was.
    if (std::exchange(score_, player.currentScore) != player.currentScore ||
        std::exchange(target_, target) != target || (rights > 0 && wrongs > 0))
      changedAt_ = Clock::Time();
    // A rolling label shows figures in between, so it is read only when nothing has changed for
    // `kRolls`; the target and its sign get the longer `kSignStands`.
    if (Clock::Time() > changedAt_ + kRolls) Expect("score", Figure("gameScoreTxt"), score_);
    if (Clock::Time() > changedAt_ + kSignStands && top && top->openTargetScore && target > 0) {
      Expect("target", Figure("targetScoreTxt"), target);
      // Where points can be taken back, only `safeScore` counts towards the target.
      const int safe =
          Root().Model().gameConfig->TakesPointsBack() ? player.safeScore : player.currentScore;
      Expect("target reached", IsShown("reached"), safe >= target);
    }
    if (mode_ != wire::TRAINING && Root().Common().maxWrongCount > 0) {
      // Of a text such as "2/3" the part before the stroke is compared. The player's count is
      // capped for it: 5 mistakes where 3 are allowed must show as 3.
      const std::string mistakes = TextOf("wrongCopmpareTxt");
      Expect("mistakes", FigureIn(mistakes.substr(0, mistakes.find('/'))),
             std::min(player.currentWrongCount, Root().Common().maxWrongCount));
    }
  }

  // ---- What comes after it

  void LookAtResult(int level) {
    constexpr double kHasRolled = 2.5;
    // Taken before the wait, as the score may still change until the result is there. It may grow,
    // but it shrinks only where points are taken back.
    const int before = Player().currentScore;
    const bool isBack = Root().Model().gameConfig->TakesPointsBack();
    Until(20, "no result comes", [] { return NodeManager::GetNode<GameSettleNode>() != nullptr; });
    const int score = Player().currentScore, target = Root().Common().levelUpScore;
    if (score < before && !isBack) Expect("points at the end", score, before);
    driver_.Frames(kHasRolled);
    Expect("the result's score", Figure(mode_ == wire::TRAINING ? "scoreTxt" : "scoreText"), score);
    // Levels and plan share the entry `false`, endless plays have `true`.
    int& best = best_[mode_ == wire::UN_LIMIT];
    best = std::max(best, score);
    if (mode_ == wire::CHALLENGE) {
      const bool isWon = score >= target;
      const std::string title = TextOf("currentLvTxt");
      Expect("the result's level", FigureIn(title.substr(title.rfind('.'))) * 10, level);
      Expect("the result's target", Figure("targetScore"), target);
      // From 1% on the label shows the part, rounded down: 45 of 200 points give 22. With 1 of 200
      // the part would be 0, and the label is expected to show the right answers instead.
      if (!isWon && 100 * score >= target)
        Expect("the part of the target", Figure("passScaleText"), 100 * score / target);
      else if (!isWon && rights_)
        Expect("the right answers without a point", Figure("passScaleText"), rights_);
      // The last level is not passed, however often it is won.
      if (isWon && level < Games::Levels(game_, mode_)) reached_ = level + 1;
    }
    const std::string own = UserInfoModel::Instance().userId;
    // The list holds other people, too; only the user's own row is compared, and with the best
    // score, not the latest.
    for (const SceneObject* row : Driver::All("person"))
      if (const auto* place = row->GetAbove<ChallengeSettleRankItem>();
          place && place->userId == own)
        Expect("the list's score", FigureIn(place->score->GetText()), best);
    driver_.Run("key back");
    driver_.Frames(1);
  }

  void LookAtReadyPage() {
    GameReadyNode::OpenGameReadyNode(mode_, wire::GAME_TYPE_NORMAL, game_, wire::DAILY, nullptr,
                                     false);
    driver_.Frames(2);
    // Of endless plays it knows the best, but has no place for it.
    const bool isEndless = mode_ == wire::UN_LIMIT;
    Expect("the ready page's best",
           isEndless ? GameReadyNode::gameReadyDataModel->historyMaxScore : Figure("maxScore"),
           best_[isEndless]);
    if (mode_ == wire::CHALLENGE)
      Expect("the ready page's level", Figure("curGameBattleLevel"), reached_);
    NodeManager::CloseNode<GameReadyNode>(false);
    driver_.Frames(0.5);
  }

  Driver& driver_;
  const int game_;
  wire::GameMode mode_ = wire::CHALLENGE;
  std::string what_, faults_;
  int rights_ = 0, wrongs_ = 0, run_ = 0, longest_ = 0, score_ = 0, target_ = 0;
  double factor_ = 1, changedAt_ = 0;
  int reached_ = 1;
  std::map<bool, int> best_;  // of endless plays, of all others
};

// One `Figures` serves all modes, so the best score from the levels still counts when the plan is
// played after them. The faults are thrown together at the very end.
void CompareFigures(Driver& driver, const Arguments& words) {
  Figures figures(driver, static_cast<int>(Driver::Number(words[0])));
  for (const wire::GameMode mode :
       {wire::CHALLENGE, wire::TRAINING, wire::UN_LIMIT, wire::BRAIN_ACTIVE})
    figures.Play(mode);
  if (!figures.Faults().empty())
    throw Driver::Failure("shown and played differ" + figures.Faults());
}

const Commands table{
    {"figures NUMBER",
     "three plays in levels, plan, endless and match: does the app say what was played?",
     CompareFigures},
};

}  // namespace
