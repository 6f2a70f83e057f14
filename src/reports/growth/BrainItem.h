#pragma once
#include "reports/growth/ReportSection.h"

class BrainCreater;
class RowList;

// The brain value with its figure and the six abilities. It asks and draws by itself, for the
// signed-in user or for `userId`:
//
//   <Use name="brainItem" template="Prefab/Reports/BrainCard"/>
class BrainItem : public ReportSection {
  COMPONENT(BrainItem, ReportSection)
 public:
  Ref<Text> brainValueText;
  Ref<RowList> abilities;
  // The figure and what surrounds it.
  Ref<BrainCreater> brain, brainBG;
  // In its place before the first game.
  Ref<SceneObject> newcomer;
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
