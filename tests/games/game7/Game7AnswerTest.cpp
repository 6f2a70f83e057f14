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
    for (int i = 0; i < 5000 && (!game.Course().IsComplete() || rocks() > 0); ++i)
      Stage::Frame(0.02);
    EXPECT_TRUE(game.Course().IsComplete());
    const double seen = Clock::Time();
    while (game.Course().IsComplete()) Stage::Frame(0.02);
    EXPECT_GT(Clock::Time() - seen, 2);
    SingleGamePlayerManager::ClearAllGamePlayer();
  }
}

}  // namespace
}  // namespace game7
