// Pieces under real fingers: what holds for all games that drag pieces to places.
#include "game/SingleGamePlayer.h"
#include "game/play/SingleGameManager.h"
#include "games/game15/Game15Node.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"
#include "tools/play/Games.h"

namespace game15 {
namespace {

class Game15DragTest : public UiTest {
 protected:
  TempFolder folder;
  std::vector<FillItem*> items;

  void SetUp() override {
    UiTest::SetUp();
    Random::Main().Seed(3);
    ASSERT_TRUE(Games::Start(15, 2, wire::CHALLENGE));
    for (int i = 0; i < 1000 && !Game().IsOpen(); ++i) Frames();
    items = Game().table->tray->All<FillItem>();
  }
  void TearDown() override {
    SingleGamePlayerManager::ClearAllGamePlayer();
    UiTest::TearDown();
  }
  static Game15Node& Game() {
    return static_cast<Game15Node&>(*SingleGameManager::Instance().currentGame);
  }
  static Vec2 At(const FillItem& item) { return item.Host().WorldPosition(); }
  // Where the next waiting piece belongs.
  static Vec2 Home() { return Game().Answer(true).fingers[0].places[1].Now(); }
  static int Moves() { return Game().Record().move_count(); }
};

TEST_F(Game15DragTest, PiecesAreDroppedLiftedAndRefused) {
  FillItem &first = *items[0], &second = *items[1];
  const Vec2 home = Home(), slot = At(first), beside = At(second);
  const float small = first.Host().Scale().x;

  // A finger takes one piece; others neither take nor drop any.
  Drag(slot, home);
  Down(beside, 1);
  Up(beside, 1);
  EXPECT_TRUE(first.IsHeld());
  EXPECT_FALSE(second.IsHeld());
  EXPECT_GT(first.Host().Scale().x, small);
  EXPECT_TRUE(first.print->IsActive());
  Up(home + Vec2{30, -30});
  Pass(0.5);
  EXPECT_TRUE(first.IsPlaced());
  EXPECT_LT(Distance(At(first), home), 1);
  EXPECT_EQ(At(second), beside) << "a finger may be on its way to it";
  EXPECT_EQ(Moves(), 1);

  // Where a piece lies no other fits.
  Drag(At(second), home);
  Up(home);
  Pass(0.5);
  EXPECT_FALSE(second.IsPlaced());
  EXPECT_NE(At(second), beside) << "the gap closes once it is lifted";
  EXPECT_EQ(Moves(), 1);

  // A tap leaves it there; taken away, it leaves its cells free and goes home.
  const Vec2 tile = first.Tiles().back()->Host().WorldPosition();
  Tap(tile);
  Pass(0.5);
  EXPECT_LT(Distance(At(first), home), 1);
  Drag(tile, {540, 1700});
  Up({540, 1700});
  Pass(0.5);
  EXPECT_FALSE(first.IsPlaced());
  EXPECT_LT(Distance(At(first), slot), 1);
  EXPECT_FALSE(first.print->IsActive());
  EXPECT_EQ(Game().Record().item_count(), 0);

  // The system takes the touch away over the right place.
  Drag(slot, home);
  Pointers::Cancel(0);
  Pass(0.5);
  EXPECT_LT(Distance(At(first), slot), 1);
}

// Help while a piece is held; what lies in the way goes back.
TEST_F(Game15DragTest, HelpMakesRoomForItself) {
  FillItem &first = *items[0], &second = *items[1];
  const Vec2 home = Home();
  Drag(At(second), home);
  Up(home);
  const bool isInTheWay = second.IsPlaced();
  Drag(At(first), {540, 1700});
  Game().HelpResponse();
  Pass(0.5);
  EXPECT_TRUE(first.IsPlaced());
  EXPECT_LT(Distance(At(first), home), 1);
  if (isInTheWay) EXPECT_FALSE(second.IsPlaced());
  Up({540, 1700});
  Pass(0.1);
  EXPECT_TRUE(first.IsPlaced());
  EXPECT_EQ(Moves(), isInTheWay);

  // Help that lays the last piece leaves the end to the player's next release.
  for (size_t i = 1; i < items.size(); ++i) {
    Game().HelpResponse();
    EXPECT_EQ(Game().Record().item_count(), i + 1);
    EXPECT_EQ(Game().Model().Player().currentRightCount, 0);
  }
  EXPECT_EQ(Moves(), isInTheWay);
}

}  // namespace
}  // namespace game15
