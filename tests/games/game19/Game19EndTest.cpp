// What is seen of a question that nobody has answered in time.
#include "games/game19/Game19Node.h"
#include "tests/games/GameTest.h"

namespace game19 {
namespace {

class Game19EndTest : public GameTestOf<Game19Node> {};

TEST_F(Game19EndTest, ThePassengersLookOut) {
  ASSERT_TRUE(Games::Start(19, 1, wire::CHALLENGE));
  for (int i = 0; i < 2000 && !Game().IsOpen(); ++i) Stage::Frame(0.02);
  ASSERT_TRUE(Game().IsOpen());
  EXPECT_EQ(Game().bus->seats->ChildCount(), 0);
  SingleGameManager::Instance().TimeUpGameOver();
  for (int i = 0; i < 20; ++i) Stage::Frame(0.02);
  EXPECT_GT(Game().bus->seats->ChildCount(), 0);
}

}  // namespace
}  // namespace game19
