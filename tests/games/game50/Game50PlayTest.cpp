#include "games/game50/Game50Node.h"
#include "tests/games/GameTest.h"

namespace game50 {
namespace {

class Game50PlayTest : public GameTestOf<Game50Node> {
 protected:
  static Game50Item& Tile(Board board, int column, int row) {
    for (const auto& tile : Game().Tiles(board))
      if (tile->itemId == Placed{column, row}) return *tile;
    throw std::runtime_error("no such tile");
  }
};

TEST_F(Game50PlayTest, AFingerMovesTheViewAndMarksNothingThen) {
  ASSERT_NO_FATAL_FAILURE(Play(50, 1));
  SceneObject& world = *Game().view->content;
  const Game50Item& tile = Tile(kDown, 1, 1);
  const Vec2 place = tile.Host().WorldPosition(), home = world.Position();
  Drag(place, place + Vec2{200, 0});
  EXPECT_EQ(world.Position(), home) << "it went down on a tile";
  EXPECT_FALSE(tile.isMarked);
  const Vec2 ground = place - Vec2{400, 40};
  Drag(ground, ground + Vec2{60, 30});
  EXPECT_NE(world.Position(), home);
  Tap(Game().centerBtn->Host());
  EXPECT_EQ(world.Position(), home);
  Tap(tile.Host());
  EXPECT_TRUE(tile.isMarked);
}

// The shadows belong to the first view: who goes on marking doesn't work from another one.
TEST_F(Game50PlayTest, TurnedBlocksTurnBackByThemselves) {
  ASSERT_NO_FATAL_FAILURE(Play(50, 1));
  const auto isTurned = [] { return Game().angleBtn->light->IsOn() && !Game().IsForwald; };
  const Game50Item& tile = Tile(kDown, 1, 1);
  for (SceneObject* touched : {&tile.Host(), &Game().centerBtn->Host()}) {
    Tap(Game().angleBtn->Host());
    Frames(30);
    EXPECT_TRUE(isTurned());
    Tap(*touched);
    Frames(30);
    EXPECT_FALSE(isTurned());
    EXPECT_FLOAT_EQ(Game().stack->View().turn, 45);
    EXPECT_TRUE(tile.isMarked) << "the first touch counts";
  }
  // What was wrong is shown as it was marked.
  Tap(Game().angleBtn->Host());
  Game().view->content->SetScale(2);
  Manager().TimeUpGameOver();
  Pass(1);
  EXPECT_FALSE(isTurned());
  EXPECT_EQ(Game().view->content->Scale().x, 1);
}

// The floor's shadow is marked one place further; the walls' as they are.
TEST_F(Game50PlayTest, AMovedShadowIsRight) {
  ASSERT_NO_FATAL_FAILURE(Play(50, 1));
  const Game50Model model(GameConfig::tables("Game50MapDateConfig", 50)[0]);
  for (const Placed& tile : model.shadows[kDown]) Tap(Tile(kDown, tile.x + 1, tile.y + 1).Host());
  EXPECT_TRUE(Game().IsRight(kDown));
  for (const Board wall : {kLeft, kRight}) {
    EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentRightCount, 0);
    for (const Placed& tile : model.shadows[wall]) Tap(Tile(wall, tile.x, tile.y).Host());
  }
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentRightCount, 1);
  EXPECT_EQ(Game().Record().cube_size(), 4);
}

// The stack is what is read: it is as large as the boards leave room for, and covers no tile.
TEST_F(Game50PlayTest, BlocksAreLargeEnoughToBeRead) {
  constexpr int kLevels[]{1, 6, 7, 9, 10};
  for (const int level : kLevels) {
    SCOPED_TRACE(level);
    ASSERT_NO_FATAL_FAILURE(Play(50, level));
    EXPECT_GE(Game().stack->Edge(), 80);
    for (const auto* side : Game().stack->Host().GetAllBelow<Image>())
      for (const Board board : {kDown, kLeft, kRight})
        for (const auto& tile : Game().Tiles(board)) {
          const Vec2 place = side->Host().ToLocal(tile->Host().WorldPosition());
          EXPECT_FALSE(side->Host().IsActive() && side->Host().LocalRect().Contains(place));
        }
  }
}

}  // namespace
}  // namespace game50
