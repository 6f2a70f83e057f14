/*
 * Makes bars of several sizes and cuts them up again, then tries single strokes on a small bar
 * written by hand. A bar is a grid of numbers and signs that falls into shares, each worth the
 * target. Press begins or takes up a share, Enter leads it on cell by cell, and Release ends the
 * stroke, after which the share can be judged. Erase takes cells out again and is also followed by
 * Release.
 */
#include <gtest/gtest.h>

#include <set>

#include "games/game46/Game46Rules.h"

namespace game46 {
namespace {

TEST(Game46RulesTest, EveryBarCanBeCutIntoItsShares) {
  const struct {
    int rows, columns, shortest, longest, structure, digits;
  } kinds[] = {{3, 3, 3, 3, 0, 1}, {3, 4, 3, 4, 0, 1}, {4, 4, 3, 5, 1, 1},
               {5, 4, 3, 6, 1, 1}, {5, 5, 3, 5, 0, 2}, {5, 5, 4, 6, 1, 2}};
  int lowest = 1000, highest = 0;  // targets
  for (const auto& [rows, columns, shortest, longest, structure, digits] : kinds)
    for (uint64_t seed = 0; seed < 40; ++seed) {
      SCOPED_TRACE(std::to_string(rows) + "x" + std::to_string(columns) + ", seed " +
                   std::to_string(seed));
      engine::Random chance(seed);
      Game46RoundConfig row;
      row.MinimumLength = shortest;
      row.MaximumLength = longest;
      row.OperationalStructure = structure;
      row.NumberOfDigits = digits;
      const Bar bar = MakeBar(row, rows, columns, chance);
      EXPECT_GE(bar.target, 5);
      // Only kinds with two digits count here, so a small target of a one-digit bar can't meet the
      // check for low targets at the end.
      if (digits == 2) lowest = std::min(lowest, bar.target);
      highest = std::max(highest, bar.target);
      for (const Piece& piece : bar.pieces)
        EXPECT_FALSE(piece.isNumber && piece.number == bar.target) << "a share by itself";
      std::set<int> inRows, inColumns;
      Game46Cuts cuts(bar);
      for (const Share& share : bar.shares) {
        // The row and column of the share's last cell: with 4 columns, cell 6 lies in row 1,
        // column 2. Over the whole bar the ends must spread over at least two rows and two
        // columns.
        inRows.insert(share.back() / columns);
        inColumns.insert(share.back() % columns);
        // Signs stand at the odd places of a share, between the numbers they join. Multiplying or
        // dividing by 1 would change nothing, so both neighbours must be greater.
        for (size_t i = 1; i < share.size(); i += 2) {
          const auto piece = [&](size_t at) { return bar.pieces[static_cast<size_t>(share[at])]; };
          if (piece(i).sign == Operator::Multiply || piece(i).sign == Operator::Divide)
            EXPECT_GT(std::min(piece(i - 1).number, piece(i + 1).number), 1) << "says nothing";
        }
        // The same cuts collect one share after the other, so the bar must stay unsolved until the
        // last one is in.
        EXPECT_FALSE(cuts.IsSolved());
        EXPECT_TRUE(cuts.Press(share.front()));
        for (size_t i = 1; i < share.size(); ++i) EXPECT_TRUE(cuts.Enter(share[i]));
        cuts.Release();
        EXPECT_TRUE(cuts.CutAt(share.front())->isRight);
        // Spoil adds a free piece to a share that was right, which must then be wrong and have no
        // worth. Erasing that piece has to make the share right again.
        const int spare = cuts.Spoil();
        if (spare < 0) continue;  // no piece is free beside a share
        EXPECT_FALSE(cuts.CutAt(spare)->isRight);
        EXPECT_FALSE(cuts.WorthOf(cuts.CutAt(spare)->cells));
        // A cell that stays in the share, noted before the erasing so that the share can still be
        // found without the spare cell.
        const int first = cuts.CutAt(spare)->cells.at(1);
        EXPECT_TRUE(cuts.Erase(spare));
        cuts.Release();
        EXPECT_TRUE(cuts.CutAt(first)->isRight);
      }
      EXPECT_TRUE(cuts.IsSolved());
      EXPECT_GT(std::min(inRows.size(), inColumns.size()), 1u) << "all end in one line";
    }
  // As far as two numbers add up.
  EXPECT_LT(lowest, 40);
  EXPECT_GT(highest, 170);
}

// Four rows, target 7:  8 - 1 + | + 3 + 4 | 2 - 5 + | 3 + 1 -
Bar SmallBar() {
  // Four columns and target 7. A cell's number is its place in the string, so cell 4 is the + that
  // begins the second row and cell 8 is the 2.
  Bar bar{4, 7, {}, {}};
  for (const char sign : std::string("8-1++3+42-5+3+1-")) {
    const bool isNumber = sign >= '0' && sign <= '9';
    bar.pieces.push_back(
        {isNumber, isNumber ? sign - '0' : 0, sign == '-' ? Operator::Subtract : Operator::Add});
  }
  return bar;
}

// Who goes on drawing isn't told that it is wrong; whoever can't get it right like that is.
TEST(Game46RulesTest, AShareIsWrongOnceNothingMoreMakesItRight) {
  constexpr const char *kFirst = "game46.first", *kTurns = "game46.turns", *kWorth = "462600040";
  // Cells 2, 1, 0 read 1 - 8, which is complete and not 7, so the worth is at fault. With the + of
  // cell 4 behind them the formula is open again and nothing is said. Cells 8 and 12 are two
  // numbers in a row, and 12, 13, 9 end with two signs.
  const struct {
    Share cells;
    std::string fault;
  } cases[] = {{{0, 1, 2}, ""},       {{2, 1, 0}, kWorth},  {{2, 1, 0, 4}, ""},  {{0}, ""},
               {{0, 1}, ""},          {{6, 7}, kFirst},     {{4, 5, 6}, kFirst}, {{8, 12}, kTurns},
               {{8, 12, 13}, kTurns}, {{12, 13, 9}, kTurns}};
  for (const auto& [cells, fault] : cases) {
    SCOPED_TRACE(testing::PrintToString(cells));
    Game46Cuts cuts(SmallBar());
    cuts.Press(cells[0]);
    for (size_t i = 1; i < cells.size(); ++i) ASSERT_TRUE(cuts.Enter(cells[i]));
    cuts.Release();
    EXPECT_EQ(cuts.FaultOf(cuts.Cuts()[0]), fault);
  }
}

TEST(Game46RulesTest, StrokesMakeAndChangeShares) {
  const Bar bar = SmallBar();
  // A stroke is a tool, "d" to draw or "e" to erase, and the cells it goes over.
  using Stroke = std::pair<char, Share>;
  // Going back to a cell drops what came after it: 0, 1, 2, 1, 5 leaves 8 - 3, which is 5 and
  // wrong. Cells of another share are passed over, so 5, 1, 2, 6 keeps only 5 and 6. A finished
  // share can be led on from its end but not from its middle, and one erasing stroke changes only
  // the share it began with.
  const struct {
    const char* what;
    std::vector<Stroke> strokes;
    std::vector<Share> left;
    std::vector<bool> areRight;
  } cases[] = {
      {"a formula", {{'d', {0, 1, 2}}}, {{0, 1, 2}}, {true}},
      {"a sign at its end says nothing", {{'d', {0, 1, 2, 3}}}, {{0, 1, 2, 3}}, {true}},
      {"the wrong way round", {{'d', {2, 1, 0}}}, {{2, 1, 0}}, {false}},
      {"it begins with a sign", {{'d', {4, 5, 6}}}, {{4, 5, 6}}, {false}},
      {"back and on", {{'d', {0, 1, 2, 1, 5}}}, {{0, 1, 5}}, {false}},
      {"in two strokes", {{'d', {5, 6}}, {'d', {6, 7}}}, {{5, 6, 7}}, {true}},
      {"not from the middle", {{'d', {5, 6, 7}}, {'d', {6, 2}}}, {{5, 6, 7}}, {true}},
      {"not over another share",
       {{'d', {0, 1, 2}}, {'d', {5, 1, 2, 6}}},
       {{0, 1, 2}, {5, 6}},
       {true, false}},
      {"signs alone are not kept", {{'d', {3}}}, {}, {}},
      {"erased from the middle on", {{'d', {0, 1, 2, 3}}, {'e', {2}}}, {{0, 1}}, {false}},
      {"what is left can be right", {{'d', {5, 6, 7, 3}}, {'e', {3}}}, {{5, 6, 7}}, {true}},
      {"erased whole", {{'d', {0, 1, 2}}, {'e', {1, 0}}}, {}, {}},
      {"one share at a time",
       {{'d', {0, 1, 2}}, {'d', {5, 6, 7}}, {'e', {2, 6}}},
       {{0, 1}, {5, 6, 7}},
       {false, true}},
      {"drawn after erasing",
       {{'d', {0, 1, 2}}, {'e', {2}}, {'d', {5, 6, 7}}},
       {{0, 1}, {5, 6, 7}},
       {false, true}},
  };
  const Game46Cuts none(bar);
  // A sign at the end is ignored, so 8 - 1 + is worth 7. A share that begins with a sign has no
  // worth at all.
  EXPECT_EQ(none.WorthOf({0, 1, 2, 3}), 7);
  EXPECT_EQ(none.WorthOf({8, 9, 10}), -3);
  EXPECT_FALSE(none.WorthOf({4, 5, 6}));
  for (const auto& [what, strokes, left, areRight] : cases) {
    SCOPED_TRACE(what);
    Game46Cuts cuts(bar);
    for (const auto& [tool, cells] : strokes) {
      // The first cell of a drawing stroke goes to Press and the later ones to Enter. If Press
      // refuses, the rest of the stroke is dropped, but Release still follows, as it does after
      // erasing.
      bool isDown = false;
      for (const int cell : cells)
        if (tool == 'e')
          cuts.Erase(cell);
        else if (!std::exchange(isDown, true)) {
          if (!cuts.Press(cell)) break;
        } else {
          cuts.Enter(cell);
        }
      cuts.Release();
    }
    std::vector<Share> found;
    std::vector<bool> rights;
    for (const auto& cut : cuts.Cuts()) {
      found.push_back(cut.cells);
      rights.push_back(cut.isRight);
    }
    EXPECT_EQ(found, left);
    EXPECT_EQ(rights, areRight);
    EXPECT_FALSE(cuts.IsSolved());
  }
}

}  // namespace
}  // namespace game46
