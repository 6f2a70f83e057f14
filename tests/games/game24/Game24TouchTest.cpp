#include "game/SingleGamePlayer.h"
#include "game/play/SingleGameManager.h"
#include "games/game24/Game24Node.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"
#include "tools/play/Games.h"

namespace game24 {
namespace {

class Game24TouchTest : public UiTest {
 protected:
  TempFolder folder;

  void SetUp() override {
    UiTest::SetUp();
    Random::Main().Seed(3);
    ASSERT_TRUE(Games::Start(24, 1, wire::CHALLENGE));
    for (int i = 0; i < 1000 && !Game().IsOpen(); ++i) Frames();
  }
  void TearDown() override {
    SingleGamePlayerManager::ClearAllGamePlayer();
    UiTest::TearDown();
  }
  static Game24Node& Game() {
    return static_cast<Game24Node&>(*SingleGameManager::Instance().currentGame);
  }
  static Vec2 At(int cell) {
    return Game().board->All<Game24Item>()[static_cast<size_t>(cell)].Host().WorldPosition();
  }
  static Vec2 Next() { return Game().Answer(true).fingers[0].places[0].Now(); }
  static int Slides() { return Game().Record().total_move_count(); }
};

TEST_F(Game24TouchTest, OneFingerSlidesOrPeeks) {
  const Vec2 next = Next(), shelf = Game().btnTarget->Host().WorldPosition();
  Tap(At(0));  // far from the gap
  Down(At(0), 1);
  Tap(next);  // a second finger
  Up(At(0), 1);
  Pass(0.3);
  EXPECT_EQ(Slides(), 0);
  Tap(next);
  Tap(next);  // it is still sliding
  Pass(0.3);
  EXPECT_EQ(Slides(), 1);
  Tap(Next());
  Tap(Next());  // another one: it goes when the gap is there
  EXPECT_EQ(Slides(), 2);
  Pass(0.4);
  EXPECT_EQ(Slides(), 3);

  Down(shelf);
  Pass(2);
  EXPECT_GT(Game().target->Scale().x, 0.9f);
  Tap(Next(), 1);
  Up(shelf);
  Pass(0.3);
  EXPECT_LT(Game().target->Scale().x, 0.5f);
  EXPECT_NEAR(Game().Record().look_total_time(), 2, 0.2);
  EXPECT_EQ(Slides(), 3);

  Tap(shelf);
  Down(shelf);  // a second look while the picture is still on its way back
  Pass(0.3);
  EXPECT_GT(Game().target->Scale().x, 0.9f);
  Up(shelf);
}

// Two parts change places, another pair with them, and the picture can still be finished.
TEST_F(Game24TouchTest, HelpLeavesABoardThatCanBeFinished) {
  Game().isHelp = true;
  const Vec2 first = At(0), other = At(4);
  Tap(first);
  Tap(first);  // chosen and left again
  EXPECT_FALSE(Game().LastItem);
  Game24Item& moved = Game().board->All<Game24Item>()[0];
  Tap(first);
  Tap(other);
  Pass(0.5);
  EXPECT_LT(Distance(moved.Host().WorldPosition(), other), 1);
  EXPECT_FALSE(Game().isHelp);
  EXPECT_EQ(Slides(), 0);
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  for (int i = 0; i < 100 && !player.currentRightCount; ++i) {
    Tap(Next());
    Pass(0.2);
  }
  EXPECT_EQ(player.currentRightCount, 1);
}

}  // namespace
}  // namespace game24
