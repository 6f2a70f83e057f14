// What the server does not get at once.
#include "eval/deep/DeepEvaluationNode.h"
#include "tests/account/AccountTest.h"
#include "ui/WaitingButton.h"

using EvaluationRecordTest = AccountTest;

namespace {

// The first report is refused and so stays behind on the device. Opening the evaluation must
// deliver it, and the server must take it for a first report, not for an update.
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

TEST_F(EvaluationRecordTest, AnOlderRecordDoesNotReplaceWhatAnotherDeviceHasSent) {
  Fill(*OpenLogin().loginByPhoneWin->form, "13800000001", "");
  ASSERT_TRUE(Until([] { return IsPage("QuestionsAssessedPage"); })) << Said();
  Pass(1);
  auto& manager = DeepEvaluationManager::Instance();
  // A report without answers or games, told apart from others by its score alone.
  const auto recordOf = [](const char* score) {
    auto record = EvaluationScore().Report({}, {}, 0);
    record.set_result_score(score);
    return record;
  };
  for (const char* newer : {"200", "300"}) {  // the first one, and one taken again
    server->Misbehave(
        {.what = backend::Trouble::Refuse, .at = "REPORT_DEPTH_EVALUATION_C2S", .code = 1});
    (void)manager.Report(recordOf("100"));
    Pass(1);
    // Goes past the manager, as if it came from another device, while the refused 100 is still
    // kept here.
    MessageProcessor::Send(recordOf(newer));
    Pass(1);
    // Tried twice, so that a second start does not push the old record through either.
    for (int start = 0; start < 2; ++start) {
      (void)manager.SendKept();
      Pass(1);
      EXPECT_EQ(manager.status.report().result_score(), newer);
    }
  }
  // 200 was the first report and 300 the one update; the kept records have not counted.
  EXPECT_EQ(manager.status.update_times(), 1);
}

TEST_F(EvaluationRecordTest, NobodyTakesItAgainBecauseTheServerWasSilent) {
  // Set before the login, so that the request for the report is lost whenever it is made.
  server->Misbehave({.what = backend::Trouble::Lost, .at = "REQUEST_DEPTH_EVALUATION_REPORT_C2S"});
  Fill(*OpenLogin().loginByPhoneWin->form, "13800000001", "");
  ASSERT_TRUE(Until([] { return IsPage("QuestionsAssessedPage"); })) << Said();
  DeepEvaluationNode::OpenNode(false, false);
  Pass(11);
  auto* node = NodeManager::GetNode<DeepEvaluationNode>();
  // As long as it is unknown whether a report exists, the evaluation must not start. Once an
  // answer has come, the same call starts it.
  node->StartEvaluation();
  EXPECT_FALSE(DeepEvaluationManager::IsInEvaluation);
  ASSERT_TRUE(Until([] { return DeepEvaluationManager::Instance().isKnown; }));
  node->StartEvaluation();
  EXPECT_TRUE(DeepEvaluationManager::IsInEvaluation);
}

}  // namespace
