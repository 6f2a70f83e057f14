/*
 * Leaves one spot open to a tap and covers the rest: `ShowOption` fits the `Option` button and
 * four masks around it, and a tap on the button closes this and runs the callback once.
 */
#include "game/teaching/ForceTeaching.h"

#include "ui/PointerListener.h"

EXPOSE(ForceTeaching, masks, Option, callBack, (ShowOption, SceneObject&, Action),
       (ShowOption, Vec3, Vec3, Action), Close, OnSkip)

void ForceTeaching::OnWake() { PointerListener::SetClick(Option, this, &ForceTeaching::OnSkip); }

void ForceTeaching::ShowOption(SceneObject& target, Action callback) {
  HOTFIX(target, callback);
  const Vec2 size = target.Size(), place = target.Position();
  ShowOption({size.x, size.y, 0}, {place.x, place.y, 0}, std::move(callback));
}

void ForceTeaching::ShowOption(Vec3 size, Vec3 position, Action callback) {
  HOTFIX(size, position, callback);
  callBack = std::move(callback);
  const Vec2 whole = Host().Size();
  // Positions count from the middle of this object: in a width of 1000, a target 200 wide at 100
  // gives left 500 + 100 - 100 = 500 and right 700.
  const float left = whole.x / 2 + position.x - size.x / 2, right = left + size.x;
  const float low = whole.y / 2 + position.y - size.y / 2, high = low + size.y;
  const auto put = [](SceneObject& object, const Rect& rect) {
    object.Pin(rect.x, NAN, NAN, rect.y);
    object.SetSize(rect.Size());
  };
  put(*Option, {left, low, size.x, size.y});
  put(*masks.at(0), {0, high, whole.x, whole.y - high});
  put(*masks.at(1), {0, low, left, size.y});
  put(*masks.at(2), {0, 0, whole.x, low});
  put(*masks.at(3), {right, low, whole.x - right, size.y});
  SetActive(true);
}

void ForceTeaching::OnSkip() {
  HOTFIX();
  Close();
  if (const Action action = std::exchange(callBack, nullptr)) action();
}
