#pragma once
#include <string>

#include "engine/Engine.h"
#include "net/protocol/reports.pb.h"
#include "reports/weekly/ContrastContent.h"
#include "share/Ability.h"

class RowList;
class UserInfoModel;

// The week's grade of an ability; a dash without one.
class WeeklyGrade : public Component {
  COMPONENT(WeeklyGrade, Component)
 public:
  Ref<Image> tile, icon;
  Ref<Text> gradeTxt, nameTxt;
  void Show(const Ability& ability, int grade);
};

// What the weekly report says, block by block: once on its page, and once on the picture that is
// shared, which leaves out what concerns the user alone.
class WeeklyReportView : public Component {
  COMPONENT(WeeklyReportView, Component)
 public:
  bool isCard = false;
  Ref<Image> headImg;
  Ref<Text> nickName, titleTime, gradeText, sentence;
  // The place in the week's activity, or what stands there outside of the first ten.
  Ref<Text> describe, score, unScore;
  Ref<ContrastContent> trainDay, brainGrouth;
  Ref<RowList> brainGradeContent, badgeItemParent, headImgParent;
  Ref<Text> bottomDescribe, friendDescribe;
  Ref<SceneObject> toAddFrientBtn;
  Ref<SceneObject> rank, medal, badges, friends;

  void Show(const wire::RequestWeeklyPublication_S2C& report);
  // Leaves out what has no room, the least important first.
  void KeepAbove(float bottom);
  // Without a game there is none, and nothing to share.
  bool HasGrade() const;
  static std::string SuggestEnum(const wire::WeeklyTrainRecommendSuggest& suggestion);

  void OnWake() override;

 private:
  void Refresh(UserInfoModel& user);
  void SetTitleTimeText(const std::string& timeRange);
  void SetBaseText(wire::WeeklyGradeEnum grade);
  void SetWeekMatchInfo(int rankIndex);
  void SetBrainGrade();
  void ShowBadgeData();
  void InitSuggest();
  void SetFriendContentInfo();

  wire::RequestWeeklyPublication_S2C report_;
};
