#pragma once
#include <functional>

#include "engine/Engine.h"
#include "engine/input/Pointer.h"

// Where a finger answers by its way: from where it went down to where it is lifted, and only while
// the game takes input. Of several the last one counts: a thumb may rest there.
//
//   sky->onSwipe = [this](Vec2 way) { ChangeResult(SwipeOf(way)); };
class SwipeArea : public Component {
  COMPONENT(SwipeArea, Component)
 public:
  std::function<void(Vec2 way)> onSwipe;
  // A swipe that has begun counts for nothing any more: it was meant for another question.
  void Forget() { finger_ = -1; }

  unsigned Handles() const override { return kPress | kRelease; }
  void OnPointer(PointerEvent& event) override;
  void OnDisable() override { Forget(); }

 private:
  int finger_ = -1;
};
