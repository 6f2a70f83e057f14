#include "games/game22/Game22Node.h"
#include "tests/games/GameTest.h"

namespace game22 {
namespace {

class Game22TimeTest : public GameTestOf<Game22Node> {};

// Whoever looks until the time is up has only memorised; afterwards the rest is for the answers.
TEST_F(Game22TimeTest, LookingAndAnsweringAreCountedApart) {
  for (const bool isAnswered : {false, true}) {
    SCOPED_TRACE(isAnswered);
    ASSERT_NO_FATAL_FAILURE(Play(22, 5));
    Pass(3);
    if (isAnswered) {
      Tap(Game().btnPlay->Host());
      Pass(2);
    }
    const Ref<Game22Node> node = &Game();
    SingleGameManager::Instance().TimeUpGameOver();
    Pass(0.5);
    ASSERT_TRUE(node);
    EXPECT_NEAR(node->Record().memory_time(), 3, 0.2);
    EXPECT_NEAR(node->Record().answer_time(), isAnswered ? 2 : 0, 0.2);
    SingleGameManager::Instance().GameExit(true);
    Frames(20);
  }
}

}  // namespace
}  // namespace game22
