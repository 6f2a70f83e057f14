#include "game/top/GameTop.h"
#include "games/game46/Game46Node.h"
#include "tests/games/GameTest.h"

namespace game46 {
namespace {

class Game46HeldTest : public GameTestOf<Game46Node> {
 protected:
  // The finger stays on the last piece.
  static Vec2 DrawNext() {
    const Gesture next = Game().Answer(true);
    const auto& places = next.fingers.at(0).places;
    Down(places.front().Now());
    for (const Gesture::Place& place : places) Move(place.Now());
    return places.back().Now();
  }
};

// All of it is drawn, but the last share was never handed over.
TEST_F(Game46HeldTest, AShareStillHeldWhenTheTimeEndsIsNoFinishedBar) {
  const auto begin = [] {
    Random::Main().Seed(1);
    Play(46, 1);
  };
  begin();
  int shares = 0;
  for (; Game().IsOpen(); ++shares) Up(DrawNext());
  ASSERT_GT(shares, 1);
  Manager().GameExit(false);
  Pass(0.5);
  begin();
  while (--shares) Up(DrawNext());
  DrawNext();
  Manager().TimeUpGameOver();
  Pass(1);
  EXPECT_EQ(Root().gameTop->task->GetText(), Game().GetLanguage("game.answer"));
}

}  // namespace
}  // namespace game46
