#include "eval/deep/DeepEvalGuideTipNode.h"

#include "engine/services/Preferences.h"
#include "eval/deep/DeepEvaluationNode.h"
#include "foundation/ConstantUtils.h"
#include "ui/PointerListener.h"

EXPOSE(DeepEvalGuideTipNode, evalBtn, giveUpBtn, OpenDeepEvalTipNode, ToEvalBtnClick)

// The back key declines nothing.
void DeepEvalGuideTipNode::OpenDeepEvalTipNode(Node* baseNode) {
  HOTFIX_STATIC(baseNode);
  if (DeepEvaluationManager::IsUnJoinedEvaluation &&
      !Preferences::GetInt(ConstantUtils::isGiveUpDeepEvalGuide))
    NodeManager::OpenFloatNode<DeepEvalGuideTipNode>();
}

void DeepEvalGuideTipNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(evalBtn)->onClick.Add(this, &DeepEvalGuideTipNode::ToEvalBtnClick);
  PointerListener::Get(giveUpBtn)->onClick.Add(this, [this] {
    Preferences::SetInt(ConstantUtils::isGiveUpDeepEvalGuide, 1);
    Close();
  });
}

void DeepEvalGuideTipNode::ToEvalBtnClick() {
  HOTFIX();
  Preferences::SetInt(ConstantUtils::isGiveUpDeepEvalGuide, 1);
  DeepEvaluationNode::OpenNode(false, false);
}
