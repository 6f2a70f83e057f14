#include "game/teaching/BaseTeaching.h"
#include "games/game26/Game26Node.h"

namespace game26 {

// Teaches what the marks beside a try say about the hidden colours.
class Game26Teaching : public TeachingOf<Game26Node> {
  COMPONENT(Game26Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game26Teaching)

Routine Game26Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901, "game26.secret");
  game->isTrying = true;
  const Game26OperatingAreaItem& row = game->Try(0);
  std::vector<Ref<Component>> seen = {row.game26ImageItem.Get()};  // "Dye" only in its turn
  for (DragPlace* slot : row.Slots()) seen.emplace_back(slot);
  co_await Follow([this] { return game->Record().try_count() > 0; }, seen);
  if (IsOver()) co_return;
  game->isTrying = false;
  co_await Until([this] { return game->IsOpen(); });
  game->SetTask(game->task);
  co_await Say("game26.marks");
  // A solved cloth leaves nothing to be used again.
  co_await Follow(
      [this] { return game->Record().reuse_count() > 0 || game->Record().grid_count() > 0; },
      {game->TargetBtn, &game->Try(0)});
  co_await Try("game26.hint");
}

}  // namespace game26
