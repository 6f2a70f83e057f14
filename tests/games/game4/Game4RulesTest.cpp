/*
 * Checks the judge of the number pictures alone, and then the pictures themselves. In the strings
 * here '.' is an empty cell, '#' a raised card and 'x' a cross, while in a picture 'X' is a cell
 * to be raised. Strokes, clues and hints all work on the same checker, whose cells run row by row
 * and whose lines are the rows followed by the columns. The last test solves each packaged picture
 * by taking the checker's hints until there are none.
 */
#include "game/GameConfig.h"
#include "games/game4/Game4Rules.h"
#include "tests/ui/UiTest.h"

namespace game4 {
namespace {

std::string Drawn(const Game4Checker& checker) {
  std::string cells;
  for (int cell = 0; cell < checker.Cells(); ++cell)
    cells += ".#x"[static_cast<int>(checker.StateOf(cell))];
  return cells;
}

TEST(Game4RulesTest, StrokesPaintWhatTheirFirstCellBecame) {
  constexpr auto kFill = OPTIONSTATE::SELECT, kMark = OPTIONSTATE::DISABLE;
  const struct {
    const char* what;
    std::string before;
    OPTIONSTATE option;
    std::string after;
  } cases[] = {
      {"cards leave crosses and cards", "..x#.", kFill, "##x##"},
      {"a card is lowered, crosses and empty seats stay", "#.x##", kFill, "..x.."},
      {"a cross doesn't begin a stroke of cards", "x.#..", kFill, "x####"},
      {"a cross, then a card: it lowers", "x##.#", kFill, "x...."},
      {"a card begins crosses and stays", "#..#.", kMark, "#xx#x"},
      {"a cross is taken away", "x.x#x", kMark, "...#."},
  };
  for (const auto& [what, before, option, after] : cases) {
    SCOPED_TRACE(what);
    Game4Checker checker({"X.XXX"});
    for (int cell = 0; cell < 5; ++cell)
      checker.SetState(cell, static_cast<GRIDSTATE>(std::string(".#x").find(before[cell])));
    // The stroke runs over the cells from left to right, and the first one that the option can
    // change decides for the rest. In "x##.#" the cross is passed over, the card at 1 is lowered,
    // and so are those at 2 and 4, while the empty seat at 3 stays empty.
    for (int cell = 0; cell < 5; ++cell) checker.RepGridState(cell, option);
    EXPECT_FALSE(checker.RepGridState(4, option)) << "the same cell again";
    EXPECT_EQ(Drawn(checker), after);
  }
}

TEST(Game4RulesTest, TheNumbersAloneJudge) {
  Game4Checker checker({"X..", ".X.", "..."});
  EXPECT_EQ(checker.ClueOf(0), std::vector<int>{1});
  EXPECT_TRUE(checker.ClueOf(2).empty());
  EXPECT_TRUE(checker.IsCorrect(2)) << "nothing is to be raised there";
  // Raises the middle of the top row: its 1 is fulfilled, but the second row still has nothing.
  checker.SetState(1, GRIDSTATE::SELECT);
  EXPECT_FALSE(checker.IsSolved());
  checker.SetState(3, GRIDSTATE::SELECT);
  checker.SetState(8, GRIDSTATE::DISBALE);
  // Cells 1 and 3 give each of the first two rows and columns its 1, just as 0 and 4 would. The
  // cross on 8 doesn't count as raised.
  EXPECT_TRUE(checker.IsSolved()) << "another way to the same numbers";
  // 0 and 4 are missing, 1 and 3 are raised beside the picture, and 8 has a cross where the
  // picture is empty.
  EXPECT_EQ(checker.Differing(), (std::vector<int>{0, 1, 3, 4, 8}));
  EXPECT_EQ(Game4Checker({"XX.XX"}).ClueOf(0), (std::vector<int>{2, 2}));
  EXPECT_THROW(Game4Checker({"XX", "X"}), std::runtime_error);
  EXPECT_THROW(Game4Checker(std::vector<std::string>()), std::runtime_error);
}

class Game4PicturesTest : public UiTest {};

// Line by line, without a guess; and no picture twice.
TEST_F(Game4PicturesTest, EveryPictureCanBeSolved) {
  const JsonData maps = GameConfig::tables("Game4MapDataConfig", 4);
  std::set<std::vector<std::string>> seen;
  for (const JsonData& round : GameConfig::tables("Game4PassConfig", 4)) {
    const std::string id = round["PassID"].Text();
    SCOPED_TRACE("picture " + id);
    std::vector<std::string> picture;
    for (const JsonData& row : maps.FindRows(0, id)) {
      picture.push_back(row["Colors"].Text());
      // Each picture is stored twice, as a string and as numbers. Column 0 holds the id, so cell i
      // is in column i + 1, and -1 closes the row: "X.X" goes with 1, 0, 1, -1.
      for (size_t i = 0; i < picture.back().size(); ++i)
        EXPECT_EQ(row[i + 1].Text(), picture.back()[i] == '.' ? "0" : "1");
      EXPECT_EQ(row[picture.back().size() + 1].Text(), "-1");
    }
    // insert reports false for a picture that is already there.
    EXPECT_TRUE(seen.insert(picture).second);
    Game4Checker checker(picture);
    for (int line = 0; line < checker.Lines(); ++line)
      EXPECT_LE(checker.ClueOf(line).size(), static_cast<size_t>(kSlots));
    for (auto run = checker.NextRun(); !run.empty(); run = checker.NextRun())
      for (const int cell : run) {
        // A hint may only name cells that the picture raises. Stopping here keeps a wrong one from
        // being built upon.
        ASSERT_EQ(checker.AnswerOf(cell), GRIDSTATE::SELECT);
        checker.SetState(cell, GRIDSTATE::SELECT);
      }
    EXPECT_TRUE(checker.IsSolved());
  }
  EXPECT_EQ(seen.size(), 50u);
}

}  // namespace
}  // namespace game4
