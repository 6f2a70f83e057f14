#include "foundation/MultilingualManager.h"
#include "game/teaching/BaseTeaching.h"
#include "games/game46/Game46Node.h"

namespace game46 {

// Teaches to cut a bar into sums of one value.
class Game46Teaching : public TeachingOf<Game46Node> {
  COMPONENT(Game46Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  // The hint says so when a share was drawn that is worth something else.
  std::string TextOf(const std::string& id) const override;
};

EXPOSE(Game46Teaching)

namespace {
constexpr const char *kHint = "game46.hint", *kWrong = "462600040";
}

Routine Game46Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({}, 1);
  co_await Offer("game46.eraser", game->tools);
  co_await Try(kHint);
}

std::string Game46Teaching::TextOf(const std::string& id) const {
  if (id != kHint || !game->HasWrongShare()) return BaseTeaching::TextOf(id);
  return MultilingualManager::Format(kWrong, game->Target());
}

}  // namespace game46
