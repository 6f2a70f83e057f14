/*
 * Turns raw input into events for the components of the objects under it. Input is only queued
 * until `Dispatch`, which hands it one by one to `Handle` and from there to `GoDown`, `Move`,
 * `GoUp` or `Roll`. `Hit` finds the object in front, and `Taker` climbs from there to one that
 * handles the event. Any hook may destroy objects or call `TakeDrag`, so objects are held by `Ref`
 * and the state is changed before the hook is called.
 */
#include "engine/input/Pointer.h"

#include "engine/draw/Graphic.h"
#include "engine/scene/Stage.h"
#include "engine/text/Text.h"

namespace engine {

EXPOSE_RECORD(PointerEvent, kind, finger, position, pressPosition, delta, wheel, pinch, pressed,
              cancelled)

namespace {

using Finger = Pointers::Finger;

struct Input {
  enum class Kind { Down, Move, Up, Cancel, Wheel, Run };
  Kind kind;
  int finger = 0;
  Vec2 position, wheel;
  std::function<void()> run;
};

// What the app need not know of a finger.
struct Hand {
  Ref<SceneObject> front;  // what it went down on
  Ref<SceneObject> click, entered, drag;
  Vec2 clickPlace;        // where it went down, seen from `click`
  bool rests = true;      // has not left the place where it went down
  bool holds = false;     // whoever was pressed still waits for the release
  bool dragging = false;  // `drag` has heard of its begin
  bool taken = false;     // by `TakeDrag`
  bool pinches = false;
};

// Swapped at each `Dispatch`, so input queued by a hook waits for the next one instead of growing
// the list being read.
std::vector<Input> queue, current;
// Of one length; those that went up stay until the next frame.
std::vector<Finger> fingers;
std::vector<Hand> hands;
bool dispatching = false, resetAsked = false;
bool backAsked = false, back = false;

bool Handles(const Component& component, unsigned kinds) {
  if (!component.IsRunning()) return false;
  return AskGuarded(component, "Handles", 0u, [&] { return component.Handles(); }) & kinds;
}

bool Takes(const SceneObject& object, unsigned kinds) {
  for (const auto& component : object.Components())
    if (Handles(*component, kinds)) return true;
  return false;
}

// The nearest object from here up that handles one of these kinds.
SceneObject* Taker(SceneObject* from, unsigned kinds) {
  while (from && !Takes(*from, kinds)) from = from->Parent();
  return from;
}

// A component that sets `refused` ends the round within this object. `BeginDrag` and `Roll` then
// offer the event further up.
void Tell(SceneObject* object, PointerEvent& event) {
  if (!object) return;
  const auto& components = object->Components();
  for (size_t i = 0; i < components.size() && !event.refused;) {
    Component* component = components[i].get();
    if (Handles(*component, event.kind))
      RunGuarded(*component, "OnPointer", [&] { component->OnPointer(event); });
    // It may have removed itself or another one.
    if (i < components.size() && components[i].get() == component) ++i;
  }
}

// `delta`, `wheel` and `pinch` stay at their defaults; whoever needs them fills them in.
PointerEvent EventOf(size_t i, PointerKind kind) {
  const Finger& finger = fingers[i];
  PointerEvent event;
  event.kind = kind;
  event.finger = finger.id;
  event.position = finger.position;
  event.pressPosition = finger.pressPosition;
  event.pressed = finger.pressed;
  return event;
}

void Say(size_t i, PointerKind kind, const Ref<SceneObject>& object, bool cancelled = false) {
  PointerEvent event = EventOf(i, kind);
  event.cancelled = cancelled;
  Tell(object.Get(), event);
}

Rect TouchBox(const SceneObject& object) {
  const Rect box = object.LocalRect();
  const float margin = object.TouchMargin();
  return {box.x - margin, box.y - margin, box.width + 2 * margin, box.height + 2 * margin};
}

// What a finger means that went down here. Its tip covers more than a point: a small control that
// it only just misses is pressed all the same, where nothing but the ground around it would be.
SceneObject* Meant(Vec2 position) {
  constexpr float kFingertip = 110;  // 7 mm
  SceneObject* const hit = Pointers::Hit(position);
  const SceneObject* const taker = Taker(hit, kClick | kPress);
  // Nearer rings first, so the closest control wins. The slanting steps of 0.7 each way are about
  // as long as the straight ones.
  for (const float way : {10.f, 20.f, 30.f})
    for (const Vec2 side : {Vec2{-1, 0}, Vec2{1, 0}, Vec2{0, -1}, Vec2{0, 1}, Vec2{-0.7f, -0.7f},
                            Vec2{0.7f, -0.7f}, Vec2{-0.7f, 0.7f}, Vec2{0.7f, 0.7f}}) {
      SceneObject* const near = Taker(Pointers::Hit(position + side * way), kClick);
      // On something that already takes the press, only a control inside it may take over, such as
      // a small button on a large card.
      if (!near || near == taker || (taker && !near->IsInside(*taker))) continue;
      const Rect box = TouchBox(*near);
      const Vec2 off = near->ToLocal(position) - box.Center();
      // A control 40 wide is treated as 110 wide: a finger 25 beside its edge is 45 from its
      // middle, less than 55, and presses it. One of 200 gains nothing beyond its touch margin.
      if (std::abs(off.x) <= std::max(box.width, kFingertip) / 2 &&
          std::abs(off.y) <= std::max(box.height, kFingertip) / 2)
        return near;
    }
  return hit;
}

// Fingers that went up are passed over, as their id may come back before they are removed. The
// number of fingers stands for none.
size_t IndexOf(int id) {
  for (size_t i = 0; i < fingers.size(); ++i)
    if (fingers[i].id == id && !fingers[i].up) return i;
  return fingers.size();
}

void EnterOrLeave(size_t i, SceneObject* object) {
  const Ref<SceneObject> old = hands[i].entered;
  if (old == object) return;
  hands[i].entered = object;
  Say(i, kExit, old);
  // Read again, not taken from `object`: the exit hook may have destroyed it or called `TakeDrag`,
  // which clears it.
  Say(i, kEnter, hands[i].entered);
}

void Release(size_t i, bool cancelled) {
  if (cancelled) hands[i].click = nullptr;
  // The flag falls first, so each press hears of one release, even if the hook leads back here.
  if (std::exchange(hands[i].holds, false)) Say(i, kRelease, fingers[i].pressed, cancelled);
}

void EndDrag(size_t i, bool cancelled) {
  if (std::exchange(hands[i].dragging, false)) Say(i, kEndDrag, hands[i].drag, cancelled);
}

// Gives the finger to `object` and takes it from the others: their drag and press end as cancelled
// and the click is lost. If `object` itself was pressed, it still waits for its release. The drag
// is not announced here; the next `Move` does that through `BeginDrag`.
void Take(size_t i, SceneObject& object) {
  Hand& hand = hands[i];
  if (hand.drag != &object) EndDrag(i, true);
  hand.drag = &object;
  hand.taken = true;
  hand.click = nullptr;
  if (fingers[i].pressed != &object) Release(i, true);
  fingers[i].over = nullptr;
  EnterOrLeave(i, nullptr);
}

// Two fingers on one button are one click: the second one gives none.
SceneObject* FreeToClick(SceneObject* object) {
  // The new finger is in the list already, but its own `click` is still empty and cannot stand in
  // its way.
  for (size_t i = 0; i < fingers.size(); ++i)
    if (!fingers[i].up && hands[i].click == object) return nullptr;
  return object;
}

void GoDown(int id, Vec2 position) {
  const size_t i = fingers.size();
  Finger finger;
  finger.id = id;
  finger.position = finger.pressPosition = position;
  finger.down = true;
  SceneObject* front = Meant(position);
  finger.over = front;
  // Both lists grow before the first event, so that a hook can already find the finger with
  // `TakeDrag`.
  fingers.push_back(finger);
  hands.emplace_back().front = front;

  // Everyone from the front up hears of the touch, until one takes the finger; then there is no
  // enter, press or click. If a hook destroys the object it was called on, the climb ends.
  for (Ref<SceneObject> above = Taker(front, kTouch); above && !hands[i].taken;
       above = above ? Taker(above->Parent(), kTouch) : nullptr)
    Say(i, kTouch, above);
  if (hands[i].taken) return;
  EnterOrLeave(i, Taker(hands[i].front.Get(), kEnter | kExit));
  // Fetched again, as the hooks so far may have destroyed it.
  front = hands[i].front.Get();
  hands[i].click = FreeToClick(Taker(front, kClick));
  if (hands[i].click) hands[i].clickPlace = hands[i].click->ToLocal(position);
  SceneObject* pressed = Taker(front, kPress | kRelease);
  hands[i].holds = pressed != nullptr;
  // Without a handler for pressing, what would be clicked counts as pressed, but it gets no
  // `kPress` and no `kRelease`.
  fingers[i].pressed = pressed ? pressed : hands[i].click.Get();
  if (pressed) Say(i, kPress, pressed);
}

void BeginDrag(size_t i) {
  // The reference holds through the hooks: only `Dispatch` adds or removes hands, it does not run
  // within itself, and `Reset` waits for its end.
  Hand& hand = hands[i];
  // A taken finger need not pass the threshold. If its taker refuses, it is free again and the
  // usual search below follows.
  if (hand.taken) {
    hand.dragging = true;
    PointerEvent event = EventOf(i, kBeginDrag);
    Tell(hand.drag.Get(), event);
    if (!event.refused) return;
    hand.dragging = hand.taken = false;
  }
  if (hand.rests) return;
  // What it went down on may be gone, as after a list was filled anew.
  SceneObject* from = hand.front ? hand.front.Get() : Pointers::Hit(fingers[i].position);
  // Each refusal passes the drag to the next object above, so a sideways slider can leave an
  // upward pull to the list around it.
  for (Ref<SceneObject> object = Taker(from, kBeginDrag | kDrag); object;) {
    hand.drag = object;
    hand.dragging = true;
    PointerEvent event = EventOf(i, kBeginDrag);
    Tell(object.Get(), event);
    if (!event.refused) {
      // Whoever was pressed loses press and click to the drag, unless it is the one that drags.
      if (fingers[i].pressed != hand.drag) Release(i, true);
      return;
    }
    hand.drag = nullptr;
    hand.dragging = false;
    object = object ? Taker(object->Parent(), kBeginDrag | kDrag) : nullptr;
  }
}

// True when this finger and another one pinch the same object.
bool Pinch(size_t i, Vec2 before) {
  SceneObject* object = Taker(hands[i].front.Get(), kPinch);
  if (!object) return false;
  for (size_t j = 0; j < fingers.size(); ++j) {
    if (j == i || fingers[j].up || Taker(hands[j].front.Get(), kPinch) != object) continue;
    for (const size_t k : {i, j}) {
      // Only at the start of a pinch are the fingers taken. `Take` lets a drag of the same object
      // go on, so it is ended here.
      if (std::exchange(hands[k].pinches, true)) continue;
      Take(k, *object);
      EndDrag(k, true);
    }
    const Vec2 other = fingers[j].position, now = fingers[i].position;
    PointerEvent event = EventOf(i, kPinch);
    // The middle moves half as far as the finger. From 100 apart to 120 by a move of 20 gives a
    // delta of 10 and a pinch of 1.2.
    event.position = (now + other) / 2;
    event.delta = (now - before) / 2;
    // At least 1 on both sides, so fingers on the same point do not divide by 0.
    event.pinch = std::max(Distance(now, other), 1.f) / std::max(Distance(before, other), 1.f);
    Tell(object, event);
    return true;
  }
  // The other finger is gone, but this one remains taken, so its next move begins a drag on the
  // taker.
  hands[i].pinches = false;
  return false;
}

void Move(size_t i, Vec2 position) {
  const Vec2 before = fingers[i].position, way = position - before;
  if (way == Vec2{}) return;
  fingers[i].position = position;
  // Adds up all moves since the last `Dispatch` began, while the event below carries just this
  // one.
  fingers[i].delta += way;
  if (Pinch(i, before)) return;
  // Once away, a finger no longer counts as resting, even if it comes back.
  if (Distance(position, fingers[i].pressPosition) >= Pointers::kDragThreshold)
    hands[i].rests = false;
  if (!hands[i].taken && !hands[i].rests) {
    SceneObject* front = Pointers::Hit(position);
    fingers[i].over = front;
    EnterOrLeave(i, Taker(front, kEnter | kExit));
  }
  // The move that begins the drag is also its first `kDrag`, so its way is not lost.
  if (!hands[i].dragging) BeginDrag(i);
  if (!hands[i].dragging) return;
  PointerEvent event = EventOf(i, kDrag);
  event.delta = way;
  Tell(hands[i].drag.Get(), event);
}

// A finger at rest clicks what it pressed, even if that has shrunk or moved away below it; but not
// what has been covered meanwhile.
bool Clicks(size_t i) {
  const Hand& hand = hands[i];
  if (!hand.click) return false;
  // For a resting finger the place is kept relative to the object: if a list scrolled by 50 below
  // it, the test moves along by 50.
  const Vec2 place = hand.rests ? hand.click->ToWorld(hand.clickPlace) : fingers[i].position;
  return Taker(Meant(place), kClick) == hand.click.Get();
}

void GoUp(size_t i, bool cancelled) {
  // Set first, so for the hooks below this finger is gone: `TakeDrag` no longer finds it, and
  // another one may click the same object. It stays in the list until the next `Dispatch`, where
  // others can see that it went up.
  fingers[i].up = true;
  // Before the click, as a cancelled release clears `click` and so prevents it.
  Release(i, cancelled);
  if (Clicks(i)) Say(i, kClick, hands[i].click);
  EndDrag(i, cancelled);
  EnterOrLeave(i, nullptr);
}

void Roll(Vec2 position, Vec2 wheel) {
  Ref<SceneObject> object = Taker(Pointers::Hit(position), kWheel);
  while (object) {
    PointerEvent event;
    event.kind = kWheel;
    event.position = event.pressPosition = position;
    event.wheel = wheel;
    Tell(object.Get(), event);
    if (!event.refused || !object) return;
    object = Taker(object->Parent(), kWheel);
  }
}

void Handle(const Input& input) {
  if (input.kind == Input::Kind::Wheel) return Roll(input.position, input.wheel);
  if (input.kind == Input::Kind::Run) return input.run();
  const size_t i = IndexOf(input.finger);
  const bool isDown = i < fingers.size();
  if (input.kind == Input::Kind::Down) {
    if (isDown) GoUp(i, true);  // its end got lost
    GoDown(input.finger, input.position);
  } else if (isDown) {
    // Going up first moves to the last place, so a drag gets its final step. A cancel brings no
    // place and must not move.
    if (input.kind != Input::Kind::Cancel) Move(i, input.position);
    if (input.kind != Input::Kind::Move) GoUp(i, input.kind == Input::Kind::Cancel);
  }
}

SceneObject* HitBelow(SceneObject& object, Vec2 position, Touch around) {
  if (!object.IsActive() || !object.TakesTouches()) return nullptr;
  // Only `None` is handed down, and a child with a mode of its own can still be hit below it.
  // `Opaque` holds for the object alone.
  const Touch mode = object.TouchMode() == Touch::Inherited ? around : object.TouchMode();
  Graphic* graphic = object.GetGraphic();
  if (graphic && !graphic->IsRunning()) graphic = nullptr;
  const bool takes = mode != Touch::None && Takes(object, ~0u);
  // A picture that handles nothing still counts, and so covers what lies behind it.
  const bool counts = takes || (graphic && mode != Touch::None);
  Vec2 local;
  Rect box;
  if (counts || object.Clips()) {
    // Seen from the edge there is nothing to hit, here or below.
    if (std::abs(object.World().Determinant()) < 1e-6f) return nullptr;
    local = object.ToLocal(position);
    box = object.LocalRect();
  }
  const Touch below = mode == Touch::None ? Touch::None : Touch::Normal;
  // Later children are asked first, and all of them before the object itself. Where the object
  // clips, nothing outside its box can be hit.
  if (!object.Clips() || box.Contains(local))
    for (int i = object.ChildCount() - 1; i >= 0; --i)
      if (SceneObject* hit = HitBelow(*object.Child(i), position, below)) return hit;
  if (!counts) return nullptr;
  // A title may be as wide as the page: only its words keep a finger from what lies behind.
  const bool exact =
      mode == Touch::Opaque || (!takes && graphic && graphic->Type().Is(Text::typeInfo));
  if (exact && graphic) {
    // By the pixels alone: the touch margin does not count here.
    const bool hits = box.Contains(local) && AskGuarded(*graphic, "IsOpaqueAt", false,
                                                        [&] { return graphic->IsOpaqueAt(local); });
    return hits ? &object : nullptr;
  }
  return TouchBox(object).Contains(local) ? &object : nullptr;
}

}  // namespace

void Pointers::Down(int finger, Vec2 position) {
  queue.push_back({Input::Kind::Down, finger, position, {}, {}});
}
void Pointers::Move(int finger, Vec2 position) {
  queue.push_back({Input::Kind::Move, finger, position, {}, {}});
}
void Pointers::Up(int finger, Vec2 position) {
  queue.push_back({Input::Kind::Up, finger, position, {}, {}});
}
void Pointers::Cancel(int finger) { queue.push_back({Input::Kind::Cancel, finger, {}, {}, {}}); }
void Pointers::Wheel(Vec2 position, Vec2 wheel) {
  queue.push_back({Input::Kind::Wheel, 0, position, wheel, {}});
}
// Keeps its turn among the input, after what was queued before it.
void Pointers::Queue(std::function<void()> run) {
  queue.push_back({Input::Kind::Run, 0, {}, {}, std::move(run)});
}

void Pointers::Dispatch() {
  if (dispatching) return;
  // Holds until the next `Dispatch`, so everybody who asks in between gets the same answer.
  back = std::exchange(backAsked, false);
  for (size_t i = 0; i < fingers.size();) {
    if (fingers[i].up) {
      fingers.erase(fingers.begin() + static_cast<ptrdiff_t>(i));
      hands.erase(hands.begin() + static_cast<ptrdiff_t>(i));
      continue;
    }
    fingers[i].down = false;
    fingers[i].delta = {};
    ++i;
  }
  dispatching = true;
  current.swap(queue);
  for (const Input& input : current) {
    // After a reset, or without a stage, the rest of this round is dropped.
    if (resetAsked || !Stage::IsOpen()) break;
    try {
      Handle(input);
    } catch (...) {
      ReportException(nullptr, "input");
    }
  }
  current.clear();
  dispatching = false;
  if (resetAsked) Reset();
}

void Pointers::Reset() {
  // Within `Dispatch` this only leaves a note, as the hooks above still use the lists; `Dispatch`
  // calls again at its end.
  resetAsked = dispatching;
  if (dispatching) return;
  queue.clear();
  fingers.clear();
  hands.clear();
}

// Sends the click alone: no finger, press or release, and no test whether something covers the
// object.
void Pointers::Click(SceneObject& object) {
  PointerEvent event;
  event.kind = kClick;
  event.position = event.pressPosition = object.WorldRect().Center();
  event.pressed = &object;
  Tell(&object, event);
}

SceneObject* Pointers::Hit(Vec2 position) {
  return Stage::IsOpen() ? HitBelow(Stage::Root(), position, Touch::Normal) : nullptr;
}

const std::vector<Finger>& Pointers::Fingers() { return fingers; }

void Pointers::TakeDrag(int finger, SceneObject& object) {
  const size_t i = IndexOf(finger);
  if (i < fingers.size()) Take(i, object);
}

void Keys::PressBack() { backAsked = true; }
bool Keys::Back() { return back; }
void Keys::Reset() { back = backAsked = false; }

}  // namespace engine
