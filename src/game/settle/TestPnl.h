#pragma once
#include "game/settle/SettlePanel.h"

class WaitingButton;

// How far a tester got.
class TestPnl : public SettlePanel {
  COMPONENT(TestPnl, SettlePanel)
 public:
  Ref<Text> gameName, maxRound, summary;
  Ref<SceneObject> btnClose, card;  // of the summary
  Ref<WaitingButton> btnRest;

  void OpenSettle(const wire::Msg_S2C* msg) override;
};
