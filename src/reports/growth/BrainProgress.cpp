/*
 * Asks for a user's progress and gives each entry to the bar of the same type.
 */
#include "reports/growth/BrainProgress.h"

#include "account/UserInfoModel.h"
#include "reports/growth/BrainProgressItem.h"

EXPOSE(BrainProgress, brainProPar, InitBrainProgress)

void BrainProgress::Ask() {
  wire::RequestBrainProgress_C2S request;
  request.set_user_id(IsOwn() ? UserInfoModel::Instance().userId : userId);
  AskFor(request, &BrainProgress::InitBrainProgress);
}

void BrainProgress::InitBrainProgress(const wire::RequestBrainProgress_S2C& reply) {
  HOTFIX(reply);
  // A reply must have exactly one entry for each child; with 6 entries for 7 children no bar
  // changes.
  if (brainProPar->ChildCount() != reply.data_size()) return;
  for (const wire::BrainCompare& entry : reply.data())
    for (auto* item : brainProPar->GetAllBelow<BrainProgressItem>())
      if (item->BrainType() == entry.type()) item->Init(entry);
}
