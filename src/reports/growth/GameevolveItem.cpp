/*
 * Asks for the user's progress in the games and shows a row for each.
 */
#include "reports/growth/GameevolveItem.h"

#include "reports/growth/GameevolveMapItem.h"
#include "ui/RowList.h"

EXPOSE(GameevolveItem, ItemParent, InitGameevolve)

void GameevolveItem::Ask() { AskFor(wire::GameProcess_C2S(), &GameevolveItem::InitGameevolve); }

void GameevolveItem::InitGameevolve(const wire::GameProcess_S2C& reply) {
  HOTFIX(reply);
  int ability = -1;
  ItemParent->Show(reply.game_process_list(), &wire::GameProcess::game_id,
                   [&](GameevolveMapItem& row, const wire::GameProcess& game) {
                     // Types 2, 2, 5 give a heading, none, a heading; games of one ability must
                     // therefore stand together in the reply.
                     row.Init(game, game.brain_type() != std::exchange(ability, game.brain_type()));
                   });
}
