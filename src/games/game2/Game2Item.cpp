/*
 * Shows one icon of the screen and turns it frame by frame. Show() takes the way of turning from
 * the model, and also whether the icon is alone, by which Game2Node judges a tap. OnFrame() adds
 * the steady turn to the gust that Whirl() lets die down.
 */
#include "games/game2/Game2Item.h"

#include "engine/motion/Tween.h"
#include "foundation/AchromatopsiaManger.h"
#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"

namespace game2 {

EXPOSE(Game2Item, spinner, icon, light, wind, plate, Num, rotateType, isAlone, Show)

namespace {
// Violet, teal and orange; rose, blue and green.
constexpr const char* kColors[] = {"#8550F2", "#0FAE9D", "#FF8534",
                                   "#E8457A", "#3C7BF6", "#58A618"};
constexpr float kSpeed = 90;  // degrees a second
}  // namespace

void Game2Item::Show(const Game2ItemModel& model) {
  HOTFIX(model);
  rotateType = model.rotateType;
  isAlone = model.num == 1;
  const engine::Color color = ColorOf(kColors[model.color]);
  const std::string number = std::to_string(model.sprite);
  icon->SetSprite(Game().GetSpriteByDefaultAB("toy" + number));
  icon->SetColor(color);
  light->SetSprite(Game().FindSprite("light" + number));
  // A picture may have no light sprite; the light is then hidden.
  light->SetActive(light->GetSprite() != nullptr);

  Num->SetText(std::to_string(model.color + 1));
  plate->SetActive(AchromatopsiaManger::IsAchromatopsia());

  const bool isTurning = rotateType != Game2ItemRotateType::None;
  wind->SetActive(isTurning);
  wind->SetColor(color);
  // A negative x scale mirrors the wind picture for the opposite way.
  wind->Host().SetScale({rotateType == Game2ItemRotateType::Anticlockwise ? -1.f : 1.f, 1});
  if (isTurning) spinner->SetAngle(Game().Chance().Range(0.f, 360.f));
}

void Game2Item::Whirl(float delay) {
  constexpr float kGust = 1400, kSeconds = 0.35f;
  // The gust falls from 1400 to 0, so it needs no reset afterwards.
  Tween::Number(1, 0, kSeconds, Bind(this, [this](float part) { gust_ = kGust * part; }))
      .Delay(delay);
}

void Game2Item::OnFrame() {
  // Negative is clockwise, so a gust carries all toys that way: an anticlockwise one starts at
  // -1400 + 90 = -1310 and ends at its own 90.
  float way = -gust_;
  if (rotateType != Game2ItemRotateType::None)
    way += rotateType == Game2ItemRotateType::Clockwise ? -kSpeed : kSpeed;
  if (way != 0) spinner->SetAngle(spinner->Angles().z + way * Clock::Delta());
}

}  // namespace game2
