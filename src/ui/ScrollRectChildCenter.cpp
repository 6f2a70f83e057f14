/*
 * Brings one item of a scroll view to the middle and keeps it there. Each frame `OnAnimate` takes
 * one branch: a drag stops the glide and sets `isChecking_`, a running glide is stepped, a list
 * being checked is snapped once it is slow, and one at rest is centred again if its content has
 * changed size. `SetCenter`, `OnPointer` and `Snap` choose `currentCenter`, clear `isChecking_`
 * and leave the rest to `glide_`. `Report` comes last, so listeners hear of the places of this
 * frame.
 */
#include "ui/ScrollRectChildCenter.h"

#include "engine/controls/LayoutGroup.h"
#include "ui/ScrollRectCircle.h"

EXPOSE(ScrollRectChildCenter, moveTime, minSpeed, fadeTo, currentCenter, Init, Settle,
       onItemChanged, (SetCenter, SceneObject*), (SetCenter, std::string_view))

ScrollView* ScrollRectChildCenter::List() const {
  auto* list = Get<ScrollView>();
  return list && list->content ? list : nullptr;
}

ItemStrip ScrollRectChildCenter::Strip(const ScrollView& list) const {
  return {list.viewport ? *list.viewport : Host(), *list.content, list.horizontal};
}

void ScrollRectChildCenter::OnEnable() { Init(); }

void ScrollRectChildCenter::Init() {
  // A fresh `Look` holds NAN, which equals nothing, so the next `Report` that gets as far as
  // comparing tells every item even if nothing has moved.
  told_ = {};
  isChecking_ = true;
  if (const ScrollView* list = List()) MakeRoom(*list);
}

void ScrollRectChildCenter::MakeRoom(const ScrollView& list) const {
  SceneObject& content = *list.content;
  auto* group = content.Get<LayoutGroup>();
  const SceneObject *first = nullptr, *last = nullptr;
  for (int i = 0; i < content.ChildCount(); ++i) {
    if (!content.Child(i)->ActiveSelf()) continue;
    last = content.Child(i);
    if (!first) first = last;
  }
  if (!group || !first) return;
  const ItemStrip strip = Strip(list);
  const float view = strip.Along(list.viewport ? list.viewport->Size() : Host().Size());
  const auto room = [&](const SceneObject& item) {
    // Half of what the item leaves free: in a view of 500 an item of 100 needs 200 before it. One
    // larger than the view needs none.
    return std::max(0.0f, (view - strip.Along(item.Size())) / 2);
  };
  float& before = list.horizontal ? group->left : group->top;
  float& after = list.horizontal ? group->right : group->bottom;
  // This runs on every frame of a glide, so the layout is only told when a padding really differs.
  if (before == room(*first) && after == room(*last)) return;
  before = room(*first);
  after = room(*last);
  group->Changed();
}

void ScrollRectChildCenter::SetCenter(std::string_view itemName) {
  if (const ScrollView* list = List()) SetCenter(list->content->Find(itemName));
}

void ScrollRectChildCenter::SetCenter(SceneObject* goCenter) {
  ScrollView* list = List();
  if (!list || !goCenter || goCenter->Parent() != list->content.Get()) return;
  ItemStrip strip = Strip(*list);
  if (!goCenter->ActiveSelf()) {
    // The one before goes first: with 31 hidden, 30 is taken.
    SceneObject* before = strip.Neighbour(*goCenter, -1);
    goCenter = before ? before : strip.Neighbour(*goCenter, 1);
    if (!goCenter) return;
  }
  currentCenter = goCenter;
  isChecking_ = false;
  if (Get<ScrollRectCircle>()) {
    // As many items on both sides.
    const int middle = list->content->ChildCount() / 2;
    // Of seven items the middle is 3: one at 5 sends two from the front to the end, one at 1
    // brings two from the end to the front.
    const bool firstToEnd = goCenter->SiblingIndex() > middle;
    while (goCenter->SiblingIndex() != middle) strip.Turn(firstToEnd);
  }
  MakeRoom(*list);
  list->Stop();
  strip.SetOffset(*goCenter, 0);
  size_ = list->content->Size();
  // Held there for a while: the layout may still find its size.
  glide_.Begin(strip, *goCenter, moveTime);
}

