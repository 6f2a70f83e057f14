/*
 * Sets another brain's figures beside the user's own: those of an age group, a profession or a
 * friend. A tab that goes on leads to ShowTab, which rebuilds the list of choices, marks one row
 * and asks the server about it; a tap on another row asks again. Only the latest question counts:
 * asked_ holds it, and waiting_ watches it to clear away the old figure when the answer is slow.
 * The user's own value comes by a request of its own, so the two may arrive in either order.
 */
#include "reports/badges/BrainsContrastNode.h"

#include <algorithm>

#include "account/UserInfoModel.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "foundation/MultilingualManager.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "reports/growth/BrainData.h"
#include "share/FriendManager.h"
#include "share/HeadFrame.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"

EXPOSE(ChooseItem, NameText, NameTextOn, head)
EXPOSE(BrainsContrastNode, brainData, othersTxt, othersLegend, waiting, AgeToggle, ProfessionToggle,
       friendToggle, choices, noFriendTip, addFriendBtn, OpenNode, ReflushBrainValue, ShowTab,
       SendMessageRequestBrainCompare)

namespace {
constexpr const char* kFriends = "FriendNode";
constexpr int kNameLength = 13;
}  // namespace

void ChooseItem::Init(const Choice& choice) {
  constexpr float kBesideHead = 132, kMargin = 16;
  // Null for ages and professions, and also for a friend that the manager does not find; the row
  // then shows its name alone, without a head.
  const wire::FriendlyInfo* person =
      choice.type == wire::FRIEND_COMPARE
          ? FriendManager::Instance().GetFriendInfoByUserId(std::to_string(choice.id))
          : nullptr;
  for (const Ref<Text>& text : {NameText, NameTextOn}) {
    text->SetText(choice.name);
    if (!person) continue;
    text->SetAlign(Text::Align::Left);
    text->Host().Pin(kBesideHead, kMargin, NAN, NAN);
  }
  head->SetActive(person);
  if (person)
    head->SetHeadFrame(person->brain_active_rank_index(), person->sex(), person->head_img_url());
}

void BrainsContrastNode::OpenNode(const std::string& userId) {
  HOTFIX_STATIC(userId);
  auto* node = NodeManager::OpenFloatNode<BrainsContrastNode>();
  if (!node) return;
  // The id must be there before a tab goes on, as that leads to ShowTab, which looks for it among
  // the rows. An id that is no friend's, the empty one included, ends at the ages.
  node->friendId_ = userId;
  const bool isFriend = FriendManager::Instance().GetFriendInfoByUserId(userId) != nullptr;
  (isFriend ? node->friendToggle : node->AgeToggle)->SetOn(true);
}

void BrainsContrastNode::Init() {
  HOTFIX();
  Node::Init();
  const auto bind = [this](const Ref<Toggle>& tab, wire::BrainCompareType type) {
    tab->onChanged.Add(this, [this, type](bool isOn) {
      // A toggle reports going off as well; without this check the tab being left would load its
      // list too.
      if (isOn) ShowTab(type);
    });
  };
  bind(AgeToggle, wire::AGE);
  bind(ProfessionToggle, wire::PROFESSIONAL);
  bind(friendToggle, wire::FRIEND_COMPARE);
  // The friends' page is known here by name only, so the button is hidden where no such type is
  // registered.
  addFriendBtn->SetActive(TypeInfo::ByName(kFriends));
  PointerListener::Get(addFriendBtn)->onClick.Add(this, [] { NodeManager::OpenNode(kFriends); });
  FriendManager::Instance().changed.Add(this, [this] {
    if (tab_ == wire::FRIEND_COMPARE) ShowTab(tab_);
  });
  // The value already at hand is drawn at once; the reply then replaces it.
  brainData->ReflushBrainValue(UserInfoModel::Instance().brainValue);
  Request<wire::GetBrainValue_S2C>(this, wire::GetBrainValue_C2S(),
                                   &BrainsContrastNode::ReflushBrainValue, UntilAnswered());
}

// Opened for nobody.
void BrainsContrastNode::RequestData() {
  // Once a tab has been shown, by OpenNode for instance, it is left as it is.
  if (tab_ == wire::BrainCompareType_UNKNOWN) AgeToggle->SetOn(true);
}

void BrainsContrastNode::ReflushBrainValue(const wire::GetBrainValue_S2C& reply) {
  HOTFIX(reply);
  if (reply.user_id() == UserInfoModel::Instance().userId)
    brainData->ReflushBrainValue(reply.brain_value());
}

