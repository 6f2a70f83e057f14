/*
 * Shows a numbered plate: Show sets number and colour but leaves it unseen, Drop lets it fall into
 * place, and Take marks it as used and fades it out.
 */
#include "games/game17/Game17Item.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"

namespace game17 {

EXPOSE(Game17Item, Pic, imageDisable, numTxt, printTxt, num, isDisable, Show)

void Game17Item::Show(const Game17ItemModel& model) {
  HOTFIX(model);
  constexpr const char* kPlates[]{"#FF5D55", "#FFC02E", "#19BF8C", "#9A6BFF", "#FF8A2E"};
  // The model's colour is used as an index without a check, so the list must grow along with
  // kColors.
  static_assert(std::size(kPlates) == kColors);
  num = model.num;
  Pic->SetColor(ColorOf(kPlates[model.color]));
  numTxt->SetText(std::to_string(num));
  printTxt->SetText(std::to_string(num));
  imageDisable->SetOpacity(0);
  for (SceneObject* part : {&*face, &*foot}) {
    // Number 0 stands for a place without a plate.
    part->SetActive(num != 0);
    part->SetOpacity(0);
  }
}

void Game17Item::Drop(float delay) {
  constexpr float kFall = 0.14f;
  // The foot appears in the second half of the fall, 0.07 seconds after the face, and is complete
  // when the plate lands.
  Tween::Opacity(*foot, 1, kFall / 2).Delay(delay + kFall / 2);
  Tween::Opacity(*face, 1, kFall / 2).Delay(delay);
  Tween::Scale(*face, 1, kFall).From(1.3f).Delay(delay).With(Ease::InQuad);
}

void Game17Item::Take() {
  isDisable = true;
  Tween::Opacity(*imageDisable, 1, 0.12f);
  Tween::Opacity(*foot, 0, 0.08f);
  Tween::Opacity(*face, 0, 0.16f);
  Tween::Scale(*face, 1.25f, 0.16f);
}

}  // namespace game17
