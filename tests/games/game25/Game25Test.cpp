// Figures of bees: when two look alike, how they are changed and solved, and one finger at a time.
#include "foundation/JsonData.h"
#include "games/game25/Game25Node.h"
#include "games/game25/Game25Runs.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

namespace game25 {
namespace {

// Points by letters, on the cells of a comb of size 5.
struct Letters {
  std::map<char, Dim> cells;
  // "AB BC": lines; a single letter is a bee without one.
  Figure Draw(const std::string& lines) const {
    Figure figure;
    const auto bee = [&](char letter) -> LineSegment& {
      for (LineSegment& one : figure)
        if (one.dim == cells.at(letter)) return one;
      figure.emplace_back().dim = cells.at(letter);
      return figure.back();
    };
    std::istringstream in(lines);
    for (std::string line; in >> line;) {
      bee(line[0]).AddPoint(cells.at(line[1]));
      bee(line[1]).AddPoint(cells.at(line[0]));
    }
    return figure;
  }
};

TEST(Game25FigureTest, FiguresAreAlikeWhenTheirStrokesAre) {
  // A, B, C and E stand on one line; D beside it.
  const Letters letters{
      {{'A', {2, 0}}, {'B', {2, 1}}, {'C', {2, 2}}, {'E', {2, 4}}, {'D', {0, 0}}}};
  const struct {
    const char *answer, *figure;
    bool isAlike;
  } cases[] = {
      {"AB BC", "AC", true},         // one bee less on a straight line
      {"AC BD", "AB BC BD", true},   // cut where a bee sits
      {"AC BD", "AC BD", true},      //
      {"AC", "AB BC", false},        // no bee belongs to B
      {"AB BC", "AC AB", true},      // one line lies on the other
      {"AB BD", "AB BD DA", false},  // one too many
      {"AB CE", "AE", false},        // a gap
      {"AB BC CD", "AB BD CD", false}, {"AB BC CE", "CA BE", true},
  };
  for (const auto& [answer, figure, isAlike] : cases) {
    LineSegmentNode node;
    node.comb.size = 5;
    node.answerLineSegmentList = letters.Draw(answer);
    node.lineSegmentList = letters.Draw(figure);
    EXPECT_EQ(node.ChangeGraphical(), isAlike) << answer << " and " << figure;
  }
}

TEST(Game25FigureTest, RunsAreFoundByTheBeeWhereTheyBegin) {
  const Letters letters{
      {{'A', {2, 0}}, {'B', {2, 1}}, {'C', {2, 2}}, {'D', {1, 0}}, {'E', {3, 0}}}};
  LineSegmentNode node;
  node.comb.size = 5;
  const Figure figure = letters.Draw("AB BC AD AE");
  std::vector<DoubleDir> runs;
  for (const SameDirRecord& record : node.GenPointDic(figure)) {
    EXPECT_TRUE(record.SearchSameBeginPointTheLine().empty());  // no two of one direction
    runs.insert(runs.end(), record.doubleDirList.begin(), record.doubleDirList.end());
  }
  const std::vector<SameBegin> groups = node.SearchSamePointAndDir(runs);
  ASSERT_EQ(groups.size(), 1);
  EXPECT_EQ(groups[0].BeginDim, letters.cells.at('A'));
  EXPECT_EQ(groups[0].doubleDirList.size(), 3);

  // To the right, up and down; the middle one of a straight line has none of the last two.
  const PointDir corner(node.comb, figure[0]), middle(node.comb, figure[1]);
  EXPECT_EQ(corner.pointDirDic.size(), 3);
  EXPECT_TRUE(corner.IsSameDir(2, 0));
  EXPECT_FALSE(corner.IsSameDir(-2, 0));
  EXPECT_FALSE(middle.IsEqual(corner));
  EXPECT_TRUE(PointDir(node.comb, letters.Draw("AC AD")[0]).IsEqual(corner));
}

class Game25Test : public GameTestOf<Game25Node> {};

// What the solver does is what a player can do, so every board can be solved.
TEST_F(Game25Test, EveryFigureCanBeScatteredAndSolved) {
  Play(25, 1);
  const JsonData maps = Game().GetJsonData("Game25MapDataConfig");
  ASSERT_GE(maps.Size(), 12);
  for (const JsonData& map : maps) {
    SCOPED_TRACE(map["PassName"].Text());
    const LineSegmentNode whole(map["MapData"]);
    // It fits the comb in one place only.
    for (const auto& [x, y] : {std::pair{2, 0}, {-2, 0}, {1, 1}, {-1, 1}, {1, -1}, {-1, -1}}) {
      bool fits = true;
      for (const LineSegment& bee : whole.answerLineSegmentList) {
        const auto [beeX, beeY] = whole.comb.PlaceOf(bee.dim);
        const Dim moved = whole.comb.CellAt(beeX + x, beeY + y);
        fits = fits && whole.comb.Has(moved) &&
               whole.comb.PlaceOf(moved) == std::pair{beeX + x, beeY + y};
      }
      EXPECT_FALSE(fits) << x << ", " << y;
    }
    for (unsigned seed = 0; seed < 60; ++seed) {
      SCOPED_TRACE(seed);
      engine::Random chance(seed);
      LineSegmentNode node = whole;
      const int removed = node.AutoSubPoint(seed % 2, chance);
      const int added = node.AutoAddExtraLine(seed / 2 % 2, chance);
      ASSERT_EQ(node.lineSegmentList.size() + static_cast<size_t>(removed),
                whole.lineSegmentList.size());
      node.UpSetPoint(chance);
      int steps = 0;
      for (; !node.ChangeGraphical() && steps < 40; ++steps) {
        const std::optional<Edit> edit = node.NextEdit();
        ASSERT_TRUE(edit);
        if (edit->mod == OPTIONMOD::REMOVELINE) {
          node.RemoveLine(edit->from, edit->other);
          continue;
        }
        if (edit->mod == OPTIONMOD::ADDPOINT) node.AddDragPoint(edit->from, edit->other);
        node.ModifyDim(edit->mod == OPTIONMOD::ADDPOINT ? kNowhere : edit->from, edit->to);
      }
      EXPECT_TRUE(node.ChangeGraphical()) << removed << added;
    }
  }
}

// Two straight lines of the butterfly have a bee in their middle: a line that joins their ends
// would be hidden by them.
TEST_F(Game25Test, ALineTooManyHasToBeCut) {
  Play(25, 9);
  LineSegmentNode& node = Game().lineSegmentNode;
  for (int i = 0; i < 60; ++i) {
    Game().LoadRoundScene();
    Figure figure = node.lineSegmentList;
    for (LineSegment& bee : figure) {
      for (Dim& other : bee.pointList) other = node.GetLineSegment(other)->home;
      bee.dim = bee.home;
    }
    EXPECT_GT(node.Strokes(figure).size(), node.Strokes(node.answerLineSegmentList).size()) << i;
  }
}

// Whoever needs no move too many has moved each bee that was there once.
TEST_F(Game25Test, BeesThatWereMissingAtTheStartCountForNothing) {
  Play(25, 10);
  const size_t bees = Game().lineSegmentNode.lineSegmentList.size();
  ASSERT_LT(bees, Game().lineSegmentNode.answerLineSegmentList.size());
  Person person(Person::kFlawless);
  for (int i = 0; i < 10000 && Game().IsOpen(); ++i) {
    person.Play();
    Stage::Frame(0.02);
  }
  EXPECT_EQ(Game().Record().point_count(), bees);
}

TEST_F(Game25Test, OneFingerMovesABeeAndEachStepCanBeTakenBack) {
  Random::Main().Seed(2);
  Play(25, 4);
  Checker& board = *Game().checker;
  const LineSegmentNode& node = Game().lineSegmentNode;
  const Figure first = node.lineSegmentList;
  const Dim from = first[0].dim, other = first[1].dim;
  std::vector<Dim> free;
  for (const Dim cell : node.comb.Cells())
    if (node.IsFree(cell) && cell != first[0].home) free.push_back(cell);
  const auto where = [&] {
    std::vector<Dim> cells;
    for (const LineSegment& bee : node.lineSegmentList) cells.push_back(bee.dim);
    return cells;
  };
  const std::vector<Dim> begin = where();

  // A thumb rests on the screen, the next finger moves the bee, a third one wants another bee, the
  // way back and another tool.
  Down({20, 20}, 1);
  Down(board.WorldOf(from), 0);
  Pass(0.2);
  Move(board.WorldOf(free[0]), 0);
  Pass(0.1);
  Down(board.WorldOf(other), 2);
  Move(board.WorldOf(free[1]), 2);
  Up(board.WorldOf(free[1]), 2);
  Down(Game().btn_Retreat->Host().WorldRect().Center(), 2);
  Up({20, 20}, 2);
  Down(Game().option->At(2).Host().WorldRect().Center(), 2);
  Up({20, 20}, 2);
  EXPECT_EQ(Game().option->Chosen(), 0);
  Up(board.WorldOf(free[0]), 0);
  Pass(0.3);
  std::vector<Dim> moved = begin;
  moved[0] = free[0];
  EXPECT_EQ(where(), moved);
  EXPECT_EQ(Game().Record().move_point_count(), 1);

  // Onto another bee: nothing has moved, but it was a step.
  Down(board.WorldOf(free[0]), 0);
  Pass(0.1);
  Move(board.WorldOf(other), 0);
  Pass(0.1);
  Up(board.WorldOf(other), 0);
  Pass(0.3);
  EXPECT_EQ(where(), moved);
  EXPECT_LT(
      Distance(board.GetCheckerPoint(free[0])->Host().WorldPosition(), board.WorldOf(free[0])), 1);
  for (int i = 0; i < 4; ++i) Tap(Game().btn_Retreat->Host());
  EXPECT_EQ(where(), begin);
  EXPECT_EQ(Game().Record().move_point_count(), 1);
  EXPECT_EQ(Game().Record().repent_count(), 2);
}

}  // namespace
}  // namespace game25
