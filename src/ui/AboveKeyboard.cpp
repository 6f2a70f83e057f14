/*
 * Follows the keyboard each frame and ends the scroll view at its upper edge while a field inside
 * has the focus. After a change of height, or when the focus moves to another field, it scrolls
 * that field into sight.
 */
#include "ui/AboveKeyboard.h"

#include <algorithm>

#include "engine/input/Pointer.h"
#include "foundation/device/Device.h"

EXPOSE(AboveKeyboard)

void AboveKeyboard::OnFrame() {
  TextField* field = TextField::Focused();
  if (field && !field->Host().IsInside(Host())) field = nullptr;
  if (!field && covered_ == 0) return;
  const float height = Device::Current().KeyboardCovers() * Stage::Root().Height();
  // Only what reaches above the parent's lower edge counts: a keyboard 800 high over a parent that
  // begins at 100 covers 700.
  const float covered = std::max(0.f, height - Host().Parent()->WorldRect().y);
  // The button that closes the keyboard stays under the finger.
  const bool isHeld = !Pointers::Fingers().empty();
  // Growing takes effect at once, but shrinking waits until no finger is down.
  if (covered > covered_ || (covered < covered_ && !isHeld)) End(covered);
  if (covered_ > 0 && field && field != seen_) BringIntoSight(field->Host());
  seen_ = covered_ > 0 ? field : nullptr;
}

void AboveKeyboard::End(float covered) {
  const Rect room = Host().Parent()->LocalRect();
  const Vec2 place = Host().Position();
  const Rect own = Host().LocalRect();
  const float top = room.Top() - (place.y + own.Top());
  covered_ = covered;
  // Forgetting the field makes the same frame bring it into sight again, now within the new
  // height.
  seen_ = nullptr;
  Host().Pin(0, 0, top, covered);
}

void AboveKeyboard::BringIntoSight(const SceneObject& field) {
  constexpr float kBetween = 16, kTime = 0.2f;
  auto* view = Get<ScrollView>();
  const Rect shown = Host().WorldRect(), typed = field.WorldRect();
  float end = typed.y;
  for (const SceneObject* row : view->content->Children())
    if (row->ActiveSelf()) end = std::min(end, row->WorldRect().y);
  const bool fitsAll = typed.Top() - end <= shown.height - 2 * kBetween;
  // The smaller of two ways: what lifts the end of the form above the lower edge, and what the
  // field can rise before it meets the upper one.
  const float way = std::min(shown.y + kBetween - (fitsAll ? end : typed.y),
                             shown.Top() - kBetween - typed.Top());
  const float room = view->content->Height() - shown.height;
  if (way <= 0 || room <= 0) return;
  const float from = view->Position().y;
  moving_ = Tween::Number(
      from, std::max(0.f, from - way / room), kTime,
      Bind(this, [view = Ref<ScrollView>(view)](float y) { view->SetPosition({0, y}); }));
}
