/*
 * Holds two kinds of proof for the block game: that turned images match the projection of
 * BlockView, and that the tables of stacks agree with themselves. The table test works out each
 * shadow anew with Shades, block by block, and compares it with what the model holds. It gathers
 * the stack numbers on the way, since the rounds that are checked at the end refer to them.
 */
#include <set>

#include "game/GameConfig.h"
#include "games/game50/BlockView.h"
#include "games/game50/Game50Rules.h"
#include "tests/ui/UiTest.h"

namespace game50 {
namespace {

class Game50SceneTest : public UiTest {};

// An image that is turned by these angles covers just what the side of a block does.
TEST_F(Game50SceneTest, ImagesLieWhereTheSidesOfBlocksAre) {
  // The image's own x axis has to follow right and its y axis up, both given as directions in the
  // block's space.
  const struct {
    const char* what;
    Vec3 right, up;
  } sides[] = {{"top", {1, 0, 0}, {0, 0, -1}},
               {"to the right", {0, 0, -1}, {0, 1, 0}},
               {"to the left", {1, 0, 0}, {0, 1, 0}},
               {"behind", {-1, 0, 0}, {0, 1, 0}}};
  for (const float turn : {45.f, 70.f, 135.f, 200.f})
    for (const auto& [what, right, up] : sides) {
      SCOPED_TRACE(std::string(what) + " at " + std::to_string(turn));
      const BlockView view{turn};
      SceneObject* side = SceneObject::Create("side", &Stage::Lasting());
      side->SetAngles(view.Angles(right, up));
      // Subtracting the middle leaves only the direction and length of a unit step, so where the
      // object stands doesn't matter.
      const Vec2 middle = side->ToWorld({0, 0});
      EXPECT_LT(Distance(side->ToWorld({1, 0}) - middle, view.Place(right)), 0.001f);
      EXPECT_LT(Distance(side->ToWorld({0, 1}) - middle, view.Place(up)), 0.001f);
    }
}

// What the shadows tell must follow from blocks that stand on each other.
TEST_F(Game50SceneTest, EveryStackThrowsItsShadows) {
  std::set<int> stacks;
  for (const JsonData& row : GameConfig::tables("Game50MapDateConfig", 50)) {
    const Game50Model model(row);
    SCOPED_TRACE("stack " + std::to_string(model.MapId));
    EXPECT_TRUE(stacks.insert(model.MapId).second);
    // A MapSizeId of 1 stands for boards of 3 by 3.
    const int size = model.MapSizeId + 2;
    for (const Board board : {kDown, kLeft, kRight}) {
      std::set<Placed> shadow;
      for (int row = 0; row < size; ++row)
        for (int column = 0; column < size; ++column)
          for (const Vec3& block : model.ItemPos)
            if (Shades(block, board, size, {column, row})) shadow.insert({column, row});
      // Compared as sets, so neither the order of the listed tiles nor a repeated one matters.
      EXPECT_EQ(std::set<Placed>(model.shadows[board].begin(), model.shadows[board].end()), shadow)
          << "board " << board;
    }
    for (const Vec3& block : model.ItemPos) {
      // A block at height 0 stands on the floor; one at height 2 needs another at height 1 in the
      // same column.
      const Vec3 below = block - Vec3{0, 1, 0};
      EXPECT_TRUE(block.y == 0 || std::count(model.ItemPos.begin(), model.ItemPos.end(), below));
    }
  }
  for (const JsonData& round : GameConfig::tables("Game50PassConfig", 50))
    EXPECT_TRUE(stacks.count(round.TryGetInt("MapDataID")));
}

}  // namespace
}  // namespace game50
