#include "game/teaching/BaseTeaching.h"
#include "games/game27/Game27Node.h"

namespace game27 {

// Teaches to catch only what the title names.
class Game27Teaching : public TeachingOf<Game27Node> {
  COMPONENT(Game27Teaching, BaseTeaching)
 public:
  Routine Teach() override;
  // At once or one by one: a mouse has but one finger.
  void RightAction(int resultCount, int targetItemId) override;

 protected:
  // The hint takes the title's place, so it repeats what to look for.
  std::string TextOf(const std::string& id) const override;

 private:
  int missing_ = 1;  // lanterns
};

EXPOSE(Game27Teaching)

namespace {
constexpr const char* kHint = "game27.hint";
}  // namespace

Routine Game27Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902, "game27.two");
  missing_ = 2;
  co_await ShowHow();
  missing_ = 3;
  Practice(903);
  co_await Try(kHint);
}

void Game27Teaching::RightAction(int resultCount, int targetItemId) {
  missing_ -= resultCount;
  if (missing_ <= 0) BaseTeaching::RightAction(resultCount, targetItemId);
}

std::string Game27Teaching::TextOf(const std::string& id) const {
  const std::string text = BaseTeaching::TextOf(id);
  return id == kHint ? game->Title() + "\n" + text : text;
}

}  // namespace game27
