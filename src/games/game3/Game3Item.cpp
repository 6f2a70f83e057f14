/*
 * Draws one thing in the ink and with the number of its colour. Show sets it up whole, ChangeColor
 * later swaps ink and number while the shape stays, and ShowWrong tints the tile.
 */
#include "games/game3/Game3Item.h"

#include "engine/motion/Tween.h"
#include "foundation/AchromatopsiaManger.h"
#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"

namespace game3 {

EXPOSE(Game3Item, icon, light, plate, Num, ShowWrong, Show, ChangeColor)

namespace {
// Blue, orange, green and violet.
constexpr const char* kInks[kColors] = {"#2F7BFF", "#FF8A1E", "#0FB08F", "#8E3FD9"};
}  // namespace

void Game3Item::Show(const Game3ItemModel& model, int number) {
  HOTFIX(model, number);
  const std::string shape = std::to_string(model.sprite);
  icon->SetSprite(Game().GetSpriteByDefaultAB("thing" + shape));
  light->SetSprite(Game().GetSpriteByDefaultAB("light" + shape));
  // model.color must lie between 0 and kColors - 1, as the array access isn't checked.
  icon->SetColor(ColorOf(kInks[model.color]));
  Num->SetText(std::to_string(number));
  plate->SetActive(AchromatopsiaManger::IsAchromatopsia());
}

void Game3Item::ChangeColor(const Game3ItemModel& model, int number, float seconds) {
  HOTFIX(model, number, seconds);
  Tween::Tint(*icon, ColorOf(kInks[model.color]), seconds);
  // The number changes at once, while the ink takes its time.
  Num->SetText(std::to_string(number));
}

void Game3Item::ShowWrong() {
  HOTFIX();
  Tween::Tint(*face->GetGraphic(), ColorOf("#FFC2C9"), 0.1f);
}

}  // namespace game3
