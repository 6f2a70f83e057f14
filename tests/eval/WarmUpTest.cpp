// The four games that warm up for the evaluation, played in their frame.
#include "eval/games/EvalGameManager.h"
#include "game/GameEvents.h"
#include "game/play/SingleGameRootNode.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

namespace {

// Plays one evaluation game at a time and gathers in results what its end reports. Begin empties
// results and opens the game, Play runs it until a result or the time limit comes, and Leave
// closes it, so that the next one can begin in the same test.
class WarmUpTest : public GameTest {
 protected:
  std::vector<GameEvents::Evaluated> results;

  void SetUp() override {
    GameTest::SetUp();
    GameEvents::evaluationGameOver.Add(&Stage::Lasting(),
                                       [this](const auto& result) { results.push_back(result); });
  }
  static SingleGameManager& Manager() { return SingleGameManager::Instance(); }
  static SingleGameRootNode& Root() { return *Manager().singleGameRootNode; }
  static SingleGamePlayer& Player() { return SingleGamePlayerManager::GetSelfPlayer(); }

  void Begin(int game) {
    results.clear();
    ASSERT_TRUE(EvalGameManager::GameStart(game, 1));
    Open();
  }
  // So many seconds at most.
  void Play(const Person::Kind& kind, double seconds) {
    Person person(kind);
    // Stops at the first result, so a large limit costs nothing when the game ends early. The
    // person acts only while the game has no outcome yet; the frames go on after that, since the
    // result may come later.
    for (; seconds > 0 && results.empty(); seconds -= 0.04) {
      Stage::Frame(0.04);
      if (!Root().Outcome()) person.Play();
    }
  }
  static void Leave() {
    Manager().GameExit(false);
    Frames(20);
    EXPECT_FALSE(Manager().currentGame);
  }
};

class WarmUpGameTest : public WarmUpTest, public testing::WithParamInterface<int> {};

TEST_P(WarmUpGameTest, TheTargetIsASteadyPersonsScore) {
  const std::pair<Person::Kind, bool> people[] = {
      {Person::kSlow, false}, {Person::kSteady, true}, {{"blind", 0.3f, 1}, false}};
  for (const auto& [kind, reaches] : people) {
    SCOPED_TRACE(kind.name);
    Begin(GetParam());
    Play(kind, 200);
    ASSERT_EQ(results.size(), 1u);
    EXPECT_EQ(results[0].score >= results[0].levelUpScore, reaches)
        << results[0].score << " of " << results[0].levelUpScore;
    EXPECT_LE(results[0].seconds, 60);
    Leave();
  }
}

TEST_P(WarmUpGameTest, EndsWhereItStands) {
  for (int i = 0; i < 8; ++i) {
    SCOPED_TRACE(i);
    Begin(GetParam());
    // Leaves after 0 to 6.3 seconds, at eight different moments. With an even i the game is left
    // in the middle; with an odd one the time runs out twice in a row, which must still give a
    // single result.
    Play(Person::kSteady, 0.9 * i);
    if (i % 2) {
      Manager().TimeUpGameOver();
      Manager().TimeUpGameOver();
      Play(Person::kQuick, 10);
      EXPECT_EQ(results.size(), 1u);
    }
    Leave();
  }
}

INSTANTIATE_TEST_SUITE_P(Game, WarmUpGameTest, testing::Values(3, 5, 6, 9),
                         [](const auto& info) { return std::to_string(info.param); });

// With 12.6 seconds left in the last round of game 6.
TEST_F(WarmUpTest, SecondsLeftCountAfterTheLastAnswerAlone) {
  enum End { Right, Wrong, TimeUp };
  const struct {
    const char* name;
    int before;
    End end;
    float score;
  } cases[] = {{"right", 50, Right, 50 + 100 + 12},
               {"wrong", 50, Wrong, 50 + 12},
               {"time-up below the target", 50, TimeUp, 50},
               {"time-up above the target", 610, TimeUp, 610}};
  for (const auto& [name, before, end, score] : cases) {
    SCOPED_TRACE(name);
    Begin(6);
    const float target = static_cast<float>(Root().Common().levelUpScore);
    Root().Model().currentRoundIndex = Root().Common().allRoundNum - 1;
    // 47.4 of 60 seconds are played. An answer adds the whole seconds left, 12, to the score: 50 +
    // 100 + 12 = 162 when right, 62 when wrong. When the time runs out nothing is added, on either
    // side of the target.
    Root().Model().playTime = Root().Model().levelTime = 60 - 12.6f;
    Player().currentScore = before;
    if (end == Right) Manager().currentGame->RightAction();
    if (end == Wrong) Manager().currentGame->WrongAction();
    if (end == TimeUp) Manager().TimeUpGameOver();
    Frames(200);
    ASSERT_EQ(results.size(), 1u);
    EXPECT_EQ(results[0].score, score);
    EXPECT_EQ(results[0].levelUpScore, target) << "no time is added to it";
    EXPECT_EQ(results[0].seconds, 47);
    Leave();
  }
}

TEST_F(WarmUpTest, WhoHasNotPlayedASecondHasNoEfficiency) {
  for (const int game : {3, 5, 6, 9}) {
    SCOPED_TRACE(game);
    Begin(game);
    // Three right answers in 0.9 seconds would otherwise give a rate; below one second it has to
    // be 0.
    Root().Model().playTime = 0.9f;
    Player().currentRightCount = 3;
    Manager().TimeUpGameOver();
    Frames(200);
    ASSERT_EQ(results.size(), 1u);
    EXPECT_EQ(results[0].efficiency, 0);
    Leave();
  }
}

}  // namespace
