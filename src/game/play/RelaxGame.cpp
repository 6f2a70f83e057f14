/*
 * Finds the row of the game's own table whose `MapId` is the chosen `GameDateId`, or else the
 * first row.
 */
#include "game/play/RelaxGame.h"

#include "game/play/SingleGameManager.h"

EXPOSE(RelaxGame, Chosen)

JsonData RelaxGame::Chosen() {
  const JsonData table = GetJsonData("Game" + std::to_string(GameId()) + "DataConfig");
  const std::string id = std::to_string(SingleGameManager::Instance().GameDateId);
  const JsonData& row = table.FindRow("MapId", id);
  return row ? row : table[0];
}
