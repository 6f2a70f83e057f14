/*
 * Lays out an order's foods on its card, drops the card onto the rail and later slides it off to
 * the right.
 */
#include "games/game47/Game47MenuItem.h"

#include "engine/motion/Tween.h"
#include "games/game47/Game47FoodItem.h"

namespace game47 {

EXPOSE(Game47MenuItem, card, FoodParent, AnimExit, AnimEnter)

void Game47MenuItem::AnimEnter(const Foods& foods, float delay) {
  HOTFIX(foods, delay);
  // Both are indexed by the number of foods, 0 to 4, so a larger order needs another entry in
  // each.
  constexpr float kWidths[] = {0, 168, 236, 288, 296}, kScales[] = {0, 0.84f, 0.84f, 0.74f, 0.6f};
  const float scale = kScales[foods.size()];
  FoodParent->DestroyChildren();
  for (size_t i = 0; i < foods.size(); ++i) {
    // Centred about the middle: three foods stand at -1, 0 and 1 times 119 * 0.74, about 88 apart.
    const float aside = static_cast<float>(i) - static_cast<float>(foods.size() - 1) / 2;
    ShowFood(*FoodParent, foods[i], {aside * 119 * scale, 0}, scale);
  }
  card->SetActive(!foods.empty());
  card->SetWidth(kWidths[foods.size()]);
  Tween::Position(*card, {}, 0.3f).From(Vec2{0, 200}).With(Ease::OutBack).Delay(delay);
  Tween::Opacity(*card, 1, 0.1f).From(0.f).Delay(delay);
}

void Game47MenuItem::AnimExit() {
  HOTFIX();
  // The flight in Game47PenItem::Serve ends after 0.18 + 0.28 = 0.46 s, so the card leaves just as
  // the dish lands.
  constexpr float kDish = 0.42f;  // until it is there
  Tween::Position(*card, {260, 0}, 0.25f).With(Ease::InQuad).Delay(kDish);
  Tween::Opacity(*card, 0, 0.25f).With(Ease::InQuad).Delay(kDish);
}

}  // namespace game47
