#include "net/protocol/statistics.pb.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

namespace {

class PuzzleReportTest : public GameTest {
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

// Nothing is ever wrong on these boards, so whoever only touches one would else be the quickest.
TEST_F(PuzzleReportTest, OnlySolvedBoardsCount) {
  for (const int game : {41, 44, 45, 46, 50, 52}) {
    SCOPED_TRACE(game);
    ASSERT_NO_FATAL_FAILURE(Play(game, 1));
    SingleGameBase& board = *SingleGameManager::Instance().currentGame;
    Routine acting = Person::Do(board, true, 1);
    while (acting.IsRunning()) Pass(0.1);
    EXPECT_EQ(Charted(), 0);
    Person person({"faultless", 1, 1000});
    const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
    for (int i = 0; i < 2000 && player.currentRightCount == 0; ++i) {
      person.Play();
      Pass(0.04);
    }
    EXPECT_GT(Charted(), 0);
    SingleGameManager::Instance().GameExit(false);
    Pass(0.5);
  }
}

}  // namespace
