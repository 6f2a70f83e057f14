/*
 * A tap on an image opens a node with the same sprite, fitted to commonSize. There, pointer events
 * become calls of Zoom and Move: Zoom changes the scale and ends in Move, which keeps the offset
 * within bounds.
 */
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
  // A sprite of 1000 by 400 becomes 500 by 200 at commonSize 500; smaller ones are enlarged.
  if (longest > 0) node->targetImg->Host().SetSize(size * (commonSize / longest));
}

void ImageEnlargeNode::OnPointer(PointerEvent& event) {
  if (event.kind == kWheel) {
    constexpr float kNotch = 250;
    return Zoom(event.wheel.y * kNotch, event.position);
  }
  if (event.kind == kDrag) return Move(event.delta);
  const auto& fingers = Pointers::Fingers();
  if (event.kind != kPinch || fingers.size() != 2) return;
  const float now = Distance(fingers[0].position, fingers[1].position);
  // The pinch is a ratio, so now - now / pinch is the change in distance: 300 apart at 1.5 gives
  // 100, which adds 0.1 to the scale. The zoom is about the middle before this move, and Move then
  // follows the fingers.
  Zoom(now - now / event.pinch, event.position - event.delta);
  Move(event.delta);
}

void ImageEnlargeNode::Zoom(float apart, Vec2 middle) {
  SceneObject& picture = targetImg->Host();
  // Taken before the scale changes; afterwards the same local point lies elsewhere, and the
  // difference is moved back.
  const Vec2 under = picture.ToLocal(middle);
  picture.SetScale({std::clamp(picture.Scale().x + scaleRatio.x * apart, 1.0f, 3.0f),
                    std::clamp(picture.Scale().y + scaleRatio.y * apart, 1.0f, 3.0f)});
  Move(middle - picture.ToWorld(under));
}

void ImageEnlargeNode::Move(Vec2 way) {
  SceneObject& picture = targetImg->Host();
  const Vec2 screen = Host().Size(), size = picture.Size(), scale = picture.Scale();
  // A picture 500 wide at scale 3 on a screen 1080 wide may move 210 each way. One that fits the
  // screen gets 0 and stays in the middle.
  const Vec2 most{std::max(0.f, size.x * scale.x - screen.x) / 2,
                  std::max(0.f, size.y * scale.y - screen.y) / 2};
  const Vec2 place = picture.Offset() + way;
  picture.SetOffset({std::clamp(place.x, -most.x, most.x), std::clamp(place.y, -most.y, most.y)});
}
