/*
 * Draws one pea: its number, its colours and its small moves. Show resets the look and keeps the
 * number hidden until Reveal. The board calls SetLook for all peas on each redraw, so it has to
 * bear repeated calls.
 */
#include "games/game28/Game28Item.h"

#include "engine/motion/Tween.h"
#include "foundation/MiscUtils.h"
#include "game/kit/ColorOf.h"
#include "game/kit/Shake.h"

namespace game28 {

EXPOSE(Game28Item, pea, ball, shade, shine, numText, Reveal, SetLook, Show)

void Game28Item::Show(int num) {
  HOTFIX(num);
  numText->SetText(std::to_string(num));
  numText->Host().SetOpacity(0);
  SetLook(false, false);
}

void Game28Item::Reveal(float delay) { Tween::Opacity(numText->Host(), 1, 0.2f).Delay(delay); }

void Game28Item::SetLook(bool isInPod, bool isLit) {
  HOTFIX(isInPod, isLit);
  // Lit wins over pod for the ball; for the number it is the other way round.
  ball->SetColor(ColorOf(isLit ? "#FFE27A" : isInPod ? "#D5F5A6" : "#FFFFFF"));
  shade->SetColor(ColorOf(isInPod ? "#2F9440" : "#2249B8"));
  numText->SetColor(ColorOf(isInPod ? "#1C5B2B" : isLit ? "#6B4300" : "#2450C4"));
  shine->SetActive(isInPod);
  // Pops only on the way into a pod, else each redraw would start it again.
  if (isInPod && !isInPod_) Tween::Scale(*face, 0.9f, 0.2f).From(0.7f).With(Ease::OutBack);
  if (!isInPod) Tween::Scale(*face, 1, 0.1f);
  isInPod_ = isInPod;
}

void Game28Item::Press(bool isDown) {
  Tween::Position(*pea, isDown ? shade->Host().Position() : Vec2(), 0.08f);
}

void Game28Item::Hop(float delay) {
  Tween::Position(*face, {0, 26}, 0.12f).From(Vec2()).With(Ease::OutQuad).Delay(delay).PingPong(1);
}

void Game28Item::Shake() { ::Shake(*face, {}, 10, 0.4f); }

}  // namespace game28
