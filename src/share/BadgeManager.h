#pragma once
#include <deque>
#include <functional>
#include <string>

#include "engine/Engine.h"
#include "foundation/JsonData.h"
#include "net/protocol/common.pb.h"

namespace wire {
class UnlockAchievement_S2C;
}

// What badges are called, what they are for and how they look, and those that the user has just
// earned: they pop up one after another, when nothing else goes on.
//
//   icon->SetSprite(BadgeManager::GetBadgeIcon(info.emblem_id()));
//   BadgeManager::Instance().ShowBradgeTip();  // a moment that suits
class BadgeManager : public Component {
  COMPONENT(BadgeManager, Component)
 public:
  MANAGER(BadgeManager)

  // Earned, but not shown yet.
  std::deque<wire::AchievementInfo> badgeList;
  // The badge that the pop-up is to show, and whether it has just been earned; it takes them when
  // it opens.
  wire::AchievementInfo shown;
  bool isShownNew = false;
  // Whose badges the open wall shows; empty: the user's own.
  std::string tempUserId;

  // With the other managers, at the start of the app.
  void Init();
  static std::string GetBadgeName(int id);
  static std::string GetBadgeCondition(int id);
  static SpriteRef GetBadgeIcon(int id);
  // How many of all users have it; or that this user lacks it.
  static std::string GetOwners(const wire::AchievementInfo& badge);

  // The next new badge, unless the user is in the middle of something: then it waits for the next
  // call.
  void ShowBradgeTip();
  // Whether there is one, and the user isn't in the middle of something.
  bool MayShow() const;
  // Whether a game may begin at any moment, which a badge must not cover. Filled in by the games.
  static std::function<bool()> isPlayAwaited;
  // Opens the pop-up for a badge.
  void Show(const wire::AchievementInfo& badge, bool isNew);

 private:
  void GetNewBadge(const wire::UnlockAchievement_S2C& push);
  Routine CheckNewMessage();
  Routine LateShowBradgeTip();

  Routine checking_, opening_;
};

// A badge in a list: its picture, its name, and how it is earned; pale while the user lacks it. A
// tap shows it large, where the badges are the user's own.
class BradgeItem : public Component {
  COMPONENT(BradgeItem, Component)
 public:
  Ref<Image> Icon;
  Ref<Text> titleName;
  Optional<Text> condition, haveUserGot, describe;
  bool isOwn = true;

  void InitData(const wire::AchievementInfo& achievementInfo);
  // Only what it is.
  void InitSimpleData(int emblemId);
  void OnWake() override;

 private:
  wire::AchievementInfo info;
};
