#include "games/game31/Game31Teaching.h"

namespace game31 {

EXPOSE(Game31Teaching)

Routine Game31Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902);
  co_await Say("game31.slats");
  co_await Try("game31.hint");
}

}  // namespace game31
