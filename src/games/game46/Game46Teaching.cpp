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
constexpr const char* kHint = "game46.spare";
constexpr double kSeen = 0.6;  // seconds for the first share, while it is right
}  // namespace

Routine Game46Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  const std::vector<Ref<Component>> seen = {game->board, game->tools};
  co_await Follow([this] { return game->HasRightShare(); }, seen);
  game->SetOpen(false);
  co_await Seconds(kSeen);
  game->SetOpen(true);
  game->Spoil();
  game->SetTask("game46.eraser");
  co_await Follow([this] { return !game->IsSpoilt(); }, seen);
  game->tools->Choose(0);
  game->SetTask(game->task);
  co_await Try(kHint);
}

std::string Game46Teaching::TextOf(const std::string& id) const {
  const std::string fault = id == kHint ? game->Fault() : std::string();
  if (fault.empty()) return BaseTeaching::TextOf(id);
  return MultilingualManager::Format(fault, game->Target());
}

}  // namespace game46
