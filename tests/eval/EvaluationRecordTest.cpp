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

}  // namespace
