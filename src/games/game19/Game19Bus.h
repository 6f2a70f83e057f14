#pragma once
#include "engine/draw/Image.h"
#include "game/kit/SingleGameBase.h"

namespace game19 {

// A bus from the side. Whoever is aboard can look out of its windows.
class Game19Bus : public Component {
  COMPONENT(Game19Bus, Component)
 public:
  Ref<Image> body;
  Ref<SceneObject> seats, leftLeaf, rightLeaf;

  // Empty, with its doors open or closed.
  void Show(const SpriteRef& paint, bool isOpen);
  void Close();
  // So many of a kind, one after the other.
  void LookOut(const SpriteRef& animal, int count);

  static constexpr float kClosing = 0.3f;
};

}  // namespace game19
