/*
 * Draws a lantern from its model and reports when the finger leaves it. Show may also get a rule
 * with open parts, and then hides or simplifies the sign. Flare plays the end of a lantern that
 * was rightly touched.
 */
#include "games/game27/Game27Item.h"

#include "engine/motion/Tween.h"
#include "foundation/AchromatopsiaManger.h"
#include "game/kit/SingleGameBase.h"

namespace game27 {

EXPOSE(Game27Item, lamp, petals, sign, signFoot, glow, bgNum, graphNum, isTouched, Flare)

void Game27Item::Show(const Lantern& model, const Tint& lampTint, const Tint& signTint) {
  lantern = model;
  lamp->SetColor(lampTint.color);
  petals->SetColor(lampTint.color);
  // A rule may name no sign, or any of a colour.
  const bool isAnyShape = model[kShape] == kOpen;
  for (const auto& image : {sign, signFoot}) {
    image->Host().SetActive(!isAnyShape || model[kSign] != kOpen);
    // With a colour but no shape the sign becomes a round disc, its radius half the width; with
    // neither it is hidden above.
    if (isAnyShape)
      image->SetRadius(image->Host().Width() / 2);
    else
      image->SetSprite(Game().GetSpriteByDefaultAB("sign" + std::to_string(model[kShape])));
  }
  sign->SetColor(signTint.color);
  signFoot->SetColor(Lerp(signTint.color, engine::Color{0, 0, 0, 1}, 0.4f));
  const bool isNumbered = AchromatopsiaManger::IsAchromatopsia();
  bgNum->Host().Parent()->SetActive(isNumbered && !lampTint.number.empty());  // with its white disc
  graphNum->SetActive(isNumbered);
  bgNum->SetText(lampTint.number);
  graphNum->SetText(signTint.number);
}

void Game27Item::Flare() {
  Tween::Scale(glow->Host(), 1.35f, 0.12f).With(Ease::OutQuad);
  Tween::Opacity(glow->Host(), 0, 0.3f).Delay(0.3f);
  Tween::Opacity(*face, 0.4f, 0.2f).Delay(0.4f);
}

void Game27Item::OnPointer(PointerEvent& event) {
  // The base class changes the pressed state, so it is read before and after, and onLift runs just
  // on the change from pressed to not pressed.
  const bool wasPressed = IsPressed();
  GamePiece::OnPointer(event);
  if (wasPressed && !IsPressed() && onLift) onLift(*this);
}

}  // namespace game27
