/*
 * Draws the notes of the score in random colours and tints those that were found.
 */
#include "games/game32/Game32Item.h"

#include <array>

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"

namespace game32 {

EXPOSE(Game32Item, icon)

namespace {
// Violet, rose and blue.
constexpr std::array kColors{"#5A2FC4", "#E2366F", "#2F62D8"};
const engine::Color kFound = ColorOf("#12965A");
}  // namespace

// Two notes share a sprite, the odd one upside down: 4 is note2 upright, 5 is note2 turned by 180
// degrees.
void Game32Item::Draw(Image& icon, int note, SingleGameBase& game) {
  icon.SetSprite(game.GetSpriteByDefaultAB("note" + std::to_string(note / 2)));
  icon.Host().SetAngle(note % 2 ? 180 : 0);
}

void Game32Item::Show(int note) {
  Draw(*icon, note, Game());
  icon->SetColor(ColorOf(Game().Chance().Pick(kColors)));
}

void Game32Item::SetFound() { Tween::Tint(*icon, kFound, 0.1f); }

}  // namespace game32
