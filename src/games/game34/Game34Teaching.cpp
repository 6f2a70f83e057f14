#include "games/game34/Game34Teaching.h"

#include "foundation/MultilingualManager.h"

namespace game34 {

EXPOSE(Game34Teaching)

namespace {
constexpr const char *kOther = "800134009", *kMissed = "800134010";
}  // namespace

Routine Game34Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902);
  co_await Try(kOther);
}

std::string Game34Teaching::TextOf(const std::string& id) const {
  if (id != kOther) return BaseTeaching::TextOf(id);
  return game->IsAwaited() ? BaseTeaching::TextOf(kMissed)
                           : MultilingualManager::Format(id, game->TargetName());
}

}  // namespace game34
