/*
 * Turns the place of a finger into a value, and the value into anchors for the fill and the
 * handle. ValueAt and Show are the inverse of each other, so both must allow for the handle's size
 * in the same way. SetValue fits a value and redraws before it tells the listeners.
 */
#include "engine/controls/Slider.h"

#include "engine/controls/ScrollView.h"

namespace engine {

EXPOSE(Slider, onChanged, low, high, value, whole, vertical, fill, handle, Value, SetValue,
       SetRange)

float Slider::Fit(float v) const {
  if (whole) v = std::round(v);
  // The ends may be given in reverse, while clamp needs the lower one first.
  return std::clamp(v, std::min(low, high), std::max(low, high));
}

void Slider::SetValue(float v, bool tell) {
  v = Fit(v);
  // NaN comes through the clamp unchanged and is stopped here.
  if (v == value || std::isnan(v)) return;
  value = v;
  Show();
  if (tell) onChanged(v);
}

void Slider::SetRange(float newLow, float newHigh) {
  low = newLow;
  high = newHigh;
  Changed();
}

void Slider::Changed() {
  Super::Changed();
  // A value that a new range moves is not told to listeners.
  value = Fit(value);
  Show();
}

// Both parts hang on the track by anchors, so they stay right when it grows. The handle stays
// within its ends.
void Slider::Show() {
  const float part = high == low ? 0 : (value - low) / (high - low);
  const auto axis = [this](Vec2 v) -> float { return vertical ? v.y : v.x; };
  const auto with = [this](Vec2 v, float along) {
    return vertical ? Vec2{v.x, along} : Vec2{along, v.y};
  };
  // On a track of 200 with a handle of 20, a part of 0.25 lies at 50 and the shift is 5, so the
  // handle's middle and the fill's end are both at 55.
  const float shift = handle ? axis(handle->Size()) * (0.5f - part) : 0;
  if (handle) {
    SceneObject& object = *handle;
    const float size = axis(object.Size());
    object.SetAnchors(with(object.AnchorLow(), part), with(object.AnchorHigh(), part));
    object.SetExtraSize(with(object.ExtraSize(), size));
    object.SetOffset(with(object.Offset(), shift + (axis(object.Pivot()) - 0.5f) * size));
  }
  if (fill) {
    SceneObject& object = *fill;
    object.SetAnchors(with(object.AnchorLow(), 0), with(object.AnchorHigh(), part));
    object.SetExtraSize(with(object.ExtraSize(), shift));
    object.SetOffset(with(object.Offset(), axis(object.Pivot()) * shift));
  }
}

float Slider::ValueAt(Vec2 position) const {
  const Rect track = Host().LocalRect();
  const Vec2 place = Host().ToLocal(position);
  const Vec2 knob = handle ? handle->Size() : Vec2{};
  const float size = vertical ? knob.y : knob.x;
  // The handle's middle has less way than the track is long: 55 on a track of 200 with a handle of
  // 20 gives 45 of 180, again 0.25.
  const float way = (vertical ? track.height : track.width) - size;
  const float along = (vertical ? place.y - track.y : place.x - track.x) + grip_ - size / 2;
  return way > 0 ? Lerp(low, high, std::clamp(along / way, 0.f, 1.f)) : value;
}

void Slider::OnPointer(PointerEvent& event) {
  if (!IsInteractable()) {
    event.refused = event.kind == kBeginDrag;
    return;
  }
  const Vec2 way = Host().ToLocal(event.position) - Host().ToLocal(event.pressPosition);
  switch (event.kind) {
    case kPress: {
      grip_ = 0;
      if (handle) {
        const Rect knob = handle->LocalRect();
        const Vec2 off = knob.Center() - handle->ToLocal(event.position);
        // A handle held beside its middle keeps that distance; pressed elsewhere, its middle goes
        // to the finger.
        if (knob.Contains(knob.Center() - off)) grip_ = vertical ? off.y : off.x;
      }
      // Above a list the finger may want to scroll: its way decides.
      waits_ = Host().GetAbove<ScrollView>() != nullptr;
      if (waits_) break;
      Pointers::TakeDrag(event.finger, Host());
      SetValue(ValueAt(event.position));
      break;
    }
    case kBeginDrag:
      event.refused = waits_ && (std::abs(way.x) < std::abs(way.y)) != vertical;
      if (!event.refused) Pointers::TakeDrag(event.finger, Host());
      break;
    case kDrag:
      SetValue(ValueAt(event.position));
      break;
    case kRelease:
      // When the press had to wait, a tap sets its value only here.
      if (event.cancelled) break;
      SetValue(ValueAt(event.position));
      onDone();
      break;
    default:
      break;
  }
}

}  // namespace engine
