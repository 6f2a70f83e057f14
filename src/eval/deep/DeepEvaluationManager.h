#pragma once
#include <string>

#include "net/protocol/evaluation.pb.h"
#include "ui/Pending.h"

// What the server knows of the user's deep evaluation, and the record that it doesn't know yet.
// That stays on the device until the server has taken or refused it.
class DeepEvaluationManager : public Component {
  COMPONENT(DeepEvaluationManager, Component)
 public:
  MANAGER(DeepEvaluationManager)

  // The server has said that this user has no report.
  static bool IsUnJoinedEvaluation;
  // How often one may take it again.
  static constexpr int MAX_MODIFY_TIMES = 2;
  // Whether the evaluation leads back to the user's own corner, else to the programme.
  static bool IsMainMyPanelEnter;
  // Somebody answers or plays right now.
  static bool IsInEvaluation;

  // After each login.
  static void Connect();
  // `status` has what comes.
  Pending GetDeepEvaluationStatus();
  // Ends in `sent` or, after ten seconds at the latest, in `failed`.
  Pending Report(const wire::ReportDepthEvaluation_C2S& record);
  // Asks for the status, and sends the record that is still here, unless the user has a newer
  // report by now.
  Pending SendKept();
  // Back to the main page.
  void ExitEvaluation();

  // Without a report: there is none, or one can't know yet.
  wire::RequestDepthEvaluationReport_S2C status;
  bool isKnown = false;
  Event<> statusChanged;
  Event<> sent;
  // Why the server has refused the record; null when it has not answered.
  Event<const wire::CommonResult_S2C*> failed;

 private:
  void Take(const wire::RequestDepthEvaluationReport_S2C& reply);
  Pending sending_;
};
