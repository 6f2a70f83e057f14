/*
 * Draws one part of the picture, tints it while it is chosen, and closes the seams at the end.
 */
#include "games/game24/Game24Item.h"

#include "engine/motion/Tween.h"
#include "games/game24/Game24Rules.h"

namespace game24 {

EXPOSE(Game24Item, icon, chip, numText, SetChosen, Show)

void Game24Item::Show(const Game24ItemModel& model) {
  HOTFIX(model);
  icon->SetSprite(model.part);
  numText->SetText(std::to_string(model.num));
  Host().SetActive(model.num != kGap);
}

void Game24Item::SetChosen(bool isChosen) {
  icon->SetColor(isChosen ? engine::Color{1, 0.72f, 0.7f, 1} : engine::Color{1, 1, 1, 1});
}

void Game24Item::Join(float distance) {
  constexpr float kSeconds = 0.2f;
  // `Show` hid the missing part, so it has to fade in now.
  if (!Host().IsActive()) {
    Host().SetActive(true);
    Tween::Opacity(Host(), 1, kSeconds).From(0.f);
  }
  icon->SetRadius(0);
  icon->SetBorder(0, {});
  Tween::Opacity(*chip, 0, kSeconds);
  // A part 100 wide whose neighbours are 108 away grows to 1.08.
  Tween::Scale(*Host().Parent(), distance / Host().Width(), kSeconds);
}

}  // namespace game24
