#pragma once
#include "ui/Node.h"
#include "ui/WaitingButton.h"

// One more ticket for whoever shares the match, once a day.
class MatchGetMoreChanceTipNode : public Node {
  COMPONENT(MatchGetMoreChanceTipNode, Node)
 public:
  Ref<Button> toShareBtn;
  Ref<Text> shareTxt;

  static void OpenGetMorChanceNode(bool finishShare);
  void Init() override;

 private:
  void ShowShared(bool isShared);
  void Share();
};
