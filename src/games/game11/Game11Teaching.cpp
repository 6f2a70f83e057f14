#include "games/game11/Game11Teaching.h"

namespace game11 {

EXPOSE(Game11Teaching)

namespace {
constexpr int kGolden = 5, kPrize = 6;
}

// Nothing runs away: what comes stays until it is touched, but for the prize in the end.
Routine Game11Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902);
  co_await Say("game11.golden", &game->Place(kGolden));
  co_await Try("game11.golden");
  Practice(903);
  co_await Say("game11.spare", &game->Place(kPrize));
  co_await Try("800111007");
}

}  // namespace game11
