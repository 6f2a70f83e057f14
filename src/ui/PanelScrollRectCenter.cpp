/*
 * Moves a strip of panels with the finger, by call or by timer, and ends each move with one of
 * them in the middle. OnPointer hands the drag to its three handlers, OnEndDrag picks a panel, and
 * SetCenter starts the glide that OnAnimate steps. `finger_` is -1 while no drag is followed, and
 * the timer moves nothing until then.
 */
#include "ui/PanelScrollRectCenter.h"

EXPOSE(PanelScrollRectCenter, vertical, horizontal, defaultFirst, isAutoLoop, isCircle,
       loopTimeSpace, dragThresholdTime, speed, content, currentIndex, SetCenter, GetCenter,
       onValueChanged, onItemChanged)

SceneObject* PanelScrollRectCenter::GetCenter() const {
  return content ? Strip().Nearest() : nullptr;
}

bool PanelScrollRectCenter::SetCenter(SceneObject* center, bool isPlayAnimation) {
  if (!content || content->ChildCount() == 0) return false;
  if (!center) center = content->Child(0);
  // Cleared only once there are panels, so OnAnimate keeps trying while `content` is empty.
  isNew_ = false;
  ItemStrip strip = Strip();
  if (isPlayAnimation) {
    // A speed of 10 gives 0.1 seconds. The finger's speed is used up here, so the next glide of
    // the timer doesn't inherit it.
    glide_.Begin(strip, *center, speed > 0 ? 1.0f / static_cast<float>(speed) : 0,
                 std::exchange(pullSpeed_, NAN));
  } else {
    glide_.Stop();
    strip.SetOffset(*center, 0);
  }
  currentIndex = center->SiblingIndex();
  onItemChanged(*center);
  return true;
}

void PanelScrollRectCenter::OnEnable() {
  const bool wasPulled = std::exchange(finger_, -1) >= 0;  // hidden in the midst of it
  // A strip hidden during a drag stands between two panels, so it is centred even without
  // `defaultFirst`.
  isNew_ = defaultFirst || wasPulled;
  nextAt_ = Clock::RealTime() + loopTimeSpace;
}

void PanelScrollRectCenter::OnAnimate() {
  if (!content) return;
  if (isNew_) SetCenter(GetCenter(), false);
  if (!content) return;  // whoever was told has closed it
  glide_.Step(Strip(), Clock::Delta());
  // Averages the speed over frames: 20 units in 0.02 seconds are 1000 a second, which lifts 0 to
  // 500 and then to 750. A finger that rests halves it each frame.
  if (finger_ >= 0 && Clock::RealDelta() > 0)
    pullSpeed_ = Lerp(pullSpeed_, std::exchange(way_, 0) / Clock::RealDelta(), 0.5f);
  if (isAutoLoop && finger_ < 0 && Clock::HasCome(nextAt_)) Advance();
}

void PanelScrollRectCenter::Advance() {
  nextAt_ = Clock::RealTime() + loopTimeSpace;
  const int count = content->ChildCount();
  // The first panel is put behind the last, which shifts the current one down by one: of five,
  // index 4 becomes 3 and the next panel is at 4. Without `isCircle` the modulo below leads back
  // to index 0.
  if (isCircle && count > 1 && currentIndex == count - 1) {
    Strip().Turn(true);
    --currentIndex;
  }
  for (int i = 1; i <= count; ++i) {
    SceneObject* next = content->Child((currentIndex + i) % count);
    if (!next->ActiveSelf()) continue;
    SetCenter(next, true);
    return;
  }
}

// ---- The finger ---------------------------------------------------------------------------------

void PanelScrollRectCenter::OnPointer(PointerEvent& event) {
  if (event.kind == kBeginDrag) {
    OnBeginDrag(event);
    if (!event.refused) Pointers::TakeDrag(event.finger, Host());
  } else if (event.kind == kDrag) {
    OnDrag(event);
  } else {
    OnEndDrag(event);
  }
}

void PanelScrollRectCenter::OnBeginDrag(PointerEvent& event) {
  const Vec2 way = Host().ToLocal(event.position) - Host().ToLocal(event.pressPosition);
  // A way of (30, 10) counts as sideways and (10, 30) as upright; a tie is sideways. What doesn't
  // fit the strip's direction is refused, and OnPointer then doesn't take the drag.
  const bool sideways = std::abs(way.x) >= std::abs(way.y);
  if (!content || (way != Vec2{} && !(sideways ? horizontal : vertical))) {
    event.refused = true;
    return;
  }
  // `finger_` keeps the first finger, and the other handlers pass over events of a second one.
  if (finger_ >= 0) return;  // one finger is enough
  finger_ = event.finger;
  startDragTime = Clock::RealTime();
  dragged_ = GetCenter();
  lastWay_ = way_ = pullSpeed_ = 0;
  glide_.Stop();
}

void PanelScrollRectCenter::OnDrag(PointerEvent& event) {
  if (event.finger != finger_ || !content) return;
  ItemStrip strip = Strip();
  const float way =
      strip.Along(Host().ToLocal(event.position) - Host().ToLocal(event.position - event.delta));
  if (way == 0) return;
  lastWay_ = way;
  way_ += way;
  strip.Move(way);
  if (isCircle) TurnRound(way);
  if (onValueChanged.IsEmpty()) return;
  // A handler may destroy panels while they are being told, hence the check.
  for (SceneObject* panel : content->Children())
    if (panel->IsAlive()) onValueChanged(*panel, strip.Distance(*panel));
}

// The panel that is far behind comes back in front.
void PanelScrollRectCenter::TurnRound(float way) {
  const int count = content->ChildCount();
  if (count < 2) return;
  ItemStrip strip = Strip();
  // Moving left, or up in a vertical strip, uses up the panels at the end, so the first one goes
  // there. It must be more than its own size from the middle: a panel of 900 turns beyond 900.
  const bool firstToEnd = horizontal ? way < 0 : way > 0;
  const SceneObject& behind = *content->Child(firstToEnd ? 0 : count - 1);
  if (std::abs(strip.Offset(behind)) > strip.Along(behind.Size())) strip.Turn(firstToEnd);
}

void PanelScrollRectCenter::OnEndDrag(PointerEvent& event) {
  if (event.finger != finger_) return;
  finger_ = -1;
  nextAt_ = Clock::RealTime() + loopTimeSpace;
  SceneObject* current = GetCenter();
  if (!current) return;
  // A flick takes one panel, also one that was so long that the next panel is in the middle.
  const bool isFlick = Clock::RealTime() - startDragTime < dragThresholdTime;
  // If another panel has come to the middle, the flick has already taken its one panel. At the end
  // of the strip there is no neighbour and the current panel glides back.
  if (isFlick && lastWay_ != 0 && current == dragged_.Get()) {
    const bool isNext = horizontal ? lastWay_ < 0 : lastWay_ > 0;
    if (SceneObject* next = Strip().Neighbour(*current, isNext ? 1 : -1)) current = next;
  }
  SetCenter(current, true);
}
