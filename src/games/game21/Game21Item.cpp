/*
 * Tints a cell in its line's colour, fades the tint out when there is none, and blinks it as a
 * hint.
 */
#include "games/game21/Game21Item.h"

#include "engine/motion/Tween.h"

namespace game21 {

EXPOSE(Game21Item, tint)

void Game21Item::SetLine(const engine::Color* color) {
  if (color) tint->SetColor(*color);
  Tween::Opacity(tint->Host(), color ? 0.22f : 0, 0.1f);
}

void Game21Item::Blink() {
  tint->SetColor({});
  Tween::Opacity(tint->Host(), 0.4f, 0.25f).From(0.f).PingPong(2);
}

}  // namespace game21
