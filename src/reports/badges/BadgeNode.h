#pragma once
#include <map>

#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "net/protocol/reports.pb.h"
#include "ui/Node.h"
#include "ui/WaitingPage.h"

class RowList;
class ShareCard;

// All badges of a user, one kind at a time. Other rooms open it by name.
class BadgeNode : public Node {
  COMPONENT(BadgeNode, Node)
 public:
  Ref<Toggle> trainTog, challengeTog, matchActiveTog;
  Ref<Text> haveGot;
  Ref<ScrollView> bradgeView;
  Ref<RowList> bradgeItemParent;
  Ref<WaitingPage> silence;

  static void ChangeUserIdAndSendMessage(const std::string& userId);
  void Init() override;

 private:
  void ShowKind(wire::EmblemTypeEnum kind);
  Pending Ask();
  void AchievementInfoList(const wire::AchievementInfoList_S2C& reply);
  void Fill(const wire::AchievementInfoList_S2C& reply);

  std::string userId_;
  // By kind, to be seen at once when the user comes back to it.
  std::map<int, wire::AchievementInfoList_S2C> known_;
  wire::EmblemTypeEnum emblemTypeEnum = wire::EMBLEM_TYPE_UNKNOWN;
};

// One badge, large: a new one with its sound, or one that was tapped.
class ShowBadgeNode : public Node {
  COMPONENT(ShowBadgeNode, Node)
 public:
  Ref<Image> icon;
  Ref<Text> headline, titleName, condition, havaGotNum, getTimeTxt, closeTxt;
  Ref<SceneObject> ligthEffect, shareBtn;
  Ref<ShareCard> showBadgeSharePnl;

  void Init() override;
  void Open() override;
  void Close(bool isActiveClose = true) override;
  void PrintScreenAndShare();

 private:
  wire::AchievementInfo badge_;
};
