#include "games/game12/Game12Teaching.h"

namespace game12 {

EXPOSE(Game12Teaching)

Routine Game12Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  game->isStill = true;
  co_await ShowHow();
  game->isStill = false;
  co_await Say("game12.alike");
  co_await Try("game12.hint");
  Practice(902);
  co_await Try("game12.hint");
}

std::string Game12Teaching::TextOf(const std::string& id) const {
  return BaseTeaching::TextOf(id == "game12.hint" && game->isRefused ? "game12.only" : id);
}

}  // namespace game12
