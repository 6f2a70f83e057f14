#include "game/teaching/TeachingVeil.h"

#include <algorithm>

#include "engine/draw/SceneRenderer.h"
#include "engine/motion/Tween.h"

EXPOSE(TeachingVeil, Hide, IsShown)

void TeachingVeil::Show(std::vector<Ref<SceneObject>> lit, bool isLitTouched) {
  lit_ = std::move(lit);
  isLitTouched_ = isLitTouched;
  SetActive(true);
  Host().SetTakesTouches(true);
  SceneRenderer::Lift(Host(), lit_);
  if (!std::exchange(isShown_, true)) Tween::Opacity(Host(), 1, 0.2f).From(0);
}

void TeachingVeil::Hide() {
  if (!std::exchange(isShown_, false)) return;
  Host().SetTakesTouches(false);
  Tween::Opacity(Host(), 0, 0.12f).Then(Bind(this, [this] { SetActive(false); }));
}

bool TeachingVeil::IsOpaqueAt(Vec2 local) {
  if (!isLitTouched_) return true;
  const Vec2 place = Host().ToWorld(local);
  return std::none_of(lit_.begin(), lit_.end(), [&](const Ref<SceneObject>& piece) {
    return piece && piece->WorldRect().Contains(place);
  });
}
