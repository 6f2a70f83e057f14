/*
 * Rolls the score if there is a message, and binds the buttons for leaving and playing again in
 * either case.
 */
#include "game/settle/GameSettleEndlessPnl.h"

#include "net/protocol/wrappers.pb.h"
#include "ui/TextUtils.h"
#include "ui/WaitingButton.h"

EXPOSE(GameSettleEndlessPnl, scoreTxt, btnClose, btnReset)

void GameSettleEndlessPnl::OpenSettle(const wire::Msg_S2C* msg) {
  HOTFIX(msg);
  if (msg)
    TextUtils::NumRollAnimation(scoreTxt, static_cast<float>(msg->settle_s2c().score()), "{0:N0}");
  BindLeave(btnClose.Get());
  BindAgain(btnReset.Get());
}
