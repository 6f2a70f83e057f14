#include "games/game53/Game53Teaching.h"

namespace game53 {

EXPOSE(Game53Teaching)

Routine Game53Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game53.destroy");
  co_await ShowHow();
  Practice(902);
  Ref<Game53Item> capsule = &game->field->Add(Game53ItemModel{Kind::Capsule, 1}, &Game53Node::Tap);
  co_await Say("game53.spare", capsule);
  if (capsule) capsule->Host().Destroy();
  co_await Try("game53.hint");
}

}  // namespace game53
