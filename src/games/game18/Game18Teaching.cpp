#include "games/game18/Game18Teaching.h"

namespace game18 {

EXPOSE(Game18Teaching)

Routine Game18Teaching::Teach() {
  HOTFIX_ROUTINE();
  constexpr auto kNone = Game18ObstacleType::Null, kTyres = Game18ObstacleType::Obstacle,
                 kCup = Game18ObstacleType::Gold;
  // Four dangers, each kart's in turn, and a cup.
  game->lesson = {{{{kTyres, kNone}, {kNone, kNone}}},
                  {{{kNone, kNone}, {kTyres, kNone}}},
                  {{{kNone, kTyres}, {kNone, kNone}}},
                  {{{kNone, kNone}, {kNone, kTyres}}},
                  {{{kCup, kNone}, {kNone, kNone}}}};
  Practice(901);
  co_await ShowHow();
  game->lesson.clear();
  Practice(902);
  co_await Try("game18.hint");
}

}  // namespace game18
