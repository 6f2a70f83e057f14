/*
 * On waking, makes its object one canvas wide and one and a half high and lifts it by 36; the
 * children are shifted back by as much unless isBackGround is set.
 */
#include "ui/MaskSize.h"

EXPOSE(MaskSize, isBackGround)

void MaskSize::OnWake() {
  HOTFIX();
  constexpr float kRaised = 36;
  const Vec2 canvas = Stage::CanvasSize();
  SceneObject& mask = Host();
  mask.SetSize({canvas.x, canvas.y * 1.5f});
  mask.SetPosition({0, kRaised});
  if (isBackGround) return;
  for (SceneObject* child : mask.Children())
    child->SetPosition(child->Position() - Vec2{0, kRaised});
}
