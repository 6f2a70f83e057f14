/*
 * Fills one row of the game list with picture, name and progress, in the colour of the game's
 * ability. A game without progress gets a lower, paler row without a bar.
 */
#include "reports/growth/GameevolveMapItem.h"

#include "engine/template/Styles.h"
#include "game/play/SingleGameManager.h"
#include "share/Ability.h"
#include "ui/GrowBar.h"
#include "ui/TextUtils.h"

EXPOSE(GameevolveMapItem, heading, gameObj, words, abilityTxt, abilityImg, tile, gameImg,
       gameNameText, gameEvolveText, EvolveCa, lockIamge, Init)

void GameevolveMapItem::Init(const wire::GameProcess& game, bool isFirstOfAbility) {
  HOTFIX(game, isFirstOfAbility);
  const Ability& ability = Ability::Of(game.brain_type());
  heading->SetActive(isFirstOfAbility);
  abilityTxt->SetText(ability.Name());
  abilityImg->SetSprite(std::string("Common/Icon/ability_") + ability.style);
  abilityImg->SetColor(ability.color);

  const std::string name = SingleGameManager::GetGameName(game.game_id());
  // A game without a name is shown by its number.
  gameNameText->SetText(name.empty() ? std::to_string(game.game_id()) : name);
  SingleGameManager::ShowPicture(*tile, *gameImg, game.game_id());
  if (lockIamge) lockIamge->SetActive(game.is_locked());
  EvolveCa->SetTint(ability.color);
  EvolveCa->Grow(game.process());
  // What was never played stays in the background.
  constexpr float kLow = 104, kHigh = 124, kWords = 94, kPale = 0.55f;
  // Progress alone decides: a game that was opened but is still at 0 counts as not played.
  const bool isPlayed = game.process() > 0;
  gameObj->SetHeight(isPlayed ? kHigh : kLow);
  // A played game's words leave 30 of the 124 free; otherwise the bar is hidden and they take the
  // full 104.
  words->SetHeight(isPlayed ? kWords : kLow);
  tile->Host().SetOpacity(isPlayed ? 1 : kPale);
  EvolveCa->SetActive(isPlayed);
  for (const Ref<Text>& text : {gameNameText, gameEvolveText})
    text->SetColor(Styles::ColorOf(isPlayed ? "ink" : "soft"));
  gameEvolveText->SetBold(isPlayed);
  TextUtils::NumRollAnimation(gameEvolveText, game.process() * 100, "{0:F0}%");
}
