#include "ui/TouchBlocker.h"

#include "engine/input/Pointer.h"

EXPOSE(TouchBlocker)

void TouchBlocker::Cover(SceneObject& object, bool isCovered) {
  SceneObject* sheet = object.Find("TouchBlocker");
  if (!sheet && !isCovered) return;
  if (!sheet) {
    sheet = SceneObject::Create("TouchBlocker", &object);
    sheet->SetIgnoresLayout(true);
    sheet->Fill();
    sheet->Add<TouchBlocker>();
  }
  sheet->SetLast();
  sheet->SetActive(isCovered);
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

unsigned TouchBlocker::Handles() const { return Clock::RealTime() < until_ ? kAllPointer : 0; }
