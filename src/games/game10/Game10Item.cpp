#include "games/game10/Game10Item.h"

#include "engine/motion/Tween.h"
#include "foundation/AchromatopsiaManger.h"
#include "game/kit/BoardFlip.h"
#include "games/game10/Game10Node.h"

namespace game10 {

EXPOSE(Game10Item, parasol, sign, Num, index, isTarget, SetOpen, Show)

void Game10Item::Show(const Game10ItemModel& model) {
  HOTFIX(model);
  index = model.turn;
  isTarget = index >= 0;
  isBlue = model.isBlue;
  parasol->SetSprite(Game().GetSpriteByDefaultAB(model.isBlue ? "blue" : "red"));
  parasol->Host().SetScale(0);
  Num->SetText(model.isBlue ? "1" : "2");
  sign->SetActive(AchromatopsiaManger::IsAchromatopsia());
}

void Game10Item::SetOpen(bool isOpen, float delay) {
  HOTFIX(isOpen, delay);
  if (isOpen) {
    // Of what has no size nobody can tell which way it stands.
    if (parasol->Host().Scale().x == 0) parasol->Host().SetScale(0.01f);
    StandUpright(*sign);
  }
  const Ease ease = isOpen ? Ease::OutBack : Ease::InQuad;
  Tween::Scale(parasol->Host(), isOpen ? 1 : 0, kOpening).With(ease).Delay(delay);
}

// Every touch counts, also one that comes too early.
void Game10Item::OnPointer(PointerEvent& event) {
  if (event.kind == kPress) static_cast<Game10Node&>(Game()).CountTouch();
  GamePiece::OnPointer(event);
}

}  // namespace game10
