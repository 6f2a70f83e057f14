/*
 * Binds the two buttons that results have in common: one closes the node and with it the game, the
 * other starts the game again once `GoOn` lets it.
 */
#include "game/settle/SettlePanel.h"

#include "game/play/SingleGameManager.h"
#include "game/settle/GameSettleNode.h"
#include "net/protocol/wrappers.pb.h"
#include "ui/PointerListener.h"
#include "ui/WaitingButton.h"

EXPOSE(SettlePanel, OpenSettle)

void SettlePanel::Leave() {
  // Set first, because `Close` reads it to decide whether the game ends.
  gameSettleNode->IsExitGamePage = true;
  gameSettleNode->Close(true);
}

void SettlePanel::BindLeave(SceneObject* button) {
  PointerListener::SetClick(button, this, &SettlePanel::Leave);
}

void SettlePanel::BindAgain(WaitingButton* button) {
  const Action again =
      Bind(button, [button] { button->WaitFor(SingleGameManager::Instance().GameReset()); });
  PointerListener::SetClick(button, this, [this, again] { gameSettleNode->GoOn(again); });
}
