/*
 * Asks for a user's brain value and shows the total, the figure and the abilities. Replies come in
 * through the listener set in OnWake; Take drops those about somebody else and passes the rest on
 * to be drawn. For the signed-in user the last reply is kept, to fill the card while a new one is
 * on its way.
 */
#include "reports/growth/BrainItem.h"

#include "account/UserInfoModel.h"
#include "reports/growth/BrainData.h"
#include "reports/growth/GrowthPnl.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TextUtils.h"

EXPOSE(BrainItem, brainValueText, brainData, brainHelpBtn, refreshBtn, ContrastBtn, RefreshCa,
       OpenBrainHelpBntClick, ReflushBrainValue)

namespace {
constexpr const char* kComparison = "BrainsContrastNode";
}  // namespace

void BrainItem::OnWake() {
  HOTFIX();
  Listen<wire::GetBrainValue_S2C>(this, &BrainItem::Take);
  PointerListener::Get(brainHelpBtn)->onClick.Add(this, &BrainItem::OpenBrainHelpBntClick);
  PointerListener::Get(refreshBtn)->onClick.Add(this, &BrainItem::RefreshCa);
  PointerListener::Get(ContrastBtn)->onClick.Add(this, [] {
    NodeManager::Open(kComparison, std::string());
  });
}

// All who listen hear every reply, and each takes what is about its own user.
void BrainItem::Ask() {
  brainHelpBtn->SetActive(Host().GetAbove<GrowthPnl>());
  ContrastBtn->SetActive(IsOwn() && TypeInfo::ByName(kComparison));
  wire::GetBrainValue_S2C known;
  // Read only while there is no total yet. Take compares the user id here too, so a reply kept for
  // another account is not drawn.
  if (total_ == 0 && IsOwn() && LastReply::Read(known)) Take(known);
  wire::GetBrainValue_C2S request;
  if (!IsOwn()) request.set_user_id(userId);
  // The handler is empty because the listener already takes the reply; drawing here as well would
  // do it twice.
  Request<wire::GetBrainValue_S2C>(this, request, [] {}, Patient(&BrainItem::AskAgain));
}

void BrainItem::Take(const wire::GetBrainValue_S2C& reply) {
  const std::string& own = UserInfoModel::Instance().userId;
  if (reply.user_id() != (IsOwn() ? own : userId)) return;
  if (IsOwn()) LastReply::Keep(reply);
  ReflushBrainValue(reply.brain_value());
}

void BrainItem::ReflushBrainValue(const wire::BrainValue& brainValue) {
  HOTFIX(brainValue);
  total_ = RuntimeTool::ConvertPointNum(brainValue.brain_value(), 1);
  TextUtils::NumRollAnimation(brainValueText, total_, "{0:F1}");
  brainData->ReflushBrainValue(brainValue);
}

void BrainItem::RefreshCa() {
  HOTFIX();
  // The text already shows total_, so it is emptied before rolling to the same number.
  brainValueText->SetText("");
  TextUtils::NumRollAnimation(brainValueText, total_, "{0:F1}");
}

void BrainItem::OpenBrainHelpBntClick() {
  HOTFIX();
  if (GrowthPnl* page = Host().GetAbove<GrowthPnl>()) page->brainHelpTips->Open();
}
