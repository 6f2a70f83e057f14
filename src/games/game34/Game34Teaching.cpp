#include "foundation/MultilingualManager.h"
#include "game/teaching/BaseTeaching.h"
#include "games/game34/Game34Node.h"

namespace game34 {

// Teaches to touch the target's colour and to let the others be.
class Game34Teaching : public TeachingOf<Game34Node> {
  COMPONENT(Game34Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  // The hint names the colour, or the one that was missed.
  std::string TextOf(const std::string& id) const override;
};

EXPOSE(Game34Teaching)

namespace {
constexpr const char *kOther = "800134009", *kMissed = "800134010";
}  // namespace

Routine Game34Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  game->roundEnds = RoundEnd::Right;  // a whole flight, in which some are left alone
  Practice(902);
  co_await Try(kOther);
}

std::string Game34Teaching::TextOf(const std::string& id) const {
  if (id != kOther) return BaseTeaching::TextOf(id);
  return game->IsAwaited() ? BaseTeaching::TextOf(kMissed)
                           : MultilingualManager::Format(id, game->TargetName());
}

}  // namespace game34
