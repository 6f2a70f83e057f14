#pragma once
#include "game/settle/SettlePanel.h"

class WaitingButton;

// The plain score of an endless play. No mode names it: endless plays have the panel of challenges.
class GameSettleEndlessPnl : public SettlePanel {
  COMPONENT(GameSettleEndlessPnl, SettlePanel)
 public:
  Ref<Text> scoreTxt;
  Ref<SceneObject> btnClose;
  Ref<WaitingButton> btnReset;

  void OpenSettle(const wire::Msg_S2C* msg) override;
};
