#pragma once
#include "engine/Engine.h"
#include "engine/input/Pointer.h"
#include "ui/Node.h"

// Shows the picture of its object large when that is tapped.
class ImageEnlarge : public Component {
  COMPONENT(ImageEnlarge, Component)
 public:
  // Of the square that the picture is fitted into.
  float commonSize = 500;
  void OnStart() override;
};

// One picture, large; two fingers or the mouse wheel zoom it up to three times its size, and one
// finger moves it then.
class ImageEnlargeNode : public Node {
  COMPONENT(ImageEnlargeNode, Node)
 public:
  Ref<Image> targetImg;
  // For each unit that the fingers move apart.
  Vec3 scaleRatio{0.001f, 0.001f, 0.001f};

  static void OpenImageEnlargeNode(const SpriteRef& sprite, float commonSize);

  unsigned Handles() const override { return kPinch | kWheel | kBeginDrag | kDrag; }
  void OnPointer(PointerEvent& event) override;

 private:
  // What lies under `middle` stays there.
  void Zoom(float apart, Vec2 middle);
  // As far as something of it lies beyond the edge.
  void Move(Vec2 way);
};
