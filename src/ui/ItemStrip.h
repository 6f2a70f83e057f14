#pragma once
#include "engine/Engine.h"

// A row or a column of items behind a view that shows one of them in its middle. What wheels,
// carousels and pagers share: which item is nearest, how the strip gets one to the middle, and how
// it turns round so that it never ends.
class ItemStrip {
 public:
  // The items are the children of `content`, which lies somewhere below `view`.
  ItemStrip(SceneObject& view, SceneObject& content, bool horizontal)
      : view_(&view), content_(&content), horizontal_(horizontal) {}

  // The middle of an item as an object above it sees it.
  static Vec2 MiddleIn(const SceneObject& above, const SceneObject& item);

  float Along(Vec2 v) const { return horizontal_ ? v.x : v.y; }
  // From the middle of the view to that of the item; exactly 0 when it lies there.
  float Offset(const SceneObject& item) const;
  // The same in sizes of the item, at most 1.
  float Distance(const SceneObject& item) const;
  // Moves the strip.
  void SetOffset(const SceneObject& item, float offset);
  void Move(float way);

  // Of those that are shown; of two equally near the first one. Null when none is shown.
  SceneObject* Nearest() const;
  // The next one that is shown, or null.
  SceneObject* Neighbour(const SceneObject& item, int step) const;
  // Takes the first item to the end, or the last one to the front; the others stay where they are.
  void Turn(bool firstToEnd);

 private:
  SceneObject *view_, *content_;
  bool horizontal_;
};

// Brings an item to the middle of its strip, softly, wherever the strip lies by then.
class StripGlide {
 public:
  // `speed`: that of the strip when it is let go, so that it neither leaps nor halts. Without one
  // it sets off fast.
  void Begin(const ItemStrip& strip, SceneObject& item, float seconds, float speed = NAN);
  // False once the item has arrived, or is gone or hidden.
  bool Step(ItemStrip strip, float passed);
  void Stop() { item_ = nullptr; }
  bool IsRunning() const { return item_ && item_->ActiveSelf(); }

 private:
  Ref<SceneObject> item_;
  float from_ = 0, push_ = 0, seconds_ = 0, time_ = 0;
};
