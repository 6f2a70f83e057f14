#include "game/teaching/BaseTeaching.h"
#include "games/game12/Game12Node.h"

namespace game12 {

// Teaches to feed every fish once, while they swim about.
class Game12Teaching : public TeachingOf<Game12Node> {
  COMPONENT(Game12Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  std::string TextOf(const std::string& id) const override;
};

EXPOSE(Game12Teaching)

Routine Game12Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  game->isStill = true;
  // The shrimp is seen on its way.
  co_await ShowHow({game->Turret, game->BulletNode->Get<OpenField>()});
  game->isStill = false;
  co_await Say("game12.alike");
  co_await Try("game12.hint");
  Practice(902);
  co_await Try("game12.hint");
}

std::string Game12Teaching::TextOf(const std::string& id) const {
  if (id != "game12.hint") return BaseTeaching::TextOf(id);
  return BaseTeaching::TextOf(game->isRefused ? "game12.only" : game->isEarly ? "game12.next" : id);
}

}  // namespace game12
