#pragma once
#include "home/train/PlanList.h"
#include "ui/Node.h"
#include "ui/WaitingPage.h"

class UserInfoModel;

// Today's plan in detail: what it is, its games, and the button that plays the one that is due.
// Once all are done it leads to the result of the day.
class TrainInfoNode : public Node {
  COMPONENT(TrainInfoNode, Node)
 public:
  Ref<PlanList> plan;
  Ref<SceneObject> btnSetTrain, btnPlay, btnViewReport;
  Ref<Text> titleTxt, describeTxt, estimateTimeTxt, gameCountTxt;
  Optional<Text> peopleNumTxt;
  // The estimated time, while some is left.
  Ref<SceneObject> time;
  // Until the plan is known.
  Ref<WaitingPage> silence;
  // The plan can be changed, and the user has never done so.
  Ref<SceneObject> trainPlayGuideObj;

  void Init() override;
  void Open() override;
  void RequestData() override;
  void Close(bool isActiveClose = true) override;
  bool KeepsRestReminder() const override { return true; }

  void RefreshTrainPlayGuideObjStatus();
  void SetDescribeText(UserInfoModel& userInfo);

 private:
  bool IsKnown() const { return btnPlay->ActiveSelf() || btnViewReport->ActiveSelf(); }
  void RefreshTrainInfo(const wire::RequestTrainInfo_S2C& reply);
  void SetTrainBtnClick();

  Pending Ask();
};
