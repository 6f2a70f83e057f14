#include "ui/ImageEnlarge.h"

#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(ImageEnlarge, commonSize)
EXPOSE(ImageEnlargeNode, targetImg, scaleRatio, OpenImageEnlargeNode)

void ImageEnlarge::OnStart() {
  PointerListener::Get(this)->onClick.Add(this, [this] {
    if (auto* image = Get<Image>())
      ImageEnlargeNode::OpenImageEnlargeNode(image->GetSprite(), commonSize);
  });
}

void ImageEnlargeNode::OpenImageEnlargeNode(const SpriteRef& sprite, float commonSize) {
  if (!sprite) return;
  auto* node = NodeManager::OpenFloatNode<ImageEnlargeNode>();
  if (!node) return;
  node->targetImg->SetSprite(sprite);
  const Vec2 size = sprite->Size();
  const float longest = std::max(size.x, size.y);
  if (longest > 0) node->targetImg->Host().SetSize(size * (commonSize / longest));
}

void ImageEnlargeNode::OnPointer(PointerEvent& event) {
  if (event.kind == kWheel) {
    constexpr float kNotch = 250;
    Zoom(event.wheel.y * kNotch);
    return;
  }
  const auto& fingers = Pointers::Fingers();
  if (fingers.size() != 2) return;
  const float now = Distance(fingers[0].position, fingers[1].position);
  Zoom(now - now / event.pinch);
}

void ImageEnlargeNode::Zoom(float apart) {
  SceneObject& picture = targetImg->Host();
  picture.SetScale({std::clamp(picture.Scale().x + scaleRatio.x * apart, 1.0f, 3.0f),
                    std::clamp(picture.Scale().y + scaleRatio.y * apart, 1.0f, 3.0f)});
}
