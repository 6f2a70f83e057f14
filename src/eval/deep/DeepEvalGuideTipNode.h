#pragma once
#include "ui/Node.h"

// Invites whoever has trained for some days, and has neither joined the deep evaluation nor
// declined.
class DeepEvalGuideTipNode : public Node {
  COMPONENT(DeepEvalGuideTipNode, Node)
 public:
  Ref<SceneObject> evalBtn, giveUpBtn;

  static void OpenDeepEvalTipNode(Node* baseNode);
  void Init() override;
  void ToEvalBtnClick();
};
