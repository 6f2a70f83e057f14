#pragma once
#include "reports/growth/ReportSection.h"

class BrainData;

// The brain value with its figure and the six abilities. It asks and draws by itself, for the
// signed-in user or for `userId`:
//
//   <Use name="brainItem" template="Prefab/Reports/BrainCard"/>
class BrainItem : public ReportSection {
  COMPONENT(BrainItem, ReportSection)
 public:
  Ref<Text> brainValueText;
  Ref<BrainData> brainData;
  Ref<SceneObject> brainHelpBtn, refreshBtn, ContrastBtn;

  void ReflushBrainValue(const wire::BrainValue& brainValue);
  // The total counts up once more.
  void RefreshCa();
  void OpenBrainHelpBntClick();

  void OnWake() override;

 protected:
  void Ask() override;

 private:
  void Take(const wire::GetBrainValue_S2C& reply);
  float total_ = 0;
};
