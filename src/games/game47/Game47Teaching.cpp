#include "game/teaching/BaseTeaching.h"
#include "games/game47/Game47Node.h"

namespace game47 {

// Teaches to cook several orders at a time.
class Game47Teaching : public TeachingOf<Game47Node> {
  COMPONENT(Game47Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  // A burnt dish has a hint of its own.
  std::string TextOf(const std::string& id) const override;
};

EXPOSE(Game47Teaching)

namespace {
constexpr const char *kOrder = "game47.hint", *kBurnt = "game47.burnt";
}

Routine Game47Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  game->burns = false;
  co_await ShowHow(game->Seen());
  game->burns = true;
  Practice(902);
  game->Burn(0);
  co_await Offer(kBurnt, Ref<Component>(&game->Pen(0)));
  game->SetTask(kBurnt);
  co_await Follow([this] { return !game->HasBurnt(); }, game->Seen());
  game->SetTask(game->task);
  co_await Try(kOrder);
}

std::string Game47Teaching::TextOf(const std::string& id) const {
  return BaseTeaching::TextOf(id == kOrder && game->HasBurnt() ? kBurnt : id);
}

}  // namespace game47
