/*
 * Plays the sea game through its running node and watches the course that is drawn over the cells.
 * One test makes a mistake or lets the time run out and waits for the safe course that is shown
 * afterwards. The other builds its own course to a cell diagonal to an island and steps over the
 * corner. Both clear the players after each play, because the next one starts in the same test.
 */
#include "games/game7/Game7Node.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

namespace game7 {
namespace {

class Game7AnswerTest : public GameTest {};

// Whoever strikes a rock, or runs out of time, sees a course that would have been safe.
TEST_F(Game7AnswerTest, AMistakeIsFollowedByASafeCourse) {
  for (const bool answers : {true, false}) {
    Play(7, 5);
    auto& game = static_cast<Game7Node&>(*SingleGameManager::Instance().currentGame);
    // Counts the rocks on the course as it is at the moment of the call.
    const auto rocks = [&] {
      const auto items = game.board->All<Game7Item>();
      return std::ranges::count_if(
          game.Course().Cells(), [&](int cell) { return items[static_cast<size_t>(cell)].isBomb; });
    };
    if (answers) {
      Routine wrong = Person::Do(game, false, 1);
      while (game.IsOpen()) Stage::Frame(0.02);
      EXPECT_GT(rocks(), 0);
    }
    // Waits for a complete course without rocks, for at most 5000 frames of 0.02, which are 100
    // seconds.
    for (int i = 0; i < 5000 && (!game.Course().IsComplete() || rocks() > 0); ++i)
      Stage::Frame(0.02);
    EXPECT_TRUE(game.Course().IsComplete());
    const double seen = Clock::Time();
    while (game.Course().IsComplete()) Stage::Frame(0.02);
    // The safe course has to stay for more than two seconds, or nobody could follow it.
    EXPECT_GT(Clock::Time() - seen, 2);
    SingleGamePlayerManager::ClearAllGamePlayer();
  }
}

// Beside the corner lies a rock, or water that takes the course to the island.
TEST_F(Game7AnswerTest, OverTheCornerOntoAnIslandNoRockIsStruck) {
  // What lay beside the corner in the cases played so far; the levels together must yield both
  // rock and water.
  std::set<Cell> tried;
  for (int level = 1; level <= 10; ++level) {
    Play(7, level);
    auto& game = static_cast<Game7Node&>(*SingleGameManager::Instance().currentGame);
    const CellBoard& board = *game.board;
    const int columns = board.Columns();
    Sea sea;
    for (const Game7Item& item : board.All<Game7Item>())
      sea.push_back(item.isBomb ? Cell::Rock : item.isTarget ? Cell::Island : Cell::Water);
    const auto island = static_cast<int>(std::ranges::find(sea, Cell::Island) - sea.begin());
    for (const int dx : {-1, 1}) {
      const int x = island % columns + dx, y = island / columns + 1;
      if (x < 0 || x >= columns || y >= board.Rows()) continue;
      // The corner is diagonally below the island, and beside lies straight below it. With 5
      // columns, island 7 and dx 1, the corner is 13 and beside is 12.
      const auto corner = static_cast<size_t>(y * columns + x), beside = corner - dx;
      const Cell what = sea[beside];
      if (sea[corner] != Cell::Water || tried.count(what)) continue;
      // From the other island to the corner, past both.
      Sea part = sea;
      // In this copy the island and the cell beside are closed and the corner is the goal, so the
      // course found touches neither of them.
      part[static_cast<size_t>(island)] = part[beside] = Cell::Rock;
      part[corner] = Cell::Island;
      std::vector<int> course = FindCourse(part, columns);
      if (course.empty()) continue;
      // It has to end at the corner, from where the finger goes on.
      if (course.front() == static_cast<int>(corner)) std::ranges::reverse(course);
      const auto at = [&board](Vec2 place) { return board.Ground().ToWorld(place); };
      Down(at(board.PlaceOf(course.front())));
      for (const int cell : course) Move(at(board.PlaceOf(cell)));
      ASSERT_EQ(game.Course().Cells(), course);
      // A fifth of the way from the island to the cell beside, so still on the island; the
      // straight line from the corner cuts a bit of the cell beside.
      const Vec2 end =
          at(Lerp(board.PlaceOf(island), board.PlaceOf(static_cast<int>(beside)), 0.2f));
      Move(end);
      // Water is taken into the course, which then reaches the island. A rock is left out: the
      // course stays open, but no mistake is counted.
      EXPECT_EQ(game.Course().IsComplete(), what == Cell::Water);
      EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentWrongCount, 0);
      Up(end);
      tried.insert(what);
      break;
    }
    SingleGamePlayerManager::ClearAllGamePlayer();
  }
  EXPECT_EQ(tried.size(), 2u);
}

}  // namespace
}  // namespace game7
