#include "game/teaching/TeachingVeil.h"

#include <algorithm>

#include "engine/draw/SceneRenderer.h"
#include "engine/motion/Tween.h"

EXPOSE(TeachingVeil, Hide, IsShown)

void TeachingVeil::Show(std::vector<Ref<SceneObject>> lit, bool isLitTouched) {
  lit_ = std::move(lit);
  isLitTouched_ = isLitTouched;
  bool isInFront = false;
  if (game) AddWhatLiesOn(*game, lit_.size(), isInFront);
  SetActive(true);
  Host().SetTakesTouches(true);
  SceneRenderer::Lift(Host(), lit_);
  if (!std::exchange(isShown_, true)) Tween::Opacity(Host(), 1, 0.2f).From(0);
}

// Signs on a board's cells are often no children of these.
void TeachingVeil::AddWhatLiesOn(SceneObject& object, size_t count, bool& isInFront) {
  for (SceneObject* child : object.Children()) {
    if (!child->IsActive()) continue;
    const auto end = lit_.begin() + static_cast<std::ptrdiff_t>(count);
    if (std::find(lit_.begin(), end, child) != end) {
      isInFront = true;
      continue;
    }
    const Rect area = child->WorldRect();
    const auto lies = [&](const Ref<SceneObject>& piece) {
      const Rect around = piece->WorldRect();
      return area.x >= around.x && area.y >= around.y && area.Right() <= around.Right() &&
             area.Top() <= around.Top();
    };
    if (isInFront && area.width > 0 && area.height > 0 && std::any_of(lit_.begin(), end, lies))
      lit_.emplace_back(child);
    else
      AddWhatLiesOn(*child, count, isInFront);
  }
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
