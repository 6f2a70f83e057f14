#include "game/teaching/BaseTeaching.h"
#include "games/game9/Game9Node.h"

namespace game9 {

// Teaches to look at the ink and never mind the word.
class Game9Teaching : public TeachingOf<Game9Node> {
  COMPONENT(Game9Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game9Teaching)

Routine Game9Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->taught = {.named = 0, .ink = 0, .word = 1, .answer = true};
  Practice(901);
  co_await Say("game9.names", game->UpTopic);
  co_await Say("game9.look", {game->DownTopic, game->UpTopic});
  co_await ShowHow({game->UpTopic, game->DownTopic});
  // Nobody gets through with one button.
  const Question alone[] = {{.named = 0, .ink = 1, .word = 0, .answer = false},
                            {.named = 0, .ink = 0, .word = 2, .answer = true}};
  for (const Question& question : alone) {
    game->taught = question;
    Practice(902);
    co_await Try("game9.hint");
  }
}

}  // namespace game9
