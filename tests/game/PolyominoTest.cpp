#include <gtest/gtest.h>

#include <set>

#include "game/kit/Polyomino.h"

namespace polyomino {
namespace {

const char* const kPictures[] = {"XXX./XXXX/XXX.", ".X.X./XXXXX/XXXXX/.XXX./..X..",
                                 "X....X/XX..XX/XXXXXX/XXXXXX/XXXXXX/.XXXX.",
                                 ".X..X./XXXXXX/XXXXXX/XXXXXX/XXXXXX/XXXXXX"};

// Pieces hang together, fill every cell once, and are as many as asked for.
TEST(PolyominoTest, PicturesFallIntoPiecesThatFillThemAgain) {
  engine::Random chance(1);
  for (const std::string picture : kPictures)
    for (int seed = 0; seed < 50; ++seed) {
      const auto cells = std::count(picture.begin(), picture.end(), 'X');
      const int count = static_cast<int>(cells) / 4;
      Checker board(CutPicture(picture, count, chance));
      const std::vector<ItemModel> items = GenItems(board.Grids(), chance);
      ASSERT_EQ(static_cast<int>(items.size()), count);
      size_t sum = 0;
      for (const ItemModel& item : items) {
        ASSERT_FALSE(board.isFinishAllChecker());
        // From the middle of its place it sees just its own cells.
        const auto row = static_cast<float>(item.home.x) + static_cast<float>(item.size.x - 1) / 2;
        const auto column =
            static_cast<float>(item.home.y) + static_cast<float>(item.size.y - 1) / 2;
        const std::vector<Dim> under = board.Aim(item, row + 0.3f, column - 0.3f);
        ASSERT_EQ(under.size(), item.cells.size());
        for (const Dim dim : under) ASSERT_EQ(board.Grid(dim)->GroupID, item.GroupID);
        board.Drop(item, item.home);
        sum += item.cells.size();

        std::vector<Dim> reached{item.cells.front()};
        for (size_t i = 0; i < reached.size(); ++i)
          for (const Dim step : {Dim{0, 1}, Dim{1, 0}, Dim{0, -1}, Dim{-1, 0}})
            for (const Dim cell : item.cells)
              if (cell == reached[i] + step &&
                  std::find(reached.begin(), reached.end(), cell) == reached.end())
                reached.push_back(cell);
        ASSERT_EQ(reached.size(), item.cells.size());
      }
      EXPECT_EQ(static_cast<long>(sum), cells);
      EXPECT_TRUE(board.isFinishAllChecker());
      EXPECT_EQ(board.RightCount(), count);
    }
  EXPECT_THROW(CutPicture("XX.XX", 3, chance), std::runtime_error);
}

// A domino over a row of four with a hole below the third cell; places are those of its middle.
TEST(PolyominoTest, PiecesTakeTheNearestFreeCells) {
  std::vector<GridInfo> grids;
  for (int i = 0; i < 8; ++i) grids.push_back({{i / 4, i % 4}, i != 6, i < 4 ? 0 : 1});
  Checker board(grids);
  const ItemModel domino{5, {}, {1, 2}, {{0, 0}, {0, 1}}};
  using Cells = std::vector<Dim>;
  const struct {
    float row, column;
    Cells under;
  } cases[] = {
      {0, 0.5f, {{0, 0}, {0, 1}}},
      {0.4f, 1.9f, {{0, 1}, {0, 2}}},
      {0, 3.5f, {{0, 3}}},             // the other half lies outside
      {1, 1.5f, {{1, 1}}},             // or over the hole
      {0.5f, 0.5f, {{0, 0}, {0, 1}}},  // as far from both rows: the upper one
      {0, -0.5f, {}},                  // a whole cell away is too far
      {-3, 0.5f, {}},
  };
  for (const auto& [row, column, under] : cases)
    EXPECT_EQ(board.Aim(domino, row, column), under) << row << " " << column;

  // Covered cells are passed over until they are free again.
  board.Drop(domino, {0, 0});
  const ItemModel other{6, {}, {1, 2}, {{0, 0}, {0, 1}}};
  EXPECT_EQ(board.Aim(other, 0, 0.6f), Cells{});
  EXPECT_EQ(board.Aim(other, 0.4f, 0.6f), (Cells{{1, 0}, {1, 1}}));
  EXPECT_EQ(board.CoverOf({0, 1}), 5);
  EXPECT_TRUE(board.UnDrop(5));
  EXPECT_FALSE(board.UnDrop(5));
  EXPECT_EQ(board.Aim(other, 0, 0.6f), (Cells{{0, 0}, {0, 1}}));
}

}  // namespace
}  // namespace polyomino
