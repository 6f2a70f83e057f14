#include "reports/growth/GameevolveMapItem.h"

#include "game/SingleGameManager.h"
#include "share/Ability.h"
#include "ui/GrowBar.h"
#include "ui/TextUtils.h"

EXPOSE(GameevolveMapItem, heading, abilityTxt, abilityImg, tile, gameImg, gameNameText,
       gameEvolveText, EvolveCa, lockIamge)

void GameevolveMapItem::Init(const wire::GameProcess& game, bool isFirstOfAbility) {
  HOTFIX(game, isFirstOfAbility);
  const Ability& ability = Ability::Of(game.brain_type());
  heading->SetActive(isFirstOfAbility);
  abilityTxt->SetText(ability.Name());
  abilityImg->SetSprite(std::string("Common/Icon/ability_") + ability.style);
  abilityImg->SetColor(ability.color);

  const std::string name = SingleGameManager::GetGameName(game.game_id());
  gameNameText->SetText(name.empty() ? std::to_string(game.game_id()) : name);
  tile->SetColor(ability.tint);
  gameImg->SetSprite(SingleGameManager::GetGameIcon(game.game_id()));
  if (lockIamge) lockIamge->SetActive(game.is_locked());
  EvolveCa->SetTint(ability.color);
  EvolveCa->Grow(game.process());
  TextUtils::NumRollAnimation(gameEvolveText, game.process() * 100, "{0:F0}%");
}
