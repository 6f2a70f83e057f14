/*
 * Checks the scroll position each frame and, beyond the limits, moves items from one end to the
 * other until it is within them again. During a drag nothing is moved.
 */
#include "ui/ScrollRectCircle.h"

#include "ui/ItemStrip.h"

EXPOSE(ScrollRectCircle, limitPosition, scrollRect, isDraging)

void ScrollRectCircle::OnWake() {
  if (!scrollRect) scrollRect = Get<ScrollView>();
}

void ScrollRectCircle::OnAnimate() {
  if (!scrollRect || !scrollRect->content) return;
  const ScrollView& list = *scrollRect;
  isDraging = list.IsDragged();
  const int count = list.content->ChildCount();
  if (isDraging || count < 4) return;
  SceneObject& view = list.viewport ? *list.viewport : list.Host();
  ItemStrip strip(view, *list.content, list.horizontal);
  if (strip.Along(list.content->Size()) < 2 * strip.Along(view.Size())) return;
  // A fast list passes several items in one frame.
  for (int i = 0; i < count; ++i) {
    // Read anew for each item, as every turn shifts it; `count` bounds the turns in one frame.
    const float place = strip.Along(list.Position());
    const bool low = place < limitPosition.x;
    if (!low && place <= limitPosition.y) break;
    // Below the lower limit a vertical list sends its first item to the end, a horizontal one its
    // last to the front; above the upper limit it is the reverse.
    strip.Turn(low != list.horizontal);
  }
}
