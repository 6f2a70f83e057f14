/*
 * Shows the invitation to the deep evaluation at most once a day, and only once the server has
 * said that there is no report. Two stored values keep it quiet: the day it last opened, and a
 * mark that either button sets for good.
 */
#include "eval/deep/DeepEvalGuideTipNode.h"

#include "engine/services/Preferences.h"
#include "eval/deep/DeepEvaluationNode.h"
#include "foundation/ConstantUtils.h"
#include "foundation/DateTime.h"
#include "ui/PointerListener.h"

EXPOSE(DeepEvalGuideTipNode, evalBtn, giveUpBtn, OpenDeepEvalTipNode, ToEvalBtnClick)

// The back key declines nothing: another day it is asked again.
void DeepEvalGuideTipNode::OpenDeepEvalTipNode(Node* baseNode) {
  HOTFIX_STATIC(baseNode);
  const std::string today = DateTime::Now().Date().ToString();
  if (!DeepEvaluationManager::IsUnJoinedEvaluation ||
      Preferences::GetText(ConstantUtils::deepEvalGuideDay) == today ||
      Preferences::GetInt(ConstantUtils::isGiveUpDeepEvalGuide))
    return;
  // The day is noted only if the tip did open, so a failed opening doesn't use up today's
  // invitation.
  if (NodeManager::OpenFloatNode<DeepEvalGuideTipNode>())
    Preferences::SetText(ConstantUtils::deepEvalGuideDay, today);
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
  // Going there counts as an answer, even if the evaluation is then left unfinished.
  Preferences::SetInt(ConstantUtils::isGiveUpDeepEvalGuide, 1);
  DeepEvaluationNode::OpenNode(false, false);
}
