/*
 * Dresses the keys and windows of the lock. A key shows its digit, an icon for Back or a
 * translated word for Clear; a window shows a digit behind slats and a shutter.
 */
#include "games/game31/Game31Item.h"

#include "engine/motion/Tween.h"
#include "game/SingleGameBase.h"

namespace game31 {

EXPOSE(Game31Item, count, icon, inputType)
EXPOSE(Game31Window, num, pane, shutter, slats, SetNext, SetShut)

void Game31Item::Show(Game31InputType type, char value) {
  HOTFIX(type, value);
  inputType = type;
  digit = value;
  icon->SetActive(type == Game31InputType::Back);
  count->SetActive(type != Game31InputType::Back);
  if (type == Game31InputType::Digit) count->SetText(std::string(1, value));
  if (type != Game31InputType::Clear) return;
  count->SetText(Game().GetLanguage("game31.clear"));
  count->SetFontSize(48);
}

void Game31Window::Show(char digit, bool isCovered) {
  // Only the null character leaves it blank; the digit '0' is shown.
  num->SetText(digit ? std::string(1, digit) : "");
  slats->SetActive(isCovered);
}

void Game31Window::SetNext(bool isNext) {
  pane->SetBorder(isNext ? 8.f : 0.f, {1, 0.8f, 0.32f, 1});
}

void Game31Window::SetShut(bool isShut, float seconds) {
  // Only the height changes: 1 covers the window, 0 opens it.
  Tween::Scale(*shutter, Vec2{1, isShut ? 1.f : 0.f}, seconds);
}

}  // namespace game31
