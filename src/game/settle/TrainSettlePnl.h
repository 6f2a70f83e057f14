#pragma once
#include <vector>

#include "game/settle/SettlePanel.h"
#include "net/protocol/common.pb.h"

class BrokenLineDiagram;
class Node;
class WaitingButton;

// The result of a game of a plan: how far the plan is, or in a themed one the game alone, with the
// curve of the last scores once there are two. It leads to the plan's next game, or out of it.
class TrainSettlePnl : public SettlePanel {
  COMPONENT(TrainSettlePnl, SettlePanel)
 public:
  Ref<SceneObject> btnClose, btnNext, btnFinishTrain, btnFinishMoreTrain;
  Ref<WaitingButton> btnReset;
  Ref<SceneObject> head, main, topImage_1, topImage_2, roundNumParent, round, curve;
  Ref<Image> tile, picture;
  Ref<Text> gameName, planTxt, themeTxt, scoreTxt;
  Ref<::BrokenLineDiagram> BrokenLineDiagram;
  int nextGameId = -1;
  // Of the last training that was settled.
  static wire::TrainSchemeEnum TrainType;

  void OpenSettle(const wire::Msg_S2C* msg) override;
  void SetFinishNum(int num, int allGameNum);
  void SetScoreChangeValue(const std::vector<int>& scores, int top);
  void NextPass();

 private:
  // The figures fill what the curve leaves, on a tall phone too; without one the game's picture
  // stands above them.
  void Place();
  // The play's own tick lands; with the last one of the day all others hop, too.
  Routine Celebrate(int done, int all);
  void Finish(int tab);
  // The play has ended, but its result stays until what comes next has slid over it.
  Routine LeaveBelow(Ref<Node> next);
};
