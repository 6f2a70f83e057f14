#include "reports/annual/AnnalsItems.h"

#include <algorithm>

#include "engine/motion/Tween.h"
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

namespace {
// Badges of a kind, without scrolling.
constexpr int kSeen = 4;
}  // namespace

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
  badges->Show(ids, std::identity(), &BradgeItem::InitSimpleData);
  for (SceneObject* badge : badges->Rows()) badge->SetScale(0);
  arrow->SetActive(ids.size() > kSeen);
}

int AnnalsBadges::Appear(int others) {
  constexpr float kStep = 0.07f, kGrows = 0.25f;
  int place = 0;
  for (SceneObject* badge : badges->Rows()) {
    const int before = others + std::min(place++, kSeen);
    Tween::Scale(*badge, 1, kGrows).With(Ease::OutBack).Delay(kStep * static_cast<float>(before));
  }
  return others + std::min(place, kSeen);
}
