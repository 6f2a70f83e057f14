/*
 * Draws one cell of the table or one pocket of its ring and animates what happens there. Show puts
 * the whole piece into its resting state from the cell's data, so it has to run before the other
 * calls, which change single parts of that state. Cushion, start mark, glow and ball are all
 * hidden at first, and later calls bring them up by scale, opacity or activity.
 */
#include "games/game6/DSContrl.h"

#include "engine/motion/Tween.h"

namespace game6 {

EXPOSE(DSContrl, dark, light, corner, pocket, start, glow, ball, cushion, bars, ShowEjection, Show)

void DSContrl::Show(const Game6Cell& cell) {
  HOTFIX(cell);
  const bool isPocket = cell.Type == CTRLTYPE::TARGET || cell.Type == CTRLTYPE::SHOOTPOINT;
  corner->SetActive(cell.Type == CTRLTYPE::NONE);
  pocket->SetActive(isPocket);
  dark->SetActive(!isPocket && cell.Type != CTRLTYPE::NONE);
  light->SetActive(false);
  start->SetScale(0);
  glow->SetOpacity(0);
  ball->SetActive(false);
  cushion->SetScale(0);
  // Cells without a cushion get an angle too, which isn't seen while the cushion's scale is 0.
  for (const auto& bar : bars) bar->SetAngle(cell.EjectionType == EJECTIONTYPE::LEFTUP ? 45 : -45);
  bars[2]->SetOpacity(0);
  const engine::Vec2 ahead = Game6Pass::ConvertDir(cell);
  // Pointing right gives 90 - 90 = 0 degrees, left gives 90 + 90 = 180, up gives 90 and down gives
  // -90.
  start->SetAngle(ahead.x != 0 ? 90 - 90 * ahead.x : 90 * ahead.y);
}

// Depends on dark as Show has set it, so pockets and corners never get the lighter shade.
void DSContrl::SetShade(bool isLight) { light->SetActive(isLight && dark->IsActive()); }

void DSContrl::ShowEjection(bool isShown, float seconds) {
  HOTFIX(isShown, seconds);
  Tween::Scale(*cushion, isShown ? 1 : 0, seconds).With(isShown ? Ease::OutBack : Ease::InQuad);
}

void DSContrl::ShowStart(bool isShown) {
  Tween::Scale(*start, isShown ? 1 : 0, 0.25f).With(isShown ? Ease::OutBack : Ease::InQuad);
}

void DSContrl::Ejection() {
  bars[2]->SetOpacity(1);
  Tween::Scale(*cushion, 1, 0.25f).From(1.3f).With(Ease::OutBack);
}

void DSContrl::SetChosen() { Tween::Opacity(*glow, 1, 0.1f); }

void DSContrl::Drop() {
  ball->SetActive(true);
  Tween::Scale(*ball, 0.85f, 0.2f).From(1.f).With(Ease::OutBack);
}

void DSContrl::Flash(float delay) {
  Tween::Opacity(*glow, 1, 0.12f).Delay(delay).Then(Tween::Opacity(*glow, 0, 0.2f));
}

}  // namespace game6
