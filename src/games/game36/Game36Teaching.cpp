#include "foundation/MultilingualManager.h"
#include "game/teaching/BaseTeaching.h"
#include "games/game36/Game36Node.h"

namespace game36 {

// Teaches to keep the eyes on the owl while the hand goes on.
class Game36Teaching : public TeachingOf<Game36Node> {
  COMPONENT(Game36Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  // The hint names the next number.
  std::string TextOf(const std::string& id) const override;
};

EXPOSE(Game36Teaching)

namespace {
constexpr const char* kNext = "800136007";
}  // namespace

Routine Game36Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game36.look", game->owl->GetBelow<Image>());
  co_await ShowHow({game->board}, 2);
  co_await Try(kNext);
}

std::string Game36Teaching::TextOf(const std::string& id) const {
  if (id != kNext) return BaseTeaching::TextOf(id);
  return MultilingualManager::Format(id, game->Checker().NowNum() + 1);
}

}  // namespace game36
