/*
 * Shows one digit of the lock, frames the window that is next and moves its shutter.
 */
#include "games/game31/Game31Window.h"

#include "engine/motion/Tween.h"

namespace game31 {

EXPOSE(Game31Window, num, pane, shutter, slats, SetNext, SetShut)

void Game31Window::Show(char digit, bool isCovered) {
  // A null character blanks the window, as for digits not yet typed.
  num->SetText(digit ? std::string(1, digit) : "");
  slats->SetActive(isCovered);
}

void Game31Window::SetNext(bool isNext) {
  pane->SetBorder(isNext ? 8.f : 0.f, {1, 0.8f, 0.32f, 1});
}

void Game31Window::SetShut(bool isShut, float seconds) {
  Tween::Scale(*shutter, Vec2{1, isShut ? 1.f : 0.f}, seconds);
}

}  // namespace game31
