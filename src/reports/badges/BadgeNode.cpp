#include "reports/badges/BadgeNode.h"

#include <algorithm>

#include "account/UserInfoModel.h"
#include "foundation/AudioManager.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "game/settle/ShareCard.h"
#include "net/MessageProcessor.h"
#include "share/BadgeManager.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"

EXPOSE(BadgeNode, trainTog, challengeTog, matchActiveTog, haveGot, bradgeView, bradgeItemParent,
       silence, ChangeUserIdAndSendMessage, AchievementInfoList)
EXPOSE(ShowBadgeNode, icon, headline, titleName, condition, havaGotNum, getTimeTxt, closeTxt,
       ligthEffect, shareBtn, showBadgeSharePnl, PrintScreenAndShare)

// ---- The wall

void BadgeNode::ChangeUserIdAndSendMessage(const std::string& userId) {
  HOTFIX_STATIC(userId);
  auto* node = NodeManager::OpenFloatNode<BadgeNode>();
  if (!node) return;
  if (std::exchange(node->userId_, userId) != userId) node->known_.clear();
  BadgeManager::Instance().tempUserId = userId;
  node->trainTog->SetOn(true, false);
  node->ShowKind(wire::EMBLEM_TYPE_TRAIN);
}

void BadgeNode::Init() {
  HOTFIX();
  Node::Init();
  const auto bind = [this](const Ref<Toggle>& tab, wire::EmblemTypeEnum kind) {
    tab->onChanged.Add(this, [this, kind](bool isOn) {
      if (isOn) ShowKind(kind);
    });
  };
  bind(trainTog, wire::EMBLEM_TYPE_TRAIN);
  bind(challengeTog, wire::EMBLEM_TYPE_CHALLENGE);
  bind(matchActiveTog, wire::EMBLEM_TYPE_ACTIVE);
  matchActiveTog->SetActive(TypeInfo::ByName("MatchActiviteNode"));
}

void BadgeNode::ShowKind(wire::EmblemTypeEnum kind) {
  emblemTypeEnum = kind;
  bradgeView->SetPosition({0, 1});
  const auto known = known_.find(kind);
  if (known == known_.end()) {
    bradgeItemParent->Clear();
    haveGot->SetText("");
  } else {
    Fill(known->second);
  }
  silence->Start(this, &BadgeNode::Ask, known != known_.end());
}

Pending BadgeNode::Ask() {
  wire::AchievementInfoList_C2S request;
  request.set_emblem_type_enum(emblemTypeEnum);
  request.set_user_id(std::atoi(userId_.c_str()));
  return Request<wire::AchievementInfoList_S2C>(this, request, &BadgeNode::AchievementInfoList);
}

void BadgeNode::AchievementInfoList(const wire::AchievementInfoList_S2C& reply) {
  HOTFIX(reply);
  silence->End();
  known_[reply.emblem_type_enum()] = reply;
  Fill(reply);
}

void BadgeNode::Fill(const wire::AchievementInfoList_S2C& reply) {
  const bool isOwn = userId_ == UserInfoModel::Instance().userId;
  bradgeItemParent->Show(reply.achievement_infos(), &wire::AchievementInfo::emblem_id,
                         [isOwn](BradgeItem& item, const wire::AchievementInfo& badge) {
                           item.isOwn = isOwn;
                           item.InitData(badge);
                         });
  const auto owned =
      std::ranges::count_if(reply.achievement_infos(), &wire::AchievementInfo::is_obtain);
  haveGot->SetText(MultilingualManager::Format("651000032", static_cast<int>(owned),
                                               reply.achievement_infos_size()));
}

// ---- One badge

namespace {
std::string DayOf(const wire::AchievementInfo& badge) {
  DateTime day;
  return DateTime::Parse(badge.get_time(), day) ? Written::Date(day) : badge.get_time();
}
}  // namespace

void ShowBadgeNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(shareBtn)->onClick.Add(this, &ShowBadgeNode::PrintScreenAndShare);
}

void ShowBadgeNode::Open() {
  HOTFIX();
  Node::Open();
  const BadgeManager& badges = BadgeManager::Instance();
  badge_ = badges.shown;
  const int id = badge_.emblem_id();
  constexpr float kPale = 0.3f;
  icon->SetSprite(BadgeManager::GetBadgeIcon(id));
  icon->Host().SetOpacity(badge_.is_obtain() ? 1 : kPale);
  headline->SetActive(badges.isShownNew);
  titleName->SetText(BadgeManager::GetBadgeName(id));
  condition->SetText(BadgeManager::GetBadgeCondition(id));
  havaGotNum->SetText(BadgeManager::GetOwners(badge_));
  getTimeTxt->SetText(DayOf(badge_));
  ligthEffect->SetActive(badge_.is_obtain());
  shareBtn->SetActive(badge_.is_obtain());
  closeTxt->SetTextId(badges.isShownNew ? "badges.close" : "900200103");
  if (badges.isShownNew) AudioManager::Instance().PlaySound("GetBadge");
}

// The next new one, if there is any.
void ShowBadgeNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  Node::Close(isActiveClose);
  BadgeManager::Instance().ShowBradgeTip();
}

void ShowBadgeNode::PrintScreenAndShare() {
  HOTFIX();
  constexpr float kLarge = 460;
  const int id = badge_.emblem_id();
  showBadgeSharePnl->Share("ShareShowBadgeNode", "medal", BadgeManager::GetBadgeName(id), "",
                           BadgeManager::GetBadgeCondition(id) + "\n" + DayOf(badge_));
  showBadgeSharePnl->picture->SetSprite(BadgeManager::GetBadgeIcon(id));
  showBadgeSharePnl->picture->Host().SetSize({kLarge, kLarge});
}
