#pragma once
#include <string>
#include <vector>

#include "engine/controls/ScrollView.h"
#include "net/protocol/evaluation.pb.h"
#include "ui/Node.h"

class RowList;
class WaitingButton;

// What the user has reached in all.
class DeepEvalUser : public Component {
  COMPONENT(DeepEvalUser, Component)
 public:
  Ref<Image> icon;
  Ref<Text> star, score, playTime, raccuracy, age;
  void Init(const wire::DepthEvaluationReport& report);
};

// An ability: up to six lit segments.
class DeepReportProgressItem : public Component {
  COMPONENT(DeepReportProgressItem, Component)
 public:
  Ref<Text> TitleTxt;
  Ref<SceneObject> GressImages;
  void SetData(const wire::BrainReport& ability);
};

// A game that trains what is weakest.
class DeepReportEfficiencyItem : public Component {
  COMPONENT(DeepReportEfficiencyItem, Component)
 public:
  Ref<Text> NameText;
  Ref<Image> GameIcon, ground;
  void SetData(int gameId);
};

// How many people have which total. The bar with the user's own stands out.
class DeepEvalScaleMap : public Component {
  COMPONENT(DeepEvalScaleMap, Component)
 public:
  Ref<RowList> bars;
  void SetCurHighHeight(float score);
  static int BarOf(float score);
};

// The report of the deep evaluation, as the server keeps it.
class DeepEvalReportNode : public Node {
  COMPONENT(DeepEvalReportNode, Node)
 public:
  Ref<Text> title, upText, jionNumText, Title1Txt, Title2Txt, ReEvalBtnText, SyncBtnText;
  Ref<DeepEvalUser> user;
  Ref<RowList> jionIcon, AllProgresses, AllSuggestGame;
  Ref<DeepEvalScaleMap> scaleMap;
  Ref<SceneObject> trend1, trend2, trend3, games, RestartEvaluationBtn, shareBtn, shareCard;
  Ref<ScrollView> view;
  Ref<WaitingButton> SyncBtn;

  static void OpenNode();

  void Init() override;
  void Close(bool isActiveClose = true) override;
  void RestartEvaluationClick();
  void SyncButtonClick();
  void ShareClick();

 private:
  void SetView(const wire::RequestDepthEvaluationReport_S2C& status);
  Routine Share();
  void ShowSync(bool isSync);
  void Synchronised(const wire::SyncDepthEvaluation_S2C& reply);
};
