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

unsigned TouchBlocker::Handles() const { return kAllPointer; }
