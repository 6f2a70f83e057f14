#pragma once
#include "foundation/JsonData.h"
#include "home/GameCard.h"
#include "net/protocol/training.pb.h"
#include "ui/Node.h"
#include "ui/PopUp.h"
#include "ui/WaitingPage.h"

class PanelScrollRectCenter;
class RowList;

// The pages that explain a kind of training before its first game.
class PanelView : public PopUp {
  COMPONENT(PanelView, PopUp)
 public:
  Ref<SceneObject> btnConfirmPanlView;
  Ref<PanelScrollRectCenter> panelView;
  // A dot for each page, named like it.
  Ref<SceneObject> tips;

  // By itself, until the user has closed it once on this device.
  void OpenPanelViewAuto(wire::TrainSchemeEnum trainScheme);
  void OpenPanelView(wire::TrainSchemeEnum trainScheme);
  void OnWake() override;
  void Close() override;

 private:
  static const char* KeyOf(wire::TrainSchemeEnum trainScheme);
  wire::TrainSchemeEnum trainEnum_ = wire::TRAIN_SCHEME_ENUM_UNKNOWN;
};

// A training programme: what it is for, and its games.
//
//   MoreTrainInfoNode::OpenTrainInfoNode(wire::PROBLEM_SOLVE);
class MoreTrainInfoNode : public Node {
  COMPONENT(MoreTrainInfoNode, Node)
 public:
  Ref<SceneObject> BtnPlay, BtnPlayAgain, BtnParticulars, bottomObj;
  Ref<RowList> MapParent;
  // In the place of the games, until they are known.
  Ref<WaitingPage> silence;
  Ref<Image> background, littleImg, normalImg;
  Ref<Text> titleName, introduce, detailIntroduce, baseBrainGroup, theory;
  Ref<PopUp> ParticularsCa;
  Ref<PanelView> panelView;
  Color normalColor, normalBottomColor, fastReadColor, fastReadBottomColor;

  static void OpenTrainInfoNode(int schemeEnum);
  // What a programme of the table shows; none for a number that has no row.
  static const JsonData& RowOf(int scheme);

  void Init() override;
  void RequestData() override { SendRequestC2S(); }
  void SendRequestC2S();

 private:
  void Show(wire::TrainSchemeEnum scheme);
  Pending Ask();
  void RefreshTrainInfo(const wire::RequestMemberTrainInfo_S2C& reply);
  void ShowGame(GameCard& card, const wire::TrainItem& game);
  void OnClickPlay(bool isAgain);
  bool IsPaged() const;

  wire::TrainSchemeEnum trainSchemeEnum = wire::TRAIN_SCHEME_ENUM_UNKNOWN;
  std::vector<wire::TrainItem> games_;
};
