// What the server does not get at once.
#include "eval/deep/DeepEvaluationNode.h"
#include "tests/account/AccountTest.h"
#include "ui/WaitingButton.h"

using EvaluationRecordTest = AccountTest;

namespace {

TEST_F(EvaluationRecordTest, ARecordThatWasLeftBehindIsSentWhenTheEvaluationIsOpened) {
  Fill(*OpenLogin().loginByPhoneWin->form, "13800000001", "");
  ASSERT_TRUE(Until([] { return IsPage("QuestionsAssessedPage"); })) << Said();
  Pass(1);
  server->Misbehave(
      {.what = backend::Trouble::Refuse, .at = "REPORT_DEPTH_EVALUATION_C2S", .code = 1});
  auto& manager = DeepEvaluationManager::Instance();
  (void)manager.Report(EvaluationScore().Report({}, {}, 0));
  Pass(1);
  ASSERT_FALSE(manager.status.has_report());

  DeepEvaluationNode::OpenNode(false, false);
  const auto& menu = NodeManager::GetNode<DeepEvaluationNode>()->MenuPanel;
  EXPECT_TRUE(Until([&] { return menu->ViewReportBtn->IsActive(); }));
  EXPECT_EQ(manager.status.update_times(), 0);
}

TEST_F(EvaluationRecordTest, NobodyTakesItAgainBecauseTheServerWasSilent) {
  server->Misbehave({.what = backend::Trouble::Lost, .at = "REQUEST_DEPTH_EVALUATION_REPORT_C2S"});
  Fill(*OpenLogin().loginByPhoneWin->form, "13800000001", "");
  ASSERT_TRUE(Until([] { return IsPage("QuestionsAssessedPage"); })) << Said();
  DeepEvaluationNode::OpenNode(false, false);
  Pass(11);
  auto* node = NodeManager::GetNode<DeepEvaluationNode>();
  node->StartEvaluation();
  EXPECT_FALSE(DeepEvaluationManager::IsInEvaluation);
  ASSERT_TRUE(Until([] { return DeepEvaluationManager::Instance().isKnown; }));
  node->StartEvaluation();
  EXPECT_TRUE(DeepEvaluationManager::IsInEvaluation);
}

}  // namespace
