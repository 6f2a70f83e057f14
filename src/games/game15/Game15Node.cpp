/*
 * Runs a round in which a cut picture is filled with pieces. LoadRoundScene finds the picture's
 * row, gives the table its colours and the cut pieces, and passes Drop as the callback. Drop
 * counts the move and goes on to Judge, which refreshes the record and ends an open round once the
 * checker is satisfied.
 */
#include "games/game15/Game15Node.h"

#include <array>

#include "game/kit/ColorOf.h"

namespace game15 {

EXPOSE(Game15Node, table, HelpResponse, Drop)

namespace {

TileColors Glaze(const char* body, const char* foot, const char* leaf = "#FFFFFF3D") {
  return {ColorOf(body), ColorOf(foot), ColorOf(leaf)};
}

// Each piece has its own.
TileColors GlazeOf(const polyomino::GridInfo& grid) {
  // Static, so the colours are parsed at the first call and not again for each cell.
  static const std::array kGlazes{Glaze("#FF6B57", "#BF3B22"), Glaze("#22BFAE", "#0B7F76"),
                                  Glaze("#8467FF", "#4E34C4"), Glaze("#4388FF", "#1B56BC"),
                                  Glaze("#F2578F", "#AE1C54"), Glaze("#58B83A", "#33771B"),
                                  Glaze("#2CB1E6", "#0E74A3"), Glaze("#C25BDD", "#842BA0")};
  // The cast keeps the index in range whatever the group: 9 takes the second glaze, and even -1
  // lands on one of the eight.
  return kGlazes[static_cast<size_t>(grid.GroupID) % kGlazes.size()];
}

}  // namespace

void Game15Node::LoadRoundScene() {
  HOTFIX();
  const std::string map = std::to_string(Row().MapID);
  // The round's MapID is looked up in the PassID column here, not the round's own passID.
  const JsonData row = GetJsonData("Game15MapDataConfig").FindRow("PassID", map);
  if (!row) throw std::runtime_error("Game15MapDataConfig has no row " + map);
  table->plain = Glaze("#FFFFFF", "#DDA04C", "#FFC4689E");
  table->colors = GlazeOf;
  table->Show(polyomino::CutPicture(row["Picture"].Text(), Row().itemCount, Chance()),
              &Game15Node::Drop);
}

void Game15Node::Drop(bool isPlaced) {
  HOTFIX(isPlaced);
  if (isPlaced) Record().set_move_count(Record().move_count() + 1);
  Judge();
}

void Game15Node::Judge() {
  // Set from the checker and not added up, so judging twice counts nothing twice.
  Record().set_item_count(table->Checker().RightCount());
  if (table->Checker().isFinishAllChecker() && IsOpen()) Right(*table->whole);
}

void Game15Node::HelpResponse() {
  HOTFIX();
  table->Help();
  Record().set_item_count(table->Checker().RightCount());
}

}  // namespace game15
