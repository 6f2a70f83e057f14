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
  // The hint says what is wrong with a share.
  std::string TextOf(const std::string& id) const override;
};

EXPOSE(Game46Teaching)

namespace {
constexpr const char *kHint = "game46.spare", *kWrong = "462600040";
}

Routine Game46Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({}, 1);
  co_await Offer("game46.eraser", game->tools);
  game->tools->Choose(0);
  co_await Try(kHint);
}

std::string Game46Teaching::TextOf(const std::string& id) const {
  if (id == kHint && game->HasWrongShare(true)) return BaseTeaching::TextOf("game46.first");
  if (id != kHint || !game->HasWrongShare(false)) return BaseTeaching::TextOf(id);
  return MultilingualManager::Format(kWrong, game->Target());
}

}  // namespace game46
