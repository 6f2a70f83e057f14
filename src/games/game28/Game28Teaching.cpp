#include "game/teaching/BaseTeaching.h"
#include "games/game28/Game28Node.h"

namespace game28 {

// Teaches that no two pods may hold the same numbers.
class Game28Teaching : public TeachingOf<Game28Node> {
  COMPONENT(Game28Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  // As long as pods are alike, one of them is to be changed.
  std::string TextOf(const std::string& id) const override;

 private:
  Routine Learn(Game28Node::Lesson lesson);
};

EXPOSE(Game28Teaching)

namespace {
constexpr const char* kHint = "game28.hint";
}

Routine Game28Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902);
  co_await Learn(Game28Node::Lesson::Light);
  co_await Learn(Game28Node::Lesson::Cut);
  game->Begin(Game28Node::Lesson::Pods);
  co_await Try(kHint);
}

std::string Game28Teaching::TextOf(const std::string& id) const {
  return BaseTeaching::TextOf(id == kHint && game->HasAlike() ? "game28.alike" : id);
}

Routine Game28Teaching::Learn(Game28Node::Lesson lesson) {
  constexpr float kSeen = 0.8f;  // seconds for what it has done
  game->Begin(lesson);
  co_await Follow([this] { return game->IsLearnt(); }, {game->board, game->tools});
  co_await Seconds(kSeen);
}

}  // namespace game28
