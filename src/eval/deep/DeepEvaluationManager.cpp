/*
 * Keeps the server's view of the user's evaluation in memory and an unsent record on the device.
 * Report writes the record before it sends it, and removes it once it is taken or finally refused.
 * SendKept first asks for the status and sends a remaining record only if nothing newer has come.
 * Results reach the panels through statusChanged, sent and failed.
 */
#include "eval/deep/DeepEvaluationManager.h"

#include "account/FirstRequests.h"
#include "account/UserInfoModel.h"
#include "engine/services/Files.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"

EXPOSE(DeepEvaluationManager, Instance, IsUnJoinedEvaluation, IsMainMyPanelEnter, IsInEvaluation,
       GetDeepEvaluationStatus, ExitEvaluation)

bool DeepEvaluationManager::IsUnJoinedEvaluation = false;
bool DeepEvaluationManager::IsMainMyPanelEnter = false;
bool DeepEvaluationManager::IsInEvaluation = false;

namespace {

// A record, and beside it how often its user had been evaluated when it was made.
std::string FileOf(const std::string& user) { return Files::DataFolder() + "/evaluation/" + user; }
std::string CountFile(const std::string& file) { return file + ".before"; }

// Both go together: SendKept takes a record without its count for the newest.
void Forget(const std::string& file) {
  Files::Delete(file);
  Files::Delete(CountFile(file));
}

// No report gives 0, a first one 1, and one that was repeated twice 3.
int Evaluations(const wire::RequestDepthEvaluationReport_S2C& status) {
  return status.has_report() ? 1 + status.update_times() : 0;
}

}  // namespace

void DeepEvaluationManager::Connect() {
  FirstRequests::deepEvaluation = [] { Instance().SendKept(); };
  // Only the memory is cleared. The record stays in a file under the user's id and is sent after
  // that user's next login.
  RuntimeTool::forgetUser.Add(&Instance(), [](bool) {
    IsUnJoinedEvaluation = IsInEvaluation = false;
    Instance().status.Clear();
    Instance().isKnown = false;
  });
  LoginSession::accountDeleted.Add(&Instance(),
                                   [] { Forget(FileOf(UserInfoModel::Instance().userId)); });
}

Pending DeepEvaluationManager::GetDeepEvaluationStatus() {
  HOTFIX_RESULT();
  return Request<wire::RequestDepthEvaluationReport_S2C>(
      this, wire::RequestDepthEvaluationReport_C2S(), &DeepEvaluationManager::Take);
}

// The flags are set before the event, because its listeners read them and the status.
void DeepEvaluationManager::Take(const wire::RequestDepthEvaluationReport_S2C& reply) {
  status = reply;
  isKnown = true;
  IsUnJoinedEvaluation = !status.has_report();
  statusChanged();
}

Pending DeepEvaluationManager::Report(const wire::ReportDepthEvaluation_C2S& record) {
  const std::string file = FileOf(UserInfoModel::Instance().userId);
  // The count is written first. If the app ends in between, a count alone is ignored, while a
  // record alone would pass for the newest.
  Files::Write(CountFile(file), std::to_string(Evaluations(status)));
  Files::Write(file, record.SerializeAsString());
  const auto taken = [this, file](const wire::ReportDepthEvaluation_S2C& reply) {
    Forget(file);
    // The answer is turned into a full status and taken before `sent`, whose listeners go on to
    // open the report from it.
    wire::RequestDepthEvaluationReport_S2C now;
    *now.mutable_report() = reply.report();
    now.set_update_times(reply.update_times());
    now.set_is_sync(reply.is_sync());
    Take(now);
    sent();
  };
  const auto none = [this, file](const wire::CommonResult_S2C* refusal) {
    // Any other trouble passes.
    const bool isRefused =
        refusal && (refusal->code() == wire::ERROR_DEPTH_EVALUATION_CAN_NOT_UPDATE ||
                    refusal->code() == wire::ERROR_PARAM);
    // Only these two refusals are final. After any other trouble the record stays, and `failed`
    // gets null, so that it can be tried again.
    if (isRefused) Forget(file);
    if (refusal) GetDeepEvaluationStatus();
    failed(isRefused ? refusal : nullptr);
  };
  return Request<wire::ReportDepthEvaluation_S2C>(this, record, taken, none);
}

Pending DeepEvaluationManager::SendKept() {
  const std::string file = FileOf(UserInfoModel::Instance().userId);
  if (!Files::Exists(file)) return GetDeepEvaluationStatus();
  const auto judge = [this, file](const wire::RequestDepthEvaluationReport_S2C& now) {
    Take(now);
    const auto bytes = Files::Read(file), before = Files::Read(CountFile(file));
    // A record made after 1 evaluation is sent while the server still counts 1. If it counts 2, a
    // newer report exists and the record is dropped.
    const bool isNewest = !before || std::atoi(before->c_str()) >= Evaluations(now);
    wire::ReportDepthEvaluation_C2S record;
    if (isNewest && bytes && record.ParseFromString(*bytes))
      return sending_.GoOnWith(Report(record));
    // Another device was faster, or this one has missed the answer.
    Forget(file);
    // Whoever waits for the sending may go on, as the server's status has already been taken
    // above.
    sent();
  };
  sending_ = Request<wire::RequestDepthEvaluationReport_S2C>(
      this, wire::RequestDepthEvaluationReport_C2S(), judge, [this] { failed(nullptr); });
  return sending_;
}

void DeepEvaluationManager::ExitEvaluation() {
  HOTFIX();
  constexpr int kMy = 6, kProgrammes = 9;
  IsInEvaluation = false;
  NodeManager::Open("MainPage.OpenMainPage", IsMainMyPanelEnter ? kMy : kProgrammes);
}
