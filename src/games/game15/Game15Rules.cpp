/*
 * Reads a round's picture and piece count from its row, and refuses counts outside 2 to 8, both
 * ends allowed.
 */
#include "games/game15/Game15Rules.h"

namespace game15 {

EXPOSE(Game15RoundConfig, passID, MapID, itemCount)

void Game15RoundConfig::Read(Columns& row) {
  row("PassID", passID)("MapID", MapID)("ItemCount", itemCount);
}

std::string Game15RoundConfig::Fault() const {
  return itemCount < 2 || itemCount > 8 ? "2 to 8 pieces fit into the tray" : "";
}

}  // namespace game15
