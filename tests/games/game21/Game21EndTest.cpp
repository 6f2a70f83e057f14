// What is seen of a map that nobody has filled in time.
#include "games/game21/Game21Node.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

namespace game21 {
namespace {

class Game21EndTest : public GameTestOf<Game21Node> {};

TEST_F(Game21EndTest, ALostMapShowsItsLines) {
  Play(21, 5);
  // A line that leads astray, and the finger still on it.
  Routine drawing = Person::Do(Game(), false, 0);
  for (int i = 0; i < 500 && !Game().strokes->IsDrawing(); ++i) Stage::Frame(0.01);
  ASSERT_TRUE(Game().strokes->IsDrawing());
  SingleGameManager::Instance().TimeUpGameOver();
  for (int i = 0; i < 100; ++i) Stage::Frame(0.01);
  EXPECT_TRUE(Game().Tracks().IsSolved());
}

}  // namespace
}  // namespace game21
