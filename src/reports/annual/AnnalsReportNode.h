#pragma once
#include <set>
#include <string>

#include "net/protocol/reports.pb.h"
#include "ui/Node.h"

class AnnalsBadges;
class BrainData;
class PanelScrollRectCenter;
class RowList;
class UserInfoModel;

// The user's year on six pages, one below the other: the start, the brain, the games, the badges,
// the match, and all of it at a glance. What grows or counts does so when its page is first seen.
class AnnalsReportNode : public Node {
  COMPONENT(AnnalsReportNode, Node)
 public:
  Ref<PanelScrollRectCenter> panelView;
  Ref<SceneObject> content, fivePageObj;
  // The buttons on the last page, and the sign that there is a next one.
  Ref<SceneObject> bottomObj, arrayObj;
  Ref<SceneObject> shareBtn, oneMoreTimeBtn;
  // On the picture alone: who it was.
  Ref<SceneObject> sharePanl;

  Ref<Text> begainDay, addTrain, averageTime, trainLvDes, trainLvTipDes;
  Ref<SceneObject> waiting;
  Ref<Text> nickName, nickNameTxt, theoryTxtPage2;
  Ref<BrainData> brainData;
  Ref<Text> bestTrain, moreThanPeople, likeNum, theoryTxtPage3;
  Ref<RowList> doubleBarParent;
  // Say which figure and which bar is which, when there was a year before.
  Ref<SceneObject> yearAgo, legend;
  Ref<Text> tottleBadgeNum, theoryTxtPage4;
  Ref<AnnalsBadges> trainPre, challengPre, matchPre;
  Ref<Text> bestTime, score, activeMoreThanPeople;
  Ref<RowList> annalsActivePre;
  Ref<Text> dayNum, bestTrainTxt, moreTranPeoTxt, brainValueUp, badgeNumTxt;

  void Init() override;
  void RequestAnnualReportDataS2C(const wire::RequestAnnualReportData_S2C& reply);
  void ShareBtnClick();
  void OneMoreTimeBtnClick();

 private:
  void RequestAnnualReportDataC2S();
  void Refresh(UserInfoModel& user);
  void InitFirstPage(const wire::FirstPageData& page);
  void InitLvDes(int level);
  void InitSecondPage(const wire::SecondPageData& page);
  void InitThirdPage(const wire::ThirdPageData& page);
  void InitFourPage(const wire::ForthPageData& page);
  void InitFivePage(const wire::FivethPageData& page);
  void InitSixPage(const wire::SixthrPageData& page);
  void PageSeen(SceneObject& page);
  void ShowControls(bool isShown);

  wire::RequestAnnualReportData_S2C report_;
  // By the names of the pages.
  std::set<std::string> seen_;
};
