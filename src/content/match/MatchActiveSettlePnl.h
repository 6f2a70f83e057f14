#pragma once
#include "game/settle/SettlePanel.h"
#include "net/protocol/social.pb.h"
#include "ui/RowList.h"
#include "ui/WaitingButton.h"

// The result of a play in the match: against the user's own best, and today's first ten.
class MatchActiveSettlePnl : public SettlePanel {
  COMPONENT(MatchActiveSettlePnl, SettlePanel)
 public:
  Ref<Text> title, curScore, hightScore, curGrade, hightLever, desText;
  Ref<SceneObject> upIcon, downIcon, upIconG, topCard;
  Ref<RowList> rankParent;
  Ref<SceneObject> closeBtn, overBtn, shareBtn;
  Ref<WaitingButton> resetBtn;

  void OpenSettle(const wire::Msg_S2C* msg) override;

 private:
  void AskForRanks();
  void ShowRanks(const wire::RankList_S2C& reply);
};
