#include "games/game3/Game3Item.h"

#include "engine/motion/Tween.h"
#include "foundation/AchromatopsiaManger.h"
#include "game/SingleGameBase.h"

namespace game3 {

EXPOSE(Game3Item, icon, light, plate, Num, ShowWrong)

namespace {
// Blue, orange, green and violet.
constexpr const char* kInks[kColors] = {"#2F7BFF", "#FF8A1E", "#0FB08F", "#8E3FD9"};

engine::Color Parse(const char* text) {
  engine::Color color;
  engine::Color::Parse(text, color);
  return color;
}
}  // namespace

void Game3Item::Show(const Game3ItemModel& model, int number) {
  HOTFIX(model, number);
  const std::string shape = std::to_string(model.sprite);
  icon->SetSprite(Game().GetSpriteByDefaultAB("thing" + shape));
  light->SetSprite(Game().GetSpriteByDefaultAB("light" + shape));
  icon->SetColor(Parse(kInks[model.color]));
  Num->SetText(std::to_string(number));
  plate->SetActive(AchromatopsiaManger::IsAchromatopsia());
}

void Game3Item::ChangeColor(const Game3ItemModel& model, int number, float seconds) {
  HOTFIX(model, number, seconds);
  Tween::Tint(*icon, Parse(kInks[model.color]), seconds);
  Num->SetText(std::to_string(number));
}

void Game3Item::ShowWrong() {
  HOTFIX();
  Tween::Tint(*face->GetGraphic(), Parse("#FFC2C9"), 0.1f);
}

}  // namespace game3
