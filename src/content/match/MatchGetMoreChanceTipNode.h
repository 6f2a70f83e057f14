#pragma once
#include "ui/Node.h"
#include "ui/WaitingButton.h"

// One more ticket for whoever shares the match, once a day: for today, or for the next game once
// today's is over.
class MatchGetMoreChanceTipNode : public Node {
  COMPONENT(MatchGetMoreChanceTipNode, Node)
 public:
  Ref<Button> toShareBtn;
  Ref<Text> shareTxt, lineTxt;

  static void OpenGetMorChanceNode(bool finishShare, bool isOver = false);
  void Init() override;

 private:
  void ShowShared(bool isShared);
  void Share();
};
