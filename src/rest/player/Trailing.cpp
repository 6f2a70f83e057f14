/*
 * Draws a fading speck wherever a drag passes, from a pool that grows only while all its specks
 * are still visible.
 */
#include "rest/player/Trailing.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "ui/PointerListenerContainDrag.h"

EXPOSE(Trailing, item, isDrog)

void Trailing::OnStart() {
  PointerListenerContainDrag::Get(this)->onDrag.Add(
      this, [this](SceneObject&, PointerEvent& event) { Draw(event.position); });
}

// Those that have faded are used again.
void Trailing::Draw(Vec2 position) {
  constexpr float kFading = 0.9f;
  isDrog = true;
  auto free = std::ranges::find_if(items, [](const auto& each) { return !each->ActiveSelf(); });
  if (free == items.end()) free = items.insert(items.end(), item->Clone(&Host()));
  SceneObject& speck = **free;
  speck.SetActive(true);
  speck.SetPosition(Host().ToLocal(position));
  Tween::Scale(speck, 0.2f, kFading).From(1.f);
  Tween::Opacity(speck, 0, kFading).From(1.f).Then(Bind(&speck, [&speck] {
    // Switching it off is what makes it free for the next Draw. The reference is to the object
    // itself, so it holds when items grows.
    speck.SetActive(false);
  }));
}
