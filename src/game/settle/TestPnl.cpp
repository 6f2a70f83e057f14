/*
 * Shows the game's name, the round reached and the game's own summary, all taken from the running
 * game, because the message may be null.
 */
#include "game/settle/TestPnl.h"

#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "game/settle/GameSettleNode.h"
#include "net/protocol/wrappers.pb.h"
#include "ui/TextUtils.h"
#include "ui/WaitingButton.h"

EXPOSE(TestPnl, gameName, maxRound, summary, btnClose, card, btnRest)

void TestPnl::OpenSettle(const wire::Msg_S2C* msg) {
  HOTFIX(msg);
  gameName->SetText(SingleGameManager::GetGameName());
  // The index counts from 0, so an index of 4 is shown as 5.
  const int rounds = gameSettleNode->gamePage->Model().currentRoundIndex + 1;
  TextUtils::NumRollAnimation(maxRound, static_cast<float>(rounds), "{0:F0}");
  const std::string text = gameSettleNode->gamePage->currentSingleGame->Summary();
  summary->SetText(text);
  card->SetActive(!text.empty());
  BindLeave(btnClose.Get());
  BindAgain(btnRest.Get());
}
