#include "reports/annual/AnnalsItems.h"

#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "game/play/SingleGameManager.h"
#include "share/Ability.h"
#include "share/BadgeManager.h"
#include "ui/GrowBar.h"
#include "ui/RowList.h"
#include "ui/TextUtils.h"

EXPOSE(DoubleBarItem, gameNameText, processTxt, gameImg, tile, beforeImg, curImg, Init, InitAnim)
EXPOSE(AnnalsActiveItem, rankNum, periodTxt, curLv, winningTime, InitData)
EXPOSE(AnnalsBadges, badges, arrow)

void DoubleBarItem::Init(const wire::GameClearanceInfo& info, bool hasBefore) {
  HOTFIX(info, hasBefore);
  const Ability& ability = SingleGameManager::GetAbility(info.game_id());
  gameNameText->SetText(SingleGameManager::GetGameName(info.game_id()));
  SingleGameManager::ShowPicture(*tile, *gameImg, info.game_id());
  constexpr float kPale = 0.35f, kBeside = 24;
  Color before = ability.color;
  before.a = kPale;
  beforeImg->SetTint(before);
  curImg->SetTint(ability.color);
  beforeImg->SetActive(hasBefore);
  curImg->Host().SetOffset({hasBefore ? kBeside : 0, curImg->Host().Offset().y});
}

void DoubleBarItem::InitAnim(const wire::GameClearanceInfo& info) {
  HOTFIX(info);
  TextUtils::NumRollAnimation(processTxt, info.num() * 100, "{0:F0}%");
  beforeImg->Grow(info.before_num());
  curImg->Grow(info.num());
}

void AnnalsActiveItem::InitData(int num, const wire::BrainActiveRankInfo& info) {
  HOTFIX(num, info);
  rankNum->SetText(std::to_string(num) + ".");
  periodTxt->SetText(MultilingualManager::Format("463420250", info.week_year()));
  curLv->SetText(MultilingualManager::Format("annual.place", info.curr_level()));
  winningTime->SetText(Written::Date(info.winning_time()));
}

void AnnalsBadges::Show(const google::protobuf::RepeatedField<int>& ids) {
  constexpr int kSeen = 4;
  badges->Show(ids, std::identity(), &BradgeItem::InitSimpleData);
  arrow->SetActive(ids.size() > kSeen);
}
