/*
 * Colours the patches of a cloth, at once or one after another, marks those that match a sample
 * and lets the cloth swing. Patches, marks and the colours handed in go by the same index, so a
 * list of colours needs an entry for each patch.
 */
#include "games/game26/Game26ImageItem.h"

#include <array>
#include <cmath>
#include <numbers>

#include "engine/template/Styles.h"
#include "foundation/AchromatopsiaManger.h"
#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"
#include "games/game26/Game26Rules.h"

namespace game26 {

EXPOSE(Game26Mark, disc, check, num, Show)
EXPOSE(Game26ImageItem, Graphs, marks)

namespace {

// Told apart by their brightness, too, as far as eight can be.
constexpr std::array<const char*, kColors> kDyes{"#F4574A", "#3F7FE8", "#FFC53D", "#35B07F",
                                                 "#8A55D6", "#FF9EC0", "#7ED3F2", "#7B4A2D"};
// Undyed linen.
constexpr std::array kLinen{"#F3E7DA", "#E3D1BE", "#EDDDCC"};
constexpr float kDye = 0.2f, kMark = 0.14f;

}  // namespace

// In the mode for colour-blind players each mark stays visible with its number, counted from 1,
// and right ones differ by their colours. Otherwise only right ones show, with the check.
void Game26Mark::Show(bool isRight, int color) {
  HOTFIX(isRight, color);
  const bool isNumbered = AchromatopsiaManger::IsAchromatopsia();
  Host().SetActive(isRight || isNumbered);
  check->SetActive(isRight && !isNumbered);
  num->Host().SetActive(isNumbered);
  num->SetText(std::to_string(color + 1));
  disc->SetColor(isRight ? Styles::ColorOf("right") : ColorOf("#FFFFFF"));
  num->SetColor(isRight ? ColorOf("#FFFFFF") : Styles::ColorOf("ink"));
  if (isRight) Tween::Scale(Host(), 1, 0.18f).From(0.3f).With(Ease::OutBack);
}

void Game26ImageItem::OnStart() {
  // A cloth may be dyed before it starts, and its colours must then not be reset to linen.
  if (isDyed_) return;
  for (size_t i = 0; i < Graphs.size(); ++i)
    Graphs[i]->SetColor(ColorOf(kLinen[i % kLinen.size()]));
  for (const auto& mark : marks) mark->Host().SetActive(false);
}

void Game26ImageItem::Dye(const std::vector<int>& colors) {
  isDyed_ = true;
  for (size_t i = 0; i < Graphs.size(); ++i) {
    Graphs[i]->SetColor(ColorOf(kDyes.at(static_cast<size_t>(colors.at(i)))));
    marks.at(i)->Show(false, colors[i]);
  }
}

// The lists come by value because the routine still reads them after its waits. A wrong patch
// makes no pause, and the pitch climbs with right ones only: 1, 1.08, 1.16.
Routine Game26ImageItem::Dye(std::vector<int> colors, std::vector<int> sample) {
  auto& game = *Host().GetAbove<SingleGameBase>();
  for (size_t i = 0; i < Graphs.size(); ++i) {
    game.PlayTempSound("Click", 0.8f + 0.07f * static_cast<float>(i));
    co_await Tween::Tint(*Graphs[i], ColorOf(kDyes.at(static_cast<size_t>(colors.at(i)))), kDye);
  }
  int rights = 0;
  for (size_t i = 0; i < marks.size(); ++i) {
    const bool isRight = colors[i] == sample.at(i);
    marks[i]->Show(isRight, colors[i]);
    if (!isRight) continue;
    game.PlayTempSound("GameClickRight", 1 + 0.08f * static_cast<float>(rights++));
    co_await Seconds(kMark);
  }
}

// Swings the cloth about its top edge, fading so that it ends exactly at home. At an eighth of the
// time the angle is 0.13 * 0.77, about 0.1 or 5.7 degrees. The resting place is read when the
// tween is made, so the cloth must hang still then.
Tween Game26ImageItem::Wave() {
  constexpr float kSeconds = 1.1f, kSwing = 0.13f, kTurns = 2;
  SceneObject& cloth = Host();
  const Vec2 home = cloth.Position();
  const float rod = cloth.Height() * cloth.Scale().y / 2;  // above its middle
  const auto hang = [home, rod, &cloth](float part) {
    const float angle =
        kSwing * (1 - part) * (1 - part) * std::sin(2 * std::numbers::pi_v<float> * kTurns * part);
    cloth.SetAngle(angle * 180 / std::numbers::pi_v<float>);
    cloth.SetPosition(home + Vec2{std::sin(angle), 1 - std::cos(angle)} * rod);
  };
  return Tween::Number(0, 1, kSeconds, Bind(&cloth, hang));
}

}  // namespace game26
