/*
 * Places invisible sheets that take touches. Cover and CoverBelow each keep a sheet of their own
 * inside the object and switch it on and off, while TakeSecondTap moves one shared sheet to the
 * finger and gives it 0.3 seconds. Handles compares the clock with until_ to decide whether a
 * sheet takes anything.
 */
#include "ui/TouchBlocker.h"

#include "engine/input/Pointer.h"

EXPOSE(TouchBlocker)

namespace {
// Made when it is first wanted.
SceneObject* SheetOf(SceneObject& object, const char* name, bool isWanted) {
  SceneObject* sheet = object.Find(name);
  if (!sheet && isWanted) {
    sheet = SceneObject::Create(name, &object);
    sheet->SetIgnoresLayout(true);
    // Covers the screen wherever the panel is on its way.
    const Vec2 beyond = Stage::CanvasSize();
    sheet->Pin(-beyond.x, -beyond.x, -beyond.y, -beyond.y);
    sheet->Add<TouchBlocker>();
  }
  if (sheet) sheet->SetActive(isWanted);
  return sheet;
}
}  // namespace

void TouchBlocker::Cover(SceneObject& object, bool isCovered) {
  if (SceneObject* sheet = SheetOf(object, "TouchBlocker", isCovered)) sheet->SetLast();
}

void TouchBlocker::CoverBelow(SceneObject& object, bool isCovered) {
  if (SceneObject* sheet = SheetOf(object, "TouchBlockerBelow", isCovered)) sheet->SetFirst();
}

void TouchBlocker::TakeSecondTap() {
  constexpr double kDoubleTap = 0.3;
  constexpr float kReach = 100;
  for (const Pointers::Finger& finger : Pointers::Fingers()) {
    if (!finger.up) continue;
    SceneObject* sheet = Stage::Tips().Find("SecondTap");
    if (!sheet) {
      sheet = SceneObject::Create("SecondTap", &Stage::Tips());
      sheet->SetSize({2 * kReach, 2 * kReach});
      sheet->Add<TouchBlocker>();
    }
    sheet->SetLast();
    sheet->SetWorldPosition(finger.position);
    sheet->Get<TouchBlocker>()->until_ = Clock::RealTime() + kDoubleTap;
  }
}

// until_ starts at infinity, so the sheets of Cover and CoverBelow don't run out. The one for
// second taps stays where it is but handles nothing once its time is over.
unsigned TouchBlocker::Handles() const { return Clock::RealTime() < until_ ? kAllPointer : 0; }
