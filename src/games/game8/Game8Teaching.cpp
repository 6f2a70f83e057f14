#include "games/game8/Game8Teaching.h"

namespace game8 {

EXPOSE(Game8Teaching)

Routine Game8Teaching::Teach() {
  HOTFIX_ROUTINE();
  const std::string task = game->task;
  // Rings to be stopped, then one that may pass, then both.
  game->passes = false;
  Practice(901);
  co_await ShowHow();
  game->passes = true;
  game->task = "game8.pass";
  Practice(901);
  co_await Try("game8.hint");
  game->passes.reset();
  game->task = task;
  game->roundEnds = RoundEnd::Right;
  Practice(902);
  game->Model().gameConfig->roundConfig.targetCount = 4;
  co_await Try("game8.hint");
}

}  // namespace game8