// Ages and professions get their place in the table as id, counted from 1: the third row has id 3.
// These ids go to the server, so the order of the tables matters. Friends keep their own number.
std::vector<ChooseItem::Choice> BrainsContrastNode::ChoicesOf(wire::BrainCompareType type) {
  std::vector<ChooseItem::Choice> all;
  const auto add = [&](const JsonData& table, const char* name) {
    for (const JsonData& row : table)
      all.push_back({type, static_cast<int>(all.size()) + 1,
                     MultilingualManager::GetTextDescribeFromId(row[name].Text())});
  };
  if (type == wire::AGE) {
    add(GetJsonData("agecontrastconfig"), "Index");
  } else if (type == wire::PROFESSIONAL) {
    add(CommonConfigManager::GetCacheData(ConfigConstantUtils::ProfessionNameConfig),
        "professionName");
  } else {
    for (const wire::FriendlyInfo& each : FriendManager::Instance().Friends())
      all.push_back({type, std::atoi(each.user_id().c_str()),
                     RuntimeTool::ReduceNickNameToLength(each.nick(), kNameLength)});
  }
  return all;
}

void BrainsContrastNode::ShowTab(wire::BrainCompareType type) {
  HOTFIX(type);
  tab_ = type;
  const auto all = ChoicesOf(type);
  // The key joins type and id, or age 3 and profession 3 would pass for the same row: with the
  // factor their keys lie at least 1,000,000,000 apart.
  choices->Show(
      all, [](const ChooseItem::Choice& each) { return each.type * 1'000'000'000LL + each.id; },
      [this](ChooseItem& item, const ChooseItem::Choice& choice) {
        item.Init(choice);
        // The choice is captured by value, since the list it comes from is gone by the time of a
        // tap.
        PointerListener::SetClick(&item, this,
                                  [this, choice] { SendMessageRequestBrainCompare(choice); });
      });
  noFriendTip->SetActive(all.empty());
  if (all.empty()) {
    asked_.Drop();  // nor does an answer on its way count
    return HideOthers();
  }
  // The friend that is looked at, else the first one.
  auto first = std::ranges::find(all, friendId_, [](const ChooseItem::Choice& each) {
    // The dash keeps other kinds from matching: without it, friend 5 would mark the age group with
    // id 5.
    return each.type == wire::FRIEND_COMPARE ? std::to_string(each.id) : std::string("-");
  });
  // The list is not empty here, so there is a first entry to fall back on.
  if (first == all.end()) first = all.begin();
  const auto rows = choices->Rows();
  // The place in the list serves as index of the row, so both must have the same order. Marking a
  // row sends nothing by itself here, as the question hangs on its click; hence the call below.
  rows[static_cast<size_t>(first - all.begin())]->Get<Toggle>()->SetOn(true);
  SendMessageRequestBrainCompare(*first);
}

void BrainsContrastNode::SendMessageRequestBrainCompare(const ChooseItem::Choice& choice) {
  HOTFIX(choice);
  wire::BrainCompare_C2S request;
  request.set_brain_compare_type(choice.type);
  if (choice.type == wire::AGE) request.set_age_id(choice.id);
  if (choice.type == wire::PROFESSIONAL) request.set_professional(choice.id);
  const bool isFriend = choice.type == wire::FRIEND_COMPARE;
  // Remembered so that the same friend is chosen again when a change of the friend list rebuilds
  // the tab.
  if (isFriend) request.set_friend_id(friendId_ = std::to_string(choice.id));
  const std::string whose =
      isFriend ? choice.name : MultilingualManager::GetTextDescribeFromId("contrast.others");
  // The name is captured now but shown with the answer, so that legend and figure change together.
  const auto taken = [this, whose](const wire::BrainCompare_S2C& reply) {
    othersTxt->SetText(whose);
    othersLegend->SetActive(true);
    waiting->SetActive(false);
    brainData->RefreshBegainBrainValue(reply.brain_compare_all());
  };
  // The former question goes first, or its late answer could be drawn under the new choice.
  asked_.Drop();
  asked_ =
      Request<wire::BrainCompare_S2C>(this, request, taken, UntilAnswered(&ServerErrors::Tell));
  waiting_.Stop();
  // Started after asked_ is set, because the routine watches that very question; the former
  // watcher is stopped above so that only one switches the waiting sign.
  waiting_ = Start(WaitForOthers());
}

void BrainsContrastNode::HideOthers() {
  othersLegend->SetActive(false);
  brainData->HideBegainBrain();
}

// Figures of those looked at before don't stand long under another name.
Routine BrainsContrastNode::WaitForOthers() {
  // An answer after 0.3 seconds just replaces the old figure, without a flicker. One after 2
  // seconds finds it hidden since 0.6, with the waiting sign in its place.
  constexpr double kPatience = 0.6;
  const auto isOver = [this] { return asked_.IsOver(); };
  co_await RealSeconds(kPatience);
  if (!isOver()) {
    HideOthers();
    waiting->SetActive(true);
  }
  co_await Until(isOver);
  waiting->SetActive(false);
}
