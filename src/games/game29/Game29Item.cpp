/*
 * Shows one exhibit and its marks, and lets it tilt and grow while held. Letting go straightens it
 * but leaves its size, which Game29Node sets through Resize.
 */
#include "games/game29/Game29Item.h"

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"

namespace game29 {

EXPOSE(Game29Item, icon, right, wrong, ChooseResult)

void Game29Item::Show(const Game29ItemModel& item) {
  model = item;
  icon->SetSprite(Game().GetSpriteByDefaultAB("thing" + std::to_string(model.itemType)));
  right->SetActive(false);
  wrong->SetActive(false);
  if (shadow) shadow->SetActive(false);
}

void Game29Item::ChooseResult(bool isRight) {
  HOTFIX(isRight);
  SceneObject& mark = isRight ? *right : *wrong;
  mark.SetActive(true);
  Tween::Scale(mark, 1, 0.2f).From(0.f).With(Ease::OutBack);
}

void Game29Item::Resize(float scale) { Tween::Scale(icon->Host(), scale, 0.12f); }

void Game29Item::OnFrame() {
  // Acts only when the hold begins or ends, so the tweens aren't started anew in each frame.
  if (IsHeld() == isTilted_) return;
  isTilted_ = IsHeld();
  if (isTilted_) Resize(1);
  Tween::Angles(icon->Host(), {0, 0, isTilted_ ? -7.f : 0.f}, 0.1f);
}

}  // namespace game29
