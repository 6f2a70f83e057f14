#include "game/teaching/BaseTeaching.h"
#include "games/game5/Game5Node.h"

namespace game5 {

// Teaches to find the leaves again after the pond has turned.
class Game5Teaching : public TeachingOf<Game5Node> {
  COMPONENT(Game5Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // A second look: the blossom opens under the shown finger.
  Routine Bloom();
};

EXPOSE(Game5Teaching)

Routine Game5Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game5.bloom");
  Routine blooming = Start(Bloom());
  co_await ShowHow({game->board});
  blooming.Stop();
  co_await Try("game5.plain");
  Practice(902);
  co_await Say("game5.turns");
  co_await Try("game5.moved");
}

Routine Game5Teaching::Bloom() {
  constexpr float kOpen = 1;  // seconds
  while (true) {
    co_await Until([this] { return Shown() != nullptr; });
    Ref<Game5Item> leaf = Shown()->Get<Game5Item>();
    leaf->Look(Game5Item::Face::Right);
    game->PlayTempSound("Flop");
    co_await Seconds(kOpen);
    if (leaf) leaf->Look(leaf->ShownFace());
    co_await Until([this] { return !Shown(); });
  }
}

}  // namespace game5
