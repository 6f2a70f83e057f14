#include "game/teaching/BaseTeaching.h"
#include "games/game43/Game43Node.h"

namespace game43 {

// Teaches to tap only what was never washed.
class Game43Teaching : public TeachingOf<Game43Node> {
  COMPONENT(Game43Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game43Teaching)

Routine Game43Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->roundEnds = RoundEnd::Right;  // the clothes come back in the same round
  Practice(901);
  game->Model().gameConfig->roundConfig.targetCount = 4;
  co_await ShowHow();
  co_await ShowHow();
  co_await Until([this] { return game->IsOpen(); });
  std::vector<Ref<Component>> washed;
  for (Game43Item* item : game->map->All<Game43Item>())
    if (game->GetLaundry().Wave()[static_cast<size_t>(item->index)].isWashed)
      washed.emplace_back(item);
  co_await Say("game43.once", washed);
  co_await Try("game43.hint");
}

}  // namespace game43
