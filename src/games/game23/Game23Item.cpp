/*
 * Sets the marks of a maze cell from its model and later animates them: what it held shrinks away,
 * the door lights up, or the right way fades in after a delay that the caller staggers.
 */
#include "games/game23/Game23Item.h"

#include "engine/motion/Tween.h"

namespace game23 {

EXPOSE(Game23Item, rightPath, mist, hole, home, light, isTarget, Spend, Lighten, ShowRightWay, Show)

void Game23Item::Show(const Game23ItemModel& model) {
  HOTFIX(model);
  isTarget = model.isTarget;
  home->SetActive(isTarget);
  // The turning barriers have no mark here and leave both hidden.
  mist->SetActive(model.barrierType == BarrierType::WallVanish);
  hole->SetActive(model.barrierType == BarrierType::Transfer);
}

void Game23Item::Spend() {
  for (const auto& mark : {mist, hole})
    if (mark->IsActive()) Tween::Scale(*mark, 0, 0.3f).With(Ease::InBack);
}

void Game23Item::Lighten() { Tween::Opacity(*light, 1, 0.2f).From(0.f); }

void Game23Item::ShowRightWay(float delay) { Tween::Opacity(*rightPath, 1, 0.15f).Delay(delay); }

}  // namespace game23
