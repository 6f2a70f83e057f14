#pragma once
#include "reports/growth/BrainCreater.h"

class RowList;

// The figure of a brain beside its six abilities, and over it the figure of those it is compared
// with, whose values stand beside the own ones. For whoever has the values; `BrainItem` asks for
// them itself.
//
//   <Use name="brainData" template="Prefab/Reports/BrainData"/>
//
//   brainData->ReflushBrainValue(page.brain_value());
//   brainData->RefreshBegainBrainValue(page.brain_compare_all());
class BrainData : public Component {
  COMPONENT(BrainData, Component)
 public:
  Ref<RowList> abilities;
  // The figure, what surrounds it, and the others'.
  Ref<BrainCreater> brain, brainBG, begainBrain;
  // In its place before the first game.
  Ref<SceneObject> newcomer;

  void ReflushBrainValue(const wire::BrainValue& brainValue);
  void RefreshBegainBrainValue(const BrainCreater::Comparison& brainCompares);
  // There is nobody to compare with.
  void HideBegainBrain();

  void OnWake() override;

 private:
  void HideComparedValues();
};
