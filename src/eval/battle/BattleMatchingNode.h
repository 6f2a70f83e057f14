#pragma once
#include "net/protocol/evaluation.pb.h"
#include "ui/Node.h"

class BattleGamePlayer;

// Looks for somebody to play against, and shows both until the battle begins.
class BattleMatchingNode : public Node {
  COMPONENT(BattleMatchingNode, Node)
 public:
  Ref<BattleGamePlayer> player1, player2;
  Ref<Text> titleTxt;
  // In the place of the opponent who isn't found yet.
  Ref<SceneObject> searching;

  static void OpenBattleMatching(int gameId);
  void StartMatching(int gameId);
  void Init() override;
  void Close(bool isActiveClose = true) override;

 private:
  void BindMsgListener();
  void MatchingSuccess(const wire::BattleMatching_S2C& found);
  void MatchingRefused(const wire::CommonResult_S2C* refusal);
  void CancelMatching(const wire::CancelGameMatch_S2C& cancelled);
  void ShowFound(bool isFound);

  int gameId_ = 0;
};
