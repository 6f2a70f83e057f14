/*
 * Paints a bus, moves its door leaves and seats animals at four windows. Show sets the leaves and
 * empties the seats, so it comes before the other two. Close then animates the leaves, while
 * LookOut only adds animals and removes none.
 */
#include "games/game19/Game19Bus.h"

#include "engine/motion/Tween.h"

namespace game19 {

EXPOSE(Game19Bus, body, seats, leftLeaf, rightLeaf)

namespace {
constexpr float kOpenLeaf = 0.32f;  // as parts of its width
constexpr int kWindows = 4;
}  // namespace

void Game19Bus::Show(const SpriteRef& paint, bool isOpen) {
  body->SetSprite(paint);
  seats->DestroyChildren();
  for (const auto& leaf : {leftLeaf, rightLeaf}) leaf->SetScale({isOpen ? kOpenLeaf : 1, 1});
}

void Game19Bus::Close() {
  for (const auto& leaf : {leftLeaf, rightLeaf})
    Tween::Scale(*leaf, 1, kClosing).With(Ease::InOutQuad);
}

void Game19Bus::LookOut(const SpriteRef& animal, int count) {
  constexpr float kWindow = 116, kApart = 24, kHidden = -80;
  for (int i = 0; i < count; ++i) {
    const int window = i % kWindows;
    // With 6 animals, windows 0 and 1 hold two each and the others one. Up to 8 get places of
    // their own.
    const bool isShared = window + kWindows < count;
    SceneObject* seat = SceneObject::Create("seat", &*seats);
    auto* image = seat->Add<Image>();
    image->SetSprite(animal);
    image->SetNativeSize();
    seat->SetScale(isShared ? 0.46f : 0.62f);
    const float aside = !isShared ? 0 : i < kWindows ? -kApart : kApart;
    // The middles of the windows lie at -174, -58, 58 and 174.
    const Vec2 place{(static_cast<float>(window) - 1.5f) * kWindow + aside,
                     isShared ? -16.f : -28.f};
    Tween::Position(*seat, place, 0.25f)
        .From(place + Vec2{0, kHidden})
        .With(Ease::OutBack)
        .Delay(0.05f * static_cast<float>(i));
  }
}

}  // namespace game19
