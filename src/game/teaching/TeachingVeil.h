#pragma once
#include <vector>

#include "engine/Engine.h"

// The dark over a game from which single pieces stand out, with whatever lies on them. Some of
// these can be touched; nothing else can.
class TeachingVeil : public Image {
  COMPONENT(TeachingVeil, Image)
 public:
  Optional<SceneObject> game;

  void Show(std::vector<Ref<SceneObject>> lit, std::vector<Ref<SceneObject>> touched);
  void Hide();
  bool IsShown() const { return isShown_; }

  // A finger goes through where a piece can be touched.
  bool IsOpaqueAt(Vec2 local) override;

 private:
  // Those of the pieces that have been drawn before lie in `below`.
  void AddWhatLiesOn(SceneObject& object, const std::vector<Ref<SceneObject>>& pieces,
                     std::vector<SceneObject*>& below);

  std::vector<Ref<SceneObject>> lit_, touched_;
  bool isShown_ = false;
};
