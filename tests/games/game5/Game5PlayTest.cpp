#include "games/game5/Game5Node.h"
#include "tests/games/GameTest.h"

namespace game5 {
namespace {

class Game5PlayTest : public GameTestOf<Game5Node> {};

// The tutorial's second look is just over: the petals close one after the other.
TEST_F(Game5PlayTest, ATouchedBlossomOpensWhileItCloses) {
  ASSERT_NO_FATAL_FAILURE(Play(5, 1));
  Game5Item& leaf = *Game().Answer(true).fingers[0].places[0].object->Get<Game5Item>();
  leaf.Look(Game5Item::Face::Right);
  Pass(1);
  leaf.Look(Game5Item::Face::Normal);
  Tap(leaf.Host());
  Pass(1);
  for (const auto& ring : leaf.petals) {
    EXPECT_EQ(ring->Scale(), Vec2(1, 1));
    EXPECT_EQ(ring->Angles().z, 0);
  }
}

}  // namespace
}  // namespace game5
