#pragma once
#include "reports/growth/ReportSection.h"

class GrowBar;
class RowList;

// The user's place among all who train: a bar for each range of brain values, as high as there are
// people in it, with a bubble above the user's own.
class ScaleMapItem : public ReportSection {
  COMPONENT(ScaleMapItem, ReportSection)
 public:
  Ref<RowList> scaleMapParent;
  Ref<SceneObject> tipsItem;
  Ref<Text> scoreTxt;
  // As many texts as there are labels on the axis.
  Ref<SceneObject> xDataPar;
  // The share of all players who have less; before the first game something else stands there.
  Ref<SceneObject> ahead, newcomer;
  Ref<Text> surpassTxt;

  void OnWake() override;
  void RequestBrainDistributede(const wire::RequestBrainDistribute_S2C& reply);
  void InitXValues(const google::protobuf::RepeatedField<int>& values);
  void ShowSurpassed(const wire::GetBrainValue_S2C& reply);

 protected:
  void Ask() override;

 private:
  void PlaceTip(const SceneObject& bar, float part);
};
