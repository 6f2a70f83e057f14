/*
 * Queues the badges that the server pushes, opens a pop-up for them one at a time, and looks up a
 * badge's texts and picture in a config table. A push goes through GetNewBadge into badgeList and
 * starts a short wait. ShowBradgeTip then starts LateShowBradgeTip, which asks MayShow once more,
 * takes the front badge and hands it to Show. List items use the same lookups and call Show for a
 * tapped badge without touching the queue.
 */
#include "share/BadgeManager.h"

#include <algorithm>

#include "engine/controls/Button.h"
#include "foundation/BundleManager.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/MultilingualManager.h"
#include "net/MessageProcessor.h"
#include "net/protocol/reports.pb.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(BadgeManager, tempUserId, GetBadgeName, GetBadgeCondition, GetBadgeIcon, ShowBradgeTip)
EXPOSE(BradgeItem, Icon, titleName, condition, haveUserGot, describe, isOwn, InitSimpleData,
       InitData)

namespace {

constexpr const char* kPopUp = "ShowBadgeNode";
// On these the user is about to play.
constexpr const char* kBusyPanels[] = {"GameReadyNode", "TrainInfoNode", "MoreTrainInfoNode"};
constexpr float kAfterPush = 1, kBeforePopUp = 0.5f;
constexpr float kPale = 0.3f;

const JsonData& RowOf(int id) {
  return CommonConfigManager::GetCacheData("badgeinfoconfig").FindRow(0, std::to_string(id));
}

}  // namespace

std::function<bool()> BadgeManager::isPlayAwaited;

void BadgeManager::Init() {
  Listen<wire::UnlockAchievement_S2C>(this, &BadgeManager::GetNewBadge);
  // What one user has earned must not pop up for the next. A routine that is still waiting then
  // finds the list empty in MayShow and ends.
  RuntimeTool::forgetUser.Add(this, [this](bool) { badgeList.clear(); });
}

std::string BadgeManager::GetBadgeName(int id) {
  return MultilingualManager::GetTextDescribeFromId(RowOf(id)["BadgeName"].Text());
}

std::string BadgeManager::GetBadgeCondition(int id) {
  return MultilingualManager::GetTextDescribeFromId(RowOf(id)["Condition"].Text());
}

SpriteRef BadgeManager::GetBadgeIcon(int id) {
  // Kept between calls, so the sheet is fetched once; if nothing came back, the next call tries
  // again.
  static BundleRef sheet;
  if (!sheet) sheet = BundleManager::Instance().GetSpriteBundle("BadgeSprite", "CommonResources");
  const std::string& name = RowOf(id)["BadgeImageName"].Text();
  return name.empty() ? SpriteRef() : BundleManager::Instance().GetSprite(name, sheet);
}

std::string BadgeManager::GetOwners(const wire::AchievementInfo& badge) {
  if (!badge.is_obtain()) return MultilingualManager::GetTextDescribeFromId("451100024");
  constexpr float kLeast = 0.01f;
  const float percent = 100 * badge.people_process();
  // The share arrives as a fraction: 0.00005 makes 0.005 percent, which is raised to 0.01 so that
  // a rare badge doesn't read as one that nobody has.
  return MultilingualManager::Format(
      "651000039", percent < kLeast ? kLeast : RuntimeTool::ConvertPointNum(percent, 2));
}

// Several at once lead to one look.
void BadgeManager::GetNewBadge(const wire::UnlockAchievement_S2C& push) {
  badgeList.push_back(push.achievement_info());
  // Each push starts the wait afresh: with pushes at 0 and 0.6 seconds the look comes at 1.6.
  checking_.Stop();
  checking_ = Start(CheckNewMessage());
}

Routine BadgeManager::CheckNewMessage() {
  co_await Seconds(kAfterPush);
  // The result of a play shows them itself, when it has been seen.
  if (!NodeManager::GetNode("GameSettleNode")) ShowBradgeTip();
}

bool BadgeManager::MayShow() const {
  // An open pop-up blocks the next one, and without a registered pop-up type the badges stay in
  // the queue.
  if (badgeList.empty() || NodeManager::GetNode(kPopUp) || !TypeInfo::ByName(kPopUp)) return false;
  // Either hook may be unset, which counts as not busy; calling an empty std::function would
  // throw.
  for (const auto* isBusy : {&MessageProcessor::isUserBusy, &isPlayAwaited})
    if (*isBusy && (*isBusy)()) return false;
  const Node* top = NodeManager::GetLastNode(true);
  return !top || std::ranges::none_of(kBusyPanels, [top](const char* name) {
    const TypeInfo* panel = TypeInfo::ByName(name);
    return panel && top->Type().Is(*panel);
  });
}

void BadgeManager::ShowBradgeTip() {
  HOTFIX();
  // Calls during the wait start nothing, so they can't take a second badge from the queue.
  if (MayShow() && !opening_.IsRunning()) opening_ = Start(LateShowBradgeTip());
}

// A game that has begun meanwhile goes first; the badge waits on.
Routine BadgeManager::LateShowBradgeTip() {
  co_await RuntimeTool::UntilSignedIn();
  co_await RealSeconds(kBeforePopUp);
  // The list may have been emptied during the waits, and front() needs an element; MayShow checks
  // that too.
  if (!MayShow()) co_return;
  // A copy, because pop_front destroys the element.
  const wire::AchievementInfo next = badgeList.front();
  badgeList.pop_front();
  Show(next, true);
}

void BadgeManager::Show(const wire::AchievementInfo& badge, bool isNew) {
  shown = badge;
  isShownNew = isNew;
  if (TypeInfo::ByName(kPopUp)) NodeManager::OpenFloatNode(kPopUp);
}

// ---- A badge in a list

void BradgeItem::OnWake() {
  PointerListener::Get(this)->onClick.Add(this, [this] {
    // InitSimpleData alone leaves `info` unset, so a tap on such an item does nothing.
    if (isOwn && info.has_emblem_id()) BadgeManager::Instance().Show(info, false);
  });
}

void BradgeItem::InitSimpleData(int emblemId) {
  HOTFIX(emblemId);
  titleName->SetText(BadgeManager::GetBadgeName(emblemId));
  if (condition) condition->SetText(BadgeManager::GetBadgeCondition(emblemId));
  Icon->SetSprite(BadgeManager::GetBadgeIcon(emblemId));
}

void BradgeItem::InitData(const wire::AchievementInfo& achievementInfo) {
  HOTFIX(achievementInfo);
  info = achievementInfo;
  InitSimpleData(info.emblem_id());
  const bool isObtained = info.is_obtain();
  Icon->Host().SetOpacity(isObtained ? 1 : kPale);
  // Set isOwn before calling InitData: the button's state is decided here, while the tap reads
  // isOwn when it comes.
  if (auto* button = Get<Button>()) button->SetEnabled(isOwn);
  if (haveUserGot) haveUserGot->SetText(BadgeManager::GetOwners(info));
  if (describe) describe->SetTextId(isObtained ? "651000028" : "651000038");
}
