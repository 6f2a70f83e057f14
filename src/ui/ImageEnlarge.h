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

// One picture, large; two fingers or the mouse wheel zoom it up to three times its size.
class ImageEnlargeNode : public Node {
  COMPONENT(ImageEnlargeNode, Node)
 public:
  Ref<Image> targetImg;
  // For each unit that the fingers move apart.
  Vec3 scaleRatio{0.001f, 0.001f, 0.001f};

  static void OpenImageEnlargeNode(const SpriteRef& sprite, float commonSize);

  unsigned Handles() const override { return kPinch | kWheel; }
  void OnPointer(PointerEvent& event) override;

 private:
  void Zoom(float apart);
};
