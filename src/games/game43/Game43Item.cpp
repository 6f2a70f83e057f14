/*
 * Shows one garment of a wave, lets it pop in, and holds off a second tap while its lock runs.
 */
#include "games/game43/Game43Item.h"

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"

namespace game43 {

EXPOSE(Game43Item, icon, washed, refused, index, Lock, IsLocked, Show)

void Game43Item::Show(const Garment& garment) {
  HOTFIX(garment);
  // Pictures count from 0 and sprites from 1: picture 0 is wear1, 44 is wear45.
  const std::string name = "wear" + std::to_string(garment.picture + 1);
  icon->SetSprite(Game().GetSpriteByDefaultAB(name));
}

void Game43Item::PopIn(float delay) {
  Tween::Scale(*face, 1, 0.2f).From(0.f).With(Ease::OutBack).Delay(delay);
}

void Game43Item::Lock() { lockedUntil_ = Clock::Time() + 1; }

}  // namespace game43
