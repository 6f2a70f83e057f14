// Touches at the speed of the game, and while things change lockers.
#include "games/game3/Game3Node.h"
#include "tests/games/GameTest.h"

namespace game3 {
namespace {

class Game3Test : public GameTestOf<Game3Node> {
 protected:
  void SetUp() override {
    GameTest::SetUp();
    Play(3, 10);
  }
  void Answer(bool right) { Tap(Game().Answer(right).fingers[0].places[0].Now()); }
  static void Pass(double seconds) {
    for (; seconds > 0.001; seconds -= 0.02) Stage::Frame(0.02);
  }
};

TEST_F(Game3Test, TouchesCountWhenTheThingIsThereAndNothingMoves) {
  const auto& record = Game().Record();
  Answer(true);
  EXPECT_EQ(record.right_count(), 1);
  Answer(true);  // its bag is still closed
  EXPECT_EQ(record.right_count(), 1);
  Pass(0.2);
  // The one before is still on its way, and its twin changes its place.
  Answer(true);
  EXPECT_EQ(record.right_count(), 2);
  Game().ExchangeElement();
  Pass(0.2);
  Answer(true);
  Answer(false);
  EXPECT_EQ(record.right_count() + record.wrong_count(), 2);
  Pass(0.3);
  Answer(false);
  EXPECT_EQ(record.wrong_count(), 1);
  // A trade doesn't cut the look at a mistake short.
  Game().ExchangeElement();
  Pass(0.5);
  Answer(true);
  EXPECT_EQ(record.right_count(), 2);
  Pass(0.4);
  Answer(true);
  EXPECT_EQ(record.right_count(), 3);
  // What has flown is gone: the lockers' things and the next one are left.
  Pass(0.4);
  EXPECT_EQ(Game().things->GetAllBelow<Game3Item>().size(), Game().lockers.items.size() + 1);
}

}  // namespace
}  // namespace game3
