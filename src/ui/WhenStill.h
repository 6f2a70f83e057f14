#pragma once
#include "ui/PageManager.h"

// What closes by an animation is through when that plays no longer, however it came to an end: one
// that was stopped runs no end action. `end` may find its work done by then.
template <class Animation>
Routine AwaitStill(Ref<Animation> animation, Action end) {
  co_await Until([animation] { return !animation || !animation->IsPlaying(); });
  end();
}

template <class Animation>
void WhenStill(Animation* animation, Action end) {
  (void)PageManager::Instance().Start(AwaitStill(Ref<Animation>(animation), std::move(end)));
}
