/*
 * Shows one well in its states: SetStute switches its parts, while Select and ShowResult pick the
 * state from a tap and from IsTarget.
 */
#include "games/game57/Game57Item.h"

#include "engine/motion/Tween.h"

namespace game57 {

EXPOSE(Game57Item, glass, light, missed, ripple, IsSelet, IsTarget, posId, Show)

void Game57Item::Show(const Game57ItemModel& model) {
  HOTFIX(model);
  posId = model.posId;
  IsTarget = model.IsTarget;
  ripple->SetActive(false);
  SetStute(Well::Plain);
}

void Game57Item::SetStute(Well state) {
  const bool isLit = state == Well::Lit || state == Well::Found;
  // The light pops up just when it was off, so going from Lit to Found doesn't repeat it.
  if (isLit && !light->IsActive()) Tween::Scale(*light, 1, 0.12f).From(0.7f).With(Ease::OutBack);
  light->SetActive(isLit);
  missed->SetActive(state == Well::Missed);
  glass->SetOpacity(state == Well::Open ? 1 : 0.6f);
}

void Game57Item::Select() {
  IsSelet = true;
  SetStute(Well::Lit);
  ripple->SetActive(true);
  Tween::Scale(*ripple, 1.5f, 0.4f).From(0.8f).With(Ease::OutQuad);
  Tween::Opacity(*ripple, 0, 0.4f).From(1.f);
}

void Game57Item::ShowResult() {
  // A well tapped wrongly goes plain and loses its glow.
  SetStute(!IsTarget ? Well::Plain : IsSelet ? Well::Found : Well::Missed);
}

}  // namespace game57
