/*
 * Lets the user pick a date on three wheels and hands it to a callback. Show puts the wheels on a
 * date, ItemChanged fits the days to the chosen year and month, and Confirm reads the middle items
 * and closes the window.
 */
#include "account/BirthSelectNode.h"

#include <algorithm>
#include <cstdlib>

#include "account/Birthday.h"
#include "account/UserInfoModel.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(BirthSelectNode, confirmBtn, yearContral, mouthContral, dayContral, yearCenter, mouthCenter,
       dayCenter, chosen, OpenNode, ItemChanged, Confirm)

namespace {
// Where the wheels start when neither the caller nor the user record has a birthday.
const DateTime kUnknown(1990, 1, 1);

// The number in the middle of a wheel; 0 when there is none yet.
int NumberOf(const ScrollRectChildCenter& wheel) {
  // An item is named by its number, so "02" gives 2.
  return wheel.currentCenter ? std::atoi(wheel.currentCenter->Name().c_str()) : 0;
}
}  // namespace

BirthSelectNode* BirthSelectNode::OpenNode(Callback<const DateTime&> chosen, int64_t birthday) {
  HOTFIX_STATIC_RESULT(chosen, birthday);
  auto* node = NodeManager::OpenFloatNode<BirthSelectNode>();
  if (!node) return nullptr;
  node->chosen = std::move(chosen);
  // A zero keeps the user's own date that Open shows.
  if (birthday) node->Show(birthday);
  return node;
}

void BirthSelectNode::Init() {
  HOTFIX();
  Node::Init();
  for (DataContral* column : {yearContral.Get(), mouthContral.Get(), dayContral.Get()})
    column->InitItemWithType();
  PointerListener::Get(confirmBtn)->onClick.Add(this, &BirthSelectNode::Confirm);
  // The day wheel isn't listened to, as no other wheel depends on it.
  yearCenter->onItemChanged.Add(this, &BirthSelectNode::ItemChanged);
  mouthCenter->onItemChanged.Add(this, &BirthSelectNode::ItemChanged);
}

void BirthSelectNode::Open() {
  HOTFIX();
  Node::Open();
  Show(UserInfoModel::Instance().birthday);
}

void BirthSelectNode::Show(int64_t birthday) {
  const DateTime date = birthday ? Birthday::ToDate(birthday) : kUnknown;
  yearCenter->SetCenter(date.ToString("yyyy"));
  mouthCenter->SetCenter(date.ToString("MM"));
  dayCenter->SetCenter(date.ToString("dd"));
}

// The day stays as it is, unless the month is too short for it.
void BirthSelectNode::ItemChanged(SceneObject& item, float distance) {
  HOTFIX(item, distance);
  const int year = NumberOf(*yearCenter), month = NumberOf(*mouthCenter);
  // Waits until the wheel rests on an item, and until year and month are both known, since the
  // length of February needs both.
  if (distance != 0 || !year || !month) return;
  dayContral->ShowDayItem(dayContral->UpdateDay(year, month));
  // The items have changed, so the wheel is set up again before it is centred.
  dayCenter->Init();
  dayCenter->SetCenter(dayCenter->currentCenter.Get());
}

void BirthSelectNode::Confirm() {
  HOTFIX();
  for (const auto& wheel : {yearCenter, mouthCenter, dayCenter}) wheel->Settle();
  // With 31 on the day wheel and April on the month wheel, the smaller of 31 and 30 gives the
  // 30th.
  const int year = NumberOf(*yearCenter), month = NumberOf(*mouthCenter);
  // The wheel of the days may not have heard of the month yet.
  const int day = std::min(NumberOf(*dayCenter), dayContral->UpdateDay(year, month));
  // If one of the wheels has no number, the window closes without reporting a date.
  if (year && month && day) chosen(DateTime(year, month, day));
  Close();
}
