/*
 * Darkens the game while chosen pieces stand out from the dark. Show collects the pieces and
 * whatever lies fully on them by walking the scene tree, lifts them and fades in. Touches are
 * filtered separately, against the world rectangles of the touchable pieces.
 */
#include "game/teaching/TeachingVeil.h"

#include <algorithm>

#include "engine/draw/SceneRenderer.h"
#include "engine/motion/Tween.h"

EXPOSE(TeachingVeil, Hide, IsShown)

void TeachingVeil::Show(std::vector<Ref<SceneObject>> lit, std::vector<Ref<SceneObject>> touched) {
  lit_ = lit;
  touched_ = std::move(touched);
  std::vector<SceneObject*> below;
  if (game) AddWhatLiesOn(*game, lit, below);
  SetActive(true);
  Host().SetTakesTouches(true);
  SceneRenderer::Lift(Host(), lit_);
  // A veil that is already up takes new pieces without fading in from nothing again.
  if (!std::exchange(isShown_, true)) Tween::Opacity(Host(), 1, 0.2f).From(0);
}

// Signs on a board's cells are often no children of these.
void TeachingVeil::AddWhatLiesOn(SceneObject& object, const std::vector<Ref<SceneObject>>& pieces,
                                 std::vector<SceneObject*>& below) {
  for (SceneObject* child : object.Children()) {
    if (!child->IsActive()) continue;
    // A listed piece is already in lit_, so its subtree isn't walked; what the walk meets after it
    // is measured against it.
    if (std::find(pieces.begin(), pieces.end(), child) != pieces.end()) {
      below.push_back(child);
      continue;
    }
    const Rect area = child->WorldRect();
    const auto lies = [&](const SceneObject* piece) {
      const Rect around = piece->WorldRect();
      return area.x >= around.x && area.y >= around.y && area.Right() <= around.Right() &&
             area.Top() <= around.Top();
    };
    // An object without area can't lie on a piece, but its children may, so the walk goes on into
    // it.
    if (area.width > 0 && area.height > 0 && std::any_of(below.begin(), below.end(), lies))
      lit_.emplace_back(child);
    else
      AddWhatLiesOn(*child, pieces, below);
  }
}

void TeachingVeil::Hide() {
  if (!std::exchange(isShown_, false)) return;
  Host().SetTakesTouches(false);
  Tween::Opacity(Host(), 0, 0.12f).Then(Bind(this, [this] { SetActive(false); }));
}

bool TeachingVeil::IsOpaqueAt(Vec2 local) {
  const Vec2 place = Host().ToWorld(local);
  return std::none_of(touched_.begin(), touched_.end(), [&](const Ref<SceneObject>& piece) {
    return piece && piece->WorldRect().Contains(place);
  });
}