void ScrollRectChildCenter::Settle() {
  if (ScrollView* list = List(); list && isChecking_) Snap(*list);
}

// One notch is one item; the list alone would roll further. A touchpad sends parts of notches.
void ScrollRectChildCenter::OnPointer(PointerEvent& event) {
  ScrollView* list = List();
  if (!list || list->IsDragged()) return;
  list->Stop();
  const ItemStrip strip = Strip(*list);
  // A horizontal list prefers the sideways wheel. The other one has its sign turned, so that above
  // 0 means a later item.
  notches_ += list->horizontal && event.wheel.x != 0 ? event.wheel.x : -event.wheel.y;
  // During a glide it counts from the item aimed at, so two quick notches go two items on.
  SceneObject* item = currentCenter && !isChecking_ ? currentCenter.Get() : strip.Nearest();
  // Only whole notches are used up: 1.5 moves one item and leaves 0.5 for the next event. At the
  // end of the list they are spent without moving.
  for (; item && std::abs(notches_) >= 1; notches_ -= std::copysign(1.0f, notches_))
    if (SceneObject* next = strip.Neighbour(*item, notches_ > 0 ? 1 : -1)) item = next;
  if (!item) return;
  isChecking_ = false;
  // A part of a notch does not begin a running glide anew.
  if (item == currentCenter && glide_.IsRunning()) return;
  currentCenter = item;
  glide_.Begin(strip, *item, moveTime);
}

void ScrollRectChildCenter::OnAnimate() {
  ScrollView* list = List();
  if (!list) return;
  if (list->IsDragged()) {
    glide_.Stop();
    isChecking_ = true;
  } else if (glide_.IsRunning()) {
    // Items may still change size during the glide, and the list's own speed must not work against
    // it.
    MakeRoom(*list);
    list->Stop();
    glide_.Step(Strip(*list), Clock::Delta());
  } else if (isChecking_) {
    if (!IsRolling(*list)) Snap(*list);
  } else if (size_ != list->content->Size()) {
    SetCenter(currentCenter.Get());  // items were hidden or shown
  }
  size_ = list->content->Size();
  Report(*list);
}

bool ScrollRectChildCenter::IsRolling(const ScrollView& list) {
  if (list.content->ChildCount() == 0) return false;
  const ItemStrip strip = Strip(list);
  const float place = strip.Offset(*list.content->Child(0));
  // Kept up to date on each call, also when the speed decides, or the next comparison would be
  // with an old place.
  const bool moved = std::exchange(lastPlace_, place) != place;
  const float speed = strip.Along(list.Speed());
  // With a `minSpeed` of 600, a speed of -700 still rolls and -500 does not. At speed 0 something
  // else may be moving the list, so it must lie still from one call to the next.
  return speed != 0 ? std::abs(speed) >= minSpeed : moved;
}

void ScrollRectChildCenter::Snap(ScrollView& list) {
  isChecking_ = false;
  MakeRoom(list);
  const ItemStrip strip = Strip(list);
  SceneObject* nearest = strip.Nearest();
  // Null when there is no item, so no old selection is left behind.
  currentCenter = nearest;
  if (!nearest) return;
  list.Stop();
  glide_.Begin(strip, *nearest, moveTime);
}

void ScrollRectChildCenter::Report(const ScrollView& list) {
  const SceneObject& content = *list.content;
  if ((onItemChanged.IsEmpty() && fadeTo == 1) || content.ChildCount() < 2) return;
  const ItemStrip strip = Strip(list);
  const bool isMoved = list.IsDragged() || isChecking_;
  const Look now{strip.Offset(*content.Child(0)), content.Size(), content.ChildCount(), isMoved};
  if (now == told_) return;
  told_ = now;
  for (SceneObject* item : content.Children()) {
    if (!item->IsAlive()) continue;
    // One that only passes the middle has not arrived.
    const float distance = strip.Distance(*item);
    if (fadeTo < 1) item->SetOpacity(std::max(1 - distance, fadeTo));
    const bool isPassing = isMoved || item != currentCenter;
    // Exactly 0 is kept for the selected item of a list at rest; any other that lies right in the
    // middle is told as 0.001.
    onItemChanged(*item, isPassing ? std::max(distance, 0.001f) : distance);
  }
}
