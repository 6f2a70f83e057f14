#include "game/teaching/BaseTeaching.h"
#include "games/game40/Game40Node.h"

namespace game40 {

// Teaches to choose stamps until all prices are met.
class Game40Teaching : public TeachingOf<Game40Node> {
  COMPONENT(Game40Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  // Who is stuck hears of the tools, one after the other.
  std::string TextOf(const std::string& id) const override;

 private:
  mutable int hints_ = 0;
};

EXPOSE(Game40Teaching)

Routine Game40Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901, "game40.rule");
  co_await ShowHow({game->board});
  Practice(902);
  co_await Try("game40.tooMuch");
}

std::string Game40Teaching::TextOf(const std::string& id) const {
  if (id != "game40.tooMuch" || game->Board().IsAnyTooMuch()) return BaseTeaching::TextOf(id);
  return BaseTeaching::TextOf(hints_++ % 2 ? "game40.crossing" : "game40.help");
}

}  // namespace game40
