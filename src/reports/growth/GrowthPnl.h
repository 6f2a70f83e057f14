#pragma once
#include "engine/Engine.h"
#include "ui/PopUp.h"

namespace wire {
class RequestWeeklyPublication_S2C;
}

// The growth tab: what training has done for the user. Its sections ask and draw by themselves; the
// page has the way to the weekly report, while there is one.
class GrowthPnl : public Component {
  COMPONENT(GrowthPnl, Component)
 public:
  // Says what the figure of the abilities means.
  Ref<PopUp> brainHelpTips;
  Ref<SceneObject> weeklyBtn, weeklyMark;

  void OnWake() override;

 private:
  void AskForWeekly();
  void ShowWeekly(const wire::RequestWeeklyPublication_S2C& reply);
  void OpenWeekly();
};
