// Games: starting one, and playing it.
#include "tools/play/Games.h"

#include <cstdio>

#include "account/UserInfoModel.h"
#include "game/SingleGameManager.h"
#include "game/SingleGamePlayer.h"
#include "game/SingleGameRootNode.h"
#include "startup/GuideNode.h"
#include "startup/StartPage.h"
#include "tools/drive/Commands.h"
#include "tools/drive/Driver.h"
#include "tools/play/Person.h"
#include "ui/NodeManager.h"

namespace {

SingleGameBase& TheGame() {
  auto& game = SingleGameManager::Instance().currentGame;
  if (!game) throw Driver::Failure("no game is running");
  return *game;
}

bool IsPlaying() {
  const auto& root = SingleGameManager::Instance().singleGameRootNode;
  return root && root->currentSingleGame && !root->Outcome();
}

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
  for (size_t i = 1; i < words.size(); ++i)
    if (words[i] == "level" && i + 1 < words.size())
      level = static_cast<int>(Driver::Number(words[++i]));
    else if (!wire::GameMode_Parse(words[i], &mode))
      throw Driver::Failure("'" + words[i] + "' is no mode");
  const int game = static_cast<int>(Driver::Number(words[0]));
  if (UserInfoModel::logining)
    SingleGameManager::Instance().RequestStartGame(mode, wire::GAME_TYPE_NORMAL, game, level);
  else
    StartHere(driver, game, level, mode);
  Until(
      driver, 20, "the game doesn't start",
      [] { return SingleGameManager::Instance().IsPlaying(); });
  Until(driver, 20, "the first round doesn't begin", [] { return TheGame().IsOpen(); });
}

void Answer(Driver& driver, const Arguments& words) {
  Until(driver, 20, "the game takes no answer", [] { return TheGame().IsOpen(); });
  const Routine acting = Person::Do(TheGame(), words[0] == "right", 0);
  Until(driver, 20, "the gesture doesn't end", [&] { return !acting.IsRunning(); });
}

void Solve(Driver& driver, const Arguments&) {
  Person person({"", 0.1f, 1 << 30});
  Until(driver, 600, "the play doesn't end", [&] {
    if (IsPlaying()) person.Play();
    return !IsPlaying();
  });
}

// How far three people get in the levels of a mode: "+" for a win, and the points in % of the
// level's target; of an endless play the step that they have reached.
void Ladder(Driver& driver, const Arguments& words) {
  if (UserInfoModel::logining)
    throw Driver::Failure("the server knows nothing of these plays: only without a login");
  const int game = static_cast<int>(Driver::Number(words[0]));
  wire::GameMode mode = wire::CHALLENGE;
  if (words.size() > 1 && !wire::GameMode_Parse(words[1], &mode))
    throw Driver::Failure("'" + words[1] + "' is no mode");
  std::printf("level   slow    steady  quick\n");
  for (int level = 1; level <= Games::Levels(game, mode); ++level) {
    std::printf("%5d", level);
    for (const Person::Kind& kind : {Person::kSlow, Person::kSteady, Person::kQuick}) {
      StartHere(driver, game, level, mode);
      Person person(kind);
      Until(driver, 1200, "the play doesn't end", [&] {
        if (IsPlaying()) person.Play();
        return !IsPlaying();
      });
      driver.Frames(0.1);
      const auto& root = *SingleGameManager::Instance().singleGameRootNode;
      const int score = SingleGamePlayerManager::GetSelfPlayer().currentScore;
      const int far = root.Model().IsUnlimitMode()
                          ? root.Model().currentRoundIndex + 1
                          : score * 100 / std::max(root.Common().levelUpScore, 1);
      std::printf("   %c %3d", Games::IsWon(root) ? '+' : '-', far);
      std::fflush(stdout);
    }
    std::printf("\n");
  }
}

const Commands table{
    {"game NUMBER [level] [N] [MODE]",
     "starts a play (CHALLENGE), without a login up to its settlement", Game},
    {"answer right|wrong", "does what the game says how", Answer},
    {"solve", "answers right until the play is over", Solve},
    {"ladder NUMBER [MODE]", "without a login: how far a slow, a steady and a quick person get",
     Ladder},
};

}  // namespace
