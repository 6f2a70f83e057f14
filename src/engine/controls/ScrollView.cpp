/*
 * Moves a content object behind a clipping view by drag, wheel, glide and spring. A drag places
 * the content at once, while the wheel only leaves a way to go in `wheel_`. OnAnimate then
 * measures the speed of held content, or moves free content by what Glide gives for each axis.
 * Places and overshoot are read anew from the content's box and not stored, so others may move it
 * between frames. Moves go through MoveContent, which shifts the start of a drag along with the
 * content.
 */
#include "engine/controls/ScrollView.h"

#include "engine/Clock.h"

namespace engine {
namespace {

// A finger that stops a list which moves faster than this wants only that, and no click.
constexpr float kMovesVisibly = 150;
constexpr float kStill = 15;
// Units to go for a wheel value of 1.
constexpr float kWheelStep = 160;
// What is left of the speed after a second.
constexpr float kSlowing = 0.135f;
// How hard the ends pull back; they are reached again in about 0.3 s.
constexpr float kSpring = 18;
constexpr float kSampleTime = 0.08f;

// The way that the content goes when it is pulled further past its end than it wants to.
float Stretched(float over, float size) {
  if (size <= 0) return 0;
  // Nears the full size but never gets there: in a view of 1000, a pull of 1000 shows as 355 and
  // one of 2000 as 524.
  const float part = 1 - 1 / (std::abs(over) * 0.55f / size + 1);
  return std::copysign(part * size, over);
}

// Turns Stretched around, so 355 in a view of 1000 gives 1000 again. The cap at 0.9 keeps the
// divisor well above zero.
float Unstretched(float over, float size) {
  const float part = size > 0 ? std::min(std::abs(over) / size, 0.9f) : 0;
  return std::copysign(size * part / (1 - part) / 0.55f, over);
}

}  // namespace

EXPOSE(ScrollView, onChanged, content, viewport, horizontal, vertical, elastic, inertia, Speed,
       SetSpeed, Stop, Position, SetPosition)

SceneObject& ScrollView::View() const { return viewport ? *viewport : Host(); }

void ScrollView::OnWake() { View().SetClips(true); }

void ScrollView::OnDisable() {
  // Read before the next lines clear it; content that was on its way goes to its end at once.
  const bool moves = IsDragged() || speed_ != Vec2{};
  finger_ = -1;
  Stop();
  if (content && moves) MoveContent(Overshoot());
}

// ---- Places -------------------------------------------------------------------------------------

Rect ScrollView::ContentRect() const {
  const Rect box = content->LocalRect();
  const Vec2 low = content->ToAbove(View(), {box.x, box.y});
  const Vec2 high = content->ToAbove(View(), {box.Right(), box.Top()});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Vec2 ScrollView::Overshoot() const {
  const Rect view = View().LocalRect(), box = ContentRect();
  const auto past = [](float viewLow, float viewSize, float low, float size, float anchor) {
    // Content larger than the view can be short of one end only, so one of the two terms below is
    // zero: a box from 20 to 320 in a view from 0 to 100 gives -20.
    const float room = viewSize - size;
    const float over =
        room >= 0 ? viewLow + room * anchor - low
                  : std::min(viewLow - low, 0.f) + std::max(viewLow + viewSize - low - size, 0.f);
    return std::abs(over) < 0.05f ? 0 : over;  // no more than rounding in a long list
  };
  const Vec2 anchor = (content->AnchorLow() + content->AnchorHigh()) / 2;
  return {horizontal ? past(view.x, view.width, box.x, box.width, anchor.x) : 0,
          vertical ? past(view.y, view.height, box.y, box.height, anchor.y) : 0};
}

Vec2 ScrollView::Position() const {
  if (!content) return {};
  const Rect view = View().LocalRect(), box = ContentRect();
  const Vec2 over = Overshoot();
  const auto part = [](float viewLow, float viewSize, float low, float size, float past,
                       float rest) {
    // A box of 300 in a view of 100 has 200 to go, so lying 50 left of the view gives 0.25.
    // Smaller content has no such way: at rest it counts as left or top, and a pull is measured in
    // its own size, 20 of 100 giving 1.2 or -0.2.
    if (size > viewSize) return (viewLow - low) / (size - viewSize);
    return past == 0 || size <= 0 ? rest : past / size + (past > 0 ? 1.f : 0.f);
  };
  return {part(view.x, view.width, box.x, box.width, over.x, 0),
          part(view.y, view.height, box.y, box.height, over.y, 1)};
}

void ScrollView::SetPosition(Vec2 position) {
  if (!content) return;
  Stop();
  const Rect view = View().LocalRect(), box = ContentRect();
  // Without room on an axis the content stays where its anchors hold it.
  const Vec2 room = box.Size() - view.Size();
  Vec2 move;
  if (horizontal && room.x > 0) move.x = view.x - position.x * room.x - box.x;
  if (vertical && room.y > 0) move.y = view.y - position.y * room.y - box.y;
  MoveContent(move);
  for (Sample& sample : samples_) sample.place += move;  // a leap is no speed
}

void ScrollView::BringIntoSight(const SceneObject& object, bool slides) {
  constexpr float kAround = 40;
  const Rect view = View().LocalRect(), box = object.LocalRect();
  const Vec2 low = object.ToAbove(View(), {box.x, box.y});
  const Vec2 high = object.ToAbove(View(), {box.Right(), box.Top()});
  // An object from 480 to 560 in a view from 0 to 500 gives -100, which leaves 40 free behind it.
  const auto way = [](float viewLow, float viewHigh, float from, float to) {
    return std::max(viewLow + kAround - from, 0.f) + std::min(viewHigh - kAround - to, 0.f);
  };
  const Vec2 move{horizontal ? way(view.x, view.Right(), low.x, high.x) : 0,
                  vertical ? way(view.y, view.Top(), low.y, high.y) : 0};
  Stop();
  if (slides) {
    // Glide works this off over the next frames, and OnAnimate stops it at the content's end.
    wheel_ = move;
    return;
  }
  MoveContent(move);
  MoveContent(Overshoot());
}

void ScrollView::MoveContent(Vec2 offset) {
  if (offset == Vec2{}) return;
  // A finger that holds the content holds it at its new place.
  startPlace_ += offset;
  content->SetPosition(content->Position() + offset);
}

// ---- The finger ---------------------------------------------------------------------------------

void ScrollView::OnPointer(PointerEvent& event) {
  if (!content) {
    event.refused = true;
    return;
  }
  switch (event.kind) {
    case kTouch:
      if (speed_.Length() > kMovesVisibly && !IsDragged()) Pointers::TakeDrag(event.finger, Host());
      Stop();
      break;
    case kBeginDrag:
      OnBeginDrag(event);
      if (!event.refused) Pointers::TakeDrag(event.finger, Host());
      break;
    case kDrag:
      OnDrag(event);
      break;
    case kEndDrag:
      OnEndDrag(event);
      break;
    case kWheel:
      Roll(event);
      break;
    default:
      break;
  }
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
  if (IsDragged() && finger_ != event.finger) return;  // one finger is enough
  const Vec2 way = View().ToLocal(event.position) - View().ToLocal(event.pressPosition);
  const bool sideways = std::abs(way.x) >= std::abs(way.y);
  if (way != Vec2{} && !(sideways ? horizontal : vertical)) {
    event.refused = true;
    return;
  }
  finger_ = event.finger;
  Stop();
  startPointer_ = View().ToLocal(event.position);
  const Rect box = ContentRect();
  const Vec2 place{box.x, box.y}, over = Overshoot(), size = View().Size();
  // Samples without length all lie at the start, so Measure reaches back to the beginning of a
  // drag that is shorter than its usual time.
  samples_.fill({place, 0});
  // Where the content would lie without stretching. OnDrag stretches it again to the same place,
  // so content caught while it springs back does not jump.
  startPlace_ = place + over - Vec2{Unstretched(over.x, size.x), Unstretched(over.y, size.y)};
}

void ScrollView::OnDrag(PointerEvent& event) {
  if (event.finger != finger_) return;
  Vec2 move = View().ToLocal(event.position) - startPointer_;
  if (!horizontal) move.x = 0;
  if (!vertical) move.y = 0;
  // MoveContent shifts `startPlace_` too, but these moves come from the finger itself, so the
  // start is put back at the end.
  const Vec2 start = startPlace_;
  const Rect box = ContentRect();
  MoveContent(start + move - Vec2{box.x, box.y});
  const Vec2 over = Overshoot(), size = View().Size();
  if (elastic)
    MoveContent({over.x - Stretched(over.x, size.x), over.y - Stretched(over.y, size.y)});
  else
    MoveContent(over);
  startPlace_ = start;
}

void ScrollView::OnEndDrag(PointerEvent& event) {
  if (event.finger != finger_) return;
  finger_ = -1;
  // With inertia the last measured speed stays, and Glide goes on with it.
  if (!inertia) speed_ = {};
}

void ScrollView::Roll(PointerEvent& event) {
  Vec2 wheel = event.wheel;
  // A strip on its own turns with any wheel.
  const SceneObject* above = Host().Parent();
  if (!vertical && wheel.x == 0 && !(above && above->GetAbove<ScrollView>())) wheel.x = -wheel.y;
  const Vec2 before = wheel_, room = ContentRect().Size() - View().Size();
  const Vec2 position = Position();
  for (const int axis : {0, 1}) {
    // The position falls toward 0 as the content goes up or right, so a positive way needs a
    // position above 0, and a negative one a position below 1.
    const float way = -At(wheel, axis) * kWheelStep, part = At(position, axis);
    if (!Scrolls(axis) || way == 0 || At(room, axis) <= 0) continue;
    // At its end it leaves the wheel to the view around it.
    if (way > 0 ? part > 0.0001f : part < 0.9999f) At(wheel_, axis) += way;
  }
  if (wheel_ == before) event.refused = true;
  if (!event.refused) speed_ = {};
}

// ---- On its own ---------------------------------------------------------------------------------

void ScrollView::Measure(float seconds) {
  // The oldest sample comes to the front and is overwritten, so they lie newest first. Each holds
  // the time since the one behind it: at 60 frames a second five of them reach 0.08 s, and the
  // speed is taken from sample 5 to sample 0.
  std::rotate(samples_.begin(), samples_.end() - 1, samples_.end());
  const Rect box = ContentRect();
  samples_[0] = {{box.x, box.y}, seconds};
  float time = 0;
  size_t last = 0;
  while (last + 1 < samples_.size() && time < kSampleTime) time += samples_[last++].seconds;
  speed_ = time > 0 ? (samples_[0].place - samples_[last].place) / time : Vec2{};
}

// Writes the way of one axis for this frame to `move`. The wheel comes before the spring, and the
// spring before the free glide.
void ScrollView::Glide(int axis, float seconds, Vec2& move) {
  float& speed = At(speed_, axis);
  float& way = At(move, axis);
  if (float& wheel = At(wheel_, axis); wheel != 0) {
    // A share by time, not by frame: about 21% of the rest in 1/60 s. The last unit goes in one
    // step, or it would never end.
    way = std::abs(wheel) < 1 ? wheel : wheel * (1 - std::exp(-14 * seconds));
    wheel -= way;
    return;
  }
  const float over = At(Overshoot(), axis);
  if (over != 0) {
    // A spring that just doesn't swing, solved for this time.
    const float left = -over, push = speed + kSpring * left, fade = std::exp(-kSpring * seconds);
    const float now = (left + push * seconds) * fade;
    speed = (speed - kSpring * push * seconds) * fade;
    way = now - left;
    // The curve only nears the end, so the last bit is taken at once.
    if (std::abs(now) < 0.5f && std::abs(speed) < 2 * kStill) {
      way = over;
      speed = 0;
    }
    return;
  }
  // A speed of 1000 is 135 after a second, however many frames that took.
  speed *= std::pow(kSlowing, seconds);
  if (std::abs(speed) < kStill) speed = 0;
  way = speed * seconds;
}

void ScrollView::OnAnimate() {
  if (!content) return;
  const auto isTold = [this] { return ContentRect() == told_ && View().Size() == toldView_; };
  const float seconds = Clock::RealDelta();
  if (IsDragged()) {
    if (seconds > 0) Measure(seconds);
  } else if (speed_ != Vec2{} || wheel_ != Vec2{} || Overshoot() != Vec2{}) {
    // Read before Glide uses up `wheel_`. A wheel or a slide halts at the end, even where a finger
    // could pull further.
    const bool stops = !elastic || wheel_ != Vec2{};
    Vec2 move;
    for (const int axis : {0, 1})
      if (Scrolls(axis)) Glide(axis, seconds, move);
    MoveContent(move);
    if (const Vec2 over = Overshoot(); stops && over != Vec2{}) {
      MoveContent(over);
      Stop();
    }
  }
  if (isTold()) return;
  told_ = ContentRect();
  toldView_ = View().Size();
  onChanged(Position());
}

}  // namespace engine
