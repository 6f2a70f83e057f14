#include "game/teaching/BaseTeaching.h"
#include "games/game37/Game37Node.h"

namespace game37 {

// Teaches to look at the colours before they fade, and to paint them back.
class Game37Teaching : public TeachingOf<Game37Node> {
  COMPONENT(Game37Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  // How to hand in, until that has shown what is wrong.
  std::string TextOf(const std::string& id) const override;
};

EXPOSE(Game37Teaching)

namespace {
constexpr const char* kWrong = "game37.hint";
}  // namespace

Routine Game37Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game37.look", game->board);
  co_await ShowHow({game->board}, 2);  // a pot and a piece
  co_await Try(kWrong);
}

std::string Game37Teaching::TextOf(const std::string& id) const {
  return BaseTeaching::TextOf(id == kWrong && !game->HasWrongs() ? "game37.finish" : id);
}

}  // namespace game37
