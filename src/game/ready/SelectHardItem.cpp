#include "game/ready/SelectHardItem.h"

#include "engine/template/Styles.h"
#include "foundation/MiscUtils.h"
#include "game/play/SingleGameManager.h"
#include "game/ready/GameReadySingleInfoPnl.h"
#include "share/Ability.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(SelectHardItem, SinglePnl, disc, icon, txt_hardName, txt_Level, SelectHard, SetState)

void SelectHardItem::OnWake() {
  PointerListener::SetClick(&Host(), this, &SelectHardItem::SelectHard);
}

void SelectHardItem::SetProperty(const wire::GameHardLevel& _hardInfo) {
  hardInfo = _hardInfo;
  txt_hardName->SetText(SingleGameManager::GetGradeByGradeId(hardInfo.id()));
  txt_Level->SetText(
      hardInfo.min_level() == hardInfo.max_level()
          ? std::to_string(hardInfo.min_level())
          : MiscUtils::Format("{0}–{1}", hardInfo.min_level(), hardInfo.max_level()));
  SetState(false, false);
}

void SelectHardItem::SetState(bool isChosen, bool hasLevels) {
  HOTFIX(isChosen, hasLevels);
  constexpr float kChosen = 1.5f;
  const bool isOpen = hardInfo.enable();
  disc->SetColor(isOpen ? GameReadyNode::GameAbility().sign : Styles::ColorOf("line"));
  icon->SetSprite(isChosen ? "Common/Icon/star"
                  : isOpen ? "Common/Icon/check"
                           : "Common/Icon/lock");
  icon->SetColor(isOpen ? engine::Color{1, 1, 1, 1} : Styles::ColorOf("faint"));
  txt_hardName->SetBold(isChosen);
  txt_hardName->SetColor(Styles::ColorOf(isChosen ? "ink" : "soft"));
  txt_Level->SetActive(isChosen && hasLevels);
  growing_ = Tween::Scale(disc->Host(), isChosen ? kChosen : 1, 0.15f);
}

void SelectHardItem::SelectHard() {
  HOTFIX();
  if (hardInfo.enable())
    SinglePnl->SelectHard(*this);
  else if (GameReadyNode::gameReadyDataModel->gameMode != wire::FRIENDS_BATTLE)
    TipManager::Toast("700100234");
}
