#include "games/game3/Game3Node.h"
#include "tests/games/LessonTest.h"

namespace game3 {
namespace {

class Game3TeachingTest : public LessonTest<Game3Node> {};

TEST_F(Game3TeachingTest, ThingsChangeLockersUntilTheWordsAreTappedAway) {
  OpenLesson(3);
  Await([] { return Game().game3Timer->num->GetText() == "2"; }, true);
  const double begun = Clock::Time();
  for (const double after : {2, 7, 12}) {
    const std::vector<int> before = Game().lockers.left;
    while (Game().lockers.left == before && Clock::Time() < begun + 20) Frames();
    EXPECT_NEAR(Clock::Time() - begun, after, 0.3);
  }
  // In the middle of a trade: an answer would go by where things no longer are.
  const double traded = Clock::Time();
  ASSERT_TRUE(Frame().talk->callBack);
  Tap({540, 200});
  Await([] { return Game().IsOpen(); });
  EXPECT_NEAR(Clock::Time() - traded, Game3Node::kShownTrade, 0.1);
  const std::vector<int> left = Game().lockers.left;
  Pass(6);
  EXPECT_EQ(Game().lockers.left, left);
}

}  // namespace
}  // namespace game3
