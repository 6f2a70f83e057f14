#pragma once
#include <vector>

#include "engine/Engine.h"

// The dark over a game from which single pieces stand out, with whatever lies on them. Only these
// can be touched, or nothing.
class TeachingVeil : public Image {
  COMPONENT(TeachingVeil, Image)
 public:
  Optional<SceneObject> game;

  void Show(std::vector<Ref<SceneObject>> lit, bool isLitTouched);
  void Hide();
  bool IsShown() const { return isShown_; }

  // A finger goes through where a piece is lit.
  bool IsOpaqueAt(Vec2 local) override;

 private:
  void AddWhatLiesOn(SceneObject& object, size_t count, bool& isInFront);

  std::vector<Ref<SceneObject>> lit_;
  bool isLitTouched_ = false, isShown_ = false;
};
