#include <algorithm>

#include "engine/input/Pointer.h"
#include "game/teaching/BaseTeaching.h"
#include "games/game29/Game29Node.h"

namespace game29 {

// Teaches to put back what was there, and to send away what wasn't.
class Game29Teaching : public TeachingOf<Game29Node> {
  COMPONENT(Game29Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game29Teaching)

Routine Game29Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  // What is to be remembered stays lit until the player has looked.
  std::vector<Ref<Component>> niches;
  for (const auto& niche : game->inventoryPos) niches.emplace_back(niche.Get());
  co_await ShowHow(niches, 1, 3);
  co_await ShowHow();
  const std::string task = std::exchange(game->task, "game29.unseen");
  Practice(902);
  while (game->IsLooking()) {
    co_await ShowHow(niches, 1, 3);
    co_await Until([] { return Pointers::Fingers().empty(); });
  }
  if (IsOver()) co_return;
  co_await Until([this] { return game->IsOpen(); });
  co_await Follow([this] {
    const auto items = game->tray->All<Game29Item>();
    return std::any_of(items.begin(), items.end(), [](const Game29Item* item) {
      return item->model.Home() == kStore && item->model.index == kStore;
    });
  });
  game->task = task;
  game->SetTask(task);
  co_await Try("game29.hint");
}

}  // namespace game29
