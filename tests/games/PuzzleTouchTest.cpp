#include "game/top/GameTop.h"
#include "net/protocol/statistics.pb.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

namespace {

class PuzzleTouchTest : public GameTest {
 protected:
  // What the chart of the result would show.
  static float Charted() {
    wire::GameDepthData data;
    float charted = -1;
    EXPECT_TRUE(
        SingleGameManager::Instance().singleGameRootNode->Model().FillDepthData(data, charted));
    return charted;
  }
};

// Nothing is ever wrong on these boards: whoever only touches one isn't the quickest, and whatever
// was touched, the next answers lead to the end.
TEST_F(PuzzleTouchTest, AnyBoardCanBeSolvedAndOnlySolvedOnesCount) {
  Random chance(1);
  const auto anywhere = [&] {
    return Vec2{chance.Range(60.f, 1020.f), chance.Range(200.f, 1440.f)};
  };
  for (const int game : {41, 44, 45, 46, 50, 52, 54}) {
    SCOPED_TRACE(game);
    Random::Main().Seed(1);
    ASSERT_NO_FATAL_FAILURE(Play(game, 1));
    const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
    for (int i = 0; i < 20; ++i) i % 2 ? Tap(anywhere()) : Drag(anywhere(), anywhere());
    Pass(0.5);
    ASSERT_EQ(player.currentRightCount, 0);
    if (game != 54) EXPECT_EQ(Charted(), 0);
    Person person({"faultless", 1, 1000});
    for (int i = 0; i < 3000 && player.currentRightCount == 0; ++i) {
      person.Play();
      Pass(0.04);
    }
    EXPECT_EQ(player.currentRightCount, 1);
    if (game != 54) EXPECT_GT(Charted(), 0);
    SingleGameManager::Instance().GameExit(false);
    Pass(0.5);
  }
}

// These boards are the same at the next try, so the end says what was wrong and not how it is done.
TEST_F(PuzzleTouchTest, BoardsThatComeAgainTellOnlyTheMistakes) {
  for (const int game : {4, 40, 50})
    for (const bool isRight : {true, false}) {
      SCOPED_TRACE(testing::Message() << game << (isRight ? " right" : " wrong"));
      ASSERT_NO_FATAL_FAILURE(Play(game, 5));
      const auto answer = [](bool right) {
        Routine acting = Person::Do(*Manager().currentGame, right, 0);
        while (acting.IsRunning()) Frames(1);
      };
      // Two tiles may both belong to a shadow that lies elsewhere.
      for (int i = 0; i < 3; ++i) answer(true);
      for (int i = 0; i < 3 && !isRight; ++i) answer(false);
      Manager().TimeUpGameOver();
      Pass(1);
      EXPECT_EQ(Root().gameTop->task->GetText(),
                Manager().currentGame->GetLanguage(isRight ? "game.noMistakes" : "game.mistakes"));
      Manager().GameExit(false);
      Pass(0.5);
    }
}

}  // namespace
