/*
 * Fills the rows for invited people and for prizes already bought. A record has only the number of
 * its prize; the wording comes from the table of the InviteRewardsNode above the row.
 */
#include "content/invite/InviteItems.h"

#include "content/invite/InviteRewardsNode.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "share/HeadFrame.h"
#include "share/RuntimeTool.h"

EXPOSE(InviteListItem, head, nickName, points, Init)
EXPOSE(ExchangeRecordItem, amount, time, Init)

void InviteListItem::Init(const wire::InvitePointsPeoplesData& person) {
  HOTFIX(person);
  constexpr int kNameLength = 13;
  head->SetHeadFrame(0, person.sex(), person.head_img_url());
  nickName->SetText(RuntimeTool::ReduceNickNameToLength(person.name(), kNameLength));
  points->SetText(std::to_string(person.points_value()));
}

std::string ExchangeRecordItem::IdOf(const wire::PointsRedemptionData& record) {
  // The same prize can be bought twice, so the time is part of the key: "1 500" and "1 900" are
  // two records.
  return std::to_string(record.sku_id()) + " " + std::to_string(record.time());
}

void ExchangeRecordItem::Init(const wire::PointsRedemptionData& record) {
  HOTFIX(record);
  // The row has to lie below an InviteRewardsNode whose Init has read the table.
  const JsonData& prize = Host().GetAbove<InviteRewardsNode>()->integralCashJson.FindRow(
      0, std::to_string(record.sku_id()));
  amount->SetText(MultilingualManager::Format(
      "463800270", MultilingualManager::GetTextDescribeFromId(prize["CashValue"].Text())));
  time->SetText(Written::Date(record.time()));
}
