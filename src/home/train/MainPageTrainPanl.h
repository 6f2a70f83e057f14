#pragma once
#include "home/TabPanl.h"
#include "home/train/MainPageTrainItem.h"
#include "home/train/PlanList.h"

class HeadFrame;
class RowList;
class UserInfoModel;

// The first tab: how far today's plan has got, its games, what the training has brought so far, and
// the programmes, those that fit the hour and the user's age first. It shows what the device knows
// and keeps that until the server says something new.
class MainPageTrainPanl : public TabPanl {
  COMPONENT(MainPageTrainPanl, TabPanl)
 public:
  Ref<SceneObject> headImage, btnMessage, messageMark, btnDeepEvaluation;
  Ref<HeadFrame> HeadFrame;
  Ref<Text> greetingTxt, nickTxt;
  Ref<MainPageTrainItem> todayTrain;
  // Points newcomers to the plan.
  Ref<SceneObject> firstTrainGuideDesObj;
  Ref<PlanList> plan;
  // Days trained, days in a row, the brain value.
  Ref<Text> addUpTrainNumTxt, surpassPercentTxt, vatalityTxt;
  Ref<RowList> programmes;

  void OnWake() override;
  void SendRequest() override;
  void RefulshTips() override;
  void ShowGuide(bool isShow) override;

 private:
  void BindButtons();
  void ShowKnown();
  void RefreshHead(UserInfoModel& user);
  void RequestFigures();
  void RefreshTrainInfo(const wire::TrainInfo_S2C& reply);
  // New figures roll on from those that stand there.
  void ShowFigures(const wire::TrainInfo_S2C& info, bool isNew);
  void RefreshTodayTrainInfo(const wire::TodayTrainInfo_S2C& reply);
  void RequestTrainTotalDays(const wire::RequestTrainTotalDays_S2C& reply);
  // To the evaluation, then to a rating: each once the user is back on this page.
  Routine Invite(int days, int flag);
  void OpenPlan();
  bool areFiguresOld_ = false;
  int gamesLeft_ = -1;  // of the plan that is shown
};
