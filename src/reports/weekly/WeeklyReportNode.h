#pragma once
#include "reports/weekly/WeeklyReportView.h"
#include "ui/Node.h"
#include "ui/WaitingButton.h"

// The user's last week of training, to look at and to share.
class WeeklyReportNode : public Node {
  COMPONENT(WeeklyReportNode, Node)
 public:
  Ref<WeeklyReportView> report;
  Ref<WaitingButton> shareBtn;
  // Covers the screen while the picture is taken.
  Ref<SceneObject> weeklyReportSharePanl;
  Ref<WeeklyReportView> sharedReport;
  Ref<SceneObject> who;

  void Init() override;
  void PrintScreenAndShare();

 private:
  void RequestWeeklyPublication(const wire::RequestWeeklyPublication_S2C& reply);
};
