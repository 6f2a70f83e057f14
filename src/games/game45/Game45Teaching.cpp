/*
 * Explains the rule in one practice round, then puts a repeated number on the plate of a second
 * one and lets the learner mend it, with a hint that follows the state of the board.
 */
#include "game/teaching/BaseTeaching.h"
#include "games/game45/Game45Node.h"

namespace game45 {

// Teaches that rings and sectors have the same sum.
class Game45Teaching : public TeachingOf<Game45Node> {
  COMPONENT(Game45Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  std::string TextOf(const std::string& id) const override;
};

EXPOSE(Game45Teaching)

namespace {
constexpr const char* kHint = "game45.hint";
}  // namespace

Routine Game45Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->plate, game->keypad});
  Practice(902);
  game->RepeatNum();
  co_await ShowHow({game->plate, game->keypad}, 2);  // the red number, and "Clear"
  co_await Try(kHint);
}

std::string Game45Teaching::TextOf(const std::string& id) const {
  // A repetition is named before the sums, because a full plate can have both faults.
  if (id != kHint) return BaseTeaching::TextOf(id);
  if (game->HasRepetition()) return BaseTeaching::TextOf("game45.twice");
  return BaseTeaching::TextOf(game->IsFull() ? "game45.sums" : id);
}

}  // namespace game45
