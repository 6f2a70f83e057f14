/*
 * Moves a property of a scene object, or a number told to a callback, from one value to another
 * over time. The factories have Make hand a shared State to the TweenRunner; the Tween keeps the
 * same State, so calls chained onto it still change what will run. Once a frame OnAnimate takes
 * the states through Step to Advance, which writes the eased value with Set; at the end Finish
 * starts the follower. Of two tweens of one property the one that begins later ends the other,
 * except for numbers.
 */
#include "engine/motion/Tween.h"

#include <algorithm>
#include <array>
#include <map>

#include "engine/Clock.h"
#include "engine/draw/Graphic.h"
#include "engine/scene/Stage.h"

namespace engine {

EXPOSE_RECORD(Tween, Position, Offset, Size, Angles, (Scale, SceneObject&, Vec2, float), Opacity,
              Tint, Number, (From, Vec2), (From, const Color&), With, Delay, (Loop), (Loop, int),
              (PingPong), (PingPong, int), RealTime, (Then, Action), Stop, IsRunning)

using Values = std::array<float, 4>;
enum class Property { Position, Offset, Size, Angles, Scale, Opacity, Tint, Number };

struct Tween::State {
  // Advance checks this before it touches `object`, a bare pointer that can't tell when its object
  // is gone.
  Ref<Object> target;  // the graphic of a tint, the owner of a number, else the object
  SceneObject* object = nullptr;
  Property property = Property::Number;
  // Places that a property doesn't use stay 0. `before` is what it showed ahead of From, so that
  // Then can put it back.
  Values from{}, to{}, before{};
  Callback<float> tell;
  Action end;
  std::shared_ptr<State> next;
  double elapsed = 0;
  float delay = 0, duration = 0;
  int times = 1;  // 0: for ever
  // The frame it was last brought to, and the last in which somebody waited for it: asked in frame
  // 41, a hidden one still moves in 42, but not in 43.
  int64_t frame = 0, awaitedAt = -1;
  Ease ease = Ease::OutQuad;
  bool hasFrom = false, back = false, realTime = false;
  bool isNewest = false, begun = false, ended = false;
  bool follows = false;  // waits for the one before it

  Values Get() const;
  void Set(const Values& v);
  void Cancel();
  void EndOlder();
  // One that has not moved yet, and will end this one with its first step.
  bool HasNewer() const;
  void Begin();
  void Advance(double seconds);
  void Finish(double rest);
  // Brings it to this frame.
  void Step() {
    if (ended || follows || frame == Clock::Frame()) return;
    frame = Clock::Frame();
    Advance(realTime ? Clock::RealDelta() : Clock::Delta());
  }
  // What is hidden stands still, unless somebody waits for it.
  bool IsMoving() const { return object->IsActive() || awaitedAt + 1 >= Clock::Frame(); }
};

namespace {
using State = Tween::State;

// Moves all tweens once a frame.
class TweenRunner : public Component {
  COMPONENT(TweenRunner, Component)
 public:
  std::vector<std::shared_ptr<State>> running;
  // The running ones of each property, the oldest first.
  std::map<std::pair<const SceneObject*, Property>, std::vector<State*>> movers;

  void OnAnimate() override {
    // Callbacks and end actions may start tweens and so grow the vector: hence the index and the
    // copied pointer, where an iterator or reference could dangle.
    for (size_t i = 0; i < running.size(); ++i) {
      const std::shared_ptr<State> state = running[i];
      state->Step();
    }
    // `movers` holds bare pointers, so an ended state has to leave it before `running` lets go of
    // it.
    std::erase_if(running, [this](const auto& state) {
      if (!state->ended) return false;
      const auto same = movers.find({state->object, state->property});
      std::erase(same->second, state.get());
      if (same->second.empty()) movers.erase(same);
      return true;
    });
  }
};
EXPOSE(TweenRunner)

std::shared_ptr<State> Make(Object& target, SceneObject& object, Property property, Values to,
                            float seconds) {
  auto state = std::make_shared<State>();
  state->target = &target;
  state->object = &object;
  state->property = property;
  state->to = to;
  state->duration = std::max(seconds, 0.f);
  // Counts as done for this frame, so the first step comes in the next one, after With, Delay and
  // the like have been applied.
  state->frame = Clock::Frame();
  auto& runner = Stage::Manager<TweenRunner>();
  runner.running.push_back(state);
  runner.movers[{&object, property}].push_back(state.get());
  return state;
}
}  // namespace

Values State::Get() const {
  switch (property) {
    case Property::Position: {
      const Vec2 v = object->Position();
      return {v.x, v.y};
    }
    case Property::Offset: {
      const Vec2 v = object->Offset();
      return {v.x, v.y};
    }
    case Property::Size: {
      const Vec2 v = object->Size();
      return {v.x, v.y};
    }
    case Property::Angles: {
      const Vec3 v = object->Angles();
      return {v.x, v.y, v.z};
    }
    case Property::Scale: {
      const Vec2 v = object->Scale();
      return {v.x, v.y};
    }
    case Property::Opacity:
      return {object->Opacity()};
    case Property::Tint: {
      // Only Tween::Tint makes this property, and its target is a Graphic, so the cast holds.
      const Color& v = static_cast<Graphic*>(target.Get())->GetColor();
      return {v.r, v.g, v.b, v.a};
    }
    case Property::Number:
      return from;
  }
  return {};
}

void State::Set(const Values& v) {
  switch (property) {
    case Property::Position:
      return object->SetPosition({v[0], v[1]});
    case Property::Offset:
      return object->SetOffset({v[0], v[1]});
    case Property::Size:
      return object->SetSize({v[0], v[1]});
    case Property::Angles:
      return object->SetAngles({v[0], v[1], v[2]});
    case Property::Scale:
      return object->SetScale({v[0], v[1]});
    case Property::Opacity:
      return object->SetOpacity(v[0]);
    case Property::Tint:
      return static_cast<Graphic*>(target.Get())->SetColor({v[0], v[1], v[2], v[3]});
    case Property::Number:
      Clock::WakeIn(0);  // it may be heard and not seen
      return tell(v[0]);
  }
}

// Ends this one and all that follow it, with neither the last value nor the end action. The runner
// removes them after its pass.
void State::Cancel() {
  for (State* state = this; state; state = state->next.get()) state->ended = true;
}

// Works once for each state. It ends those that have begun, even if they were made later: a tween
// with a delay of 1 s leaves a later one without delay alone, then ends it when its own second is
// over.
void State::EndOlder() {
  if (property == Property::Number || std::exchange(isNewest, true)) return;
  bool isOlder = true;
  for (State* other : Stage::Manager<TweenRunner>().movers[{object, property}]) {
    if (other == this) isOlder = false;
    // Those that wait for their object to be seen have not begun.
    const bool isDue = isOlder && other->isNewest;
    // The one before this in a chain is already marked as ended here. Without that check, Cancel
    // would run down its chain and end this one, too.
    if (other != this && (other->begun || isDue) && !other->ended) other->Cancel();
  }
}

bool State::HasNewer() const {
  if (property == Property::Number) return false;
  const std::vector<State*>& movers = Stage::Manager<TweenRunner>().movers[{object, property}];
  return std::any_of(std::ranges::find(movers, this), movers.end(), [this](const State* other) {
    return other != this && !other->ended && !other->follows && other->delay == 0;
  });
}

void State::Begin() {
  EndOlder();
  begun = true;
  // Read only now, so a delayed or following tween starts from where the property has got to by
  // then.
  if (!hasFrom) from = Get();
}

void State::Advance(double seconds) {
  if (!target) return Cancel();
  if (!IsMoving()) {
    // Hidden, it gathers no time and later goes on where it stood, but without a delay it already
    // takes the property from older ones.
    if (delay == 0) EndOlder();
    return;
  }
  elapsed += seconds;
  const double time = elapsed - delay;
  if (time < 0) return Clock::WakeIn(-time);
  if (!begun) Begin();
  // 0.5 s, twice there and back, makes 2 s. With `times` 0 only a duration of 0 finishes, which
  // also keeps the division below from a zero.
  const double whole = static_cast<double>(duration) * times * (back ? 2 : 1);
  if (duration <= 0 || (times > 0 && time >= whole)) return Finish(time - whole);
  const double rounds = time / duration, round = std::floor(rounds);
  float part = static_cast<float>(rounds - round);
  // After 0.6 s of 0.5 s each, `rounds` is 1.2: round 1 is a way back, so 0.2 becomes 0.8.
  if (back && static_cast<int64_t>(round) % 2 == 1) part = 1 - part;
  const float way = Eased(ease, part);
  Values now;
  for (size_t i = 0; i < now.size(); ++i) now[i] = Lerp(from[i], to[i], way);
  Set(now);
}

void State::Finish(double rest) {
  // The newer one goes on from where the property stands now, so the last value isn't set, the end
  // action isn't run, and the followers are dropped.
  if (HasNewer()) return Cancel();
  const std::shared_ptr<State> then = next;
  Set(back ? from : to);
  if (ended) return;  // stopped by who was told
  // Marked before the action runs, which may itself stop the chain; the next check then finds the
  // follower ended.
  ended = true;
  end();
  if (!then || then->ended) return;
  then->follows = false;
  // The runner may still come to the follower in this pass and must not move it twice. It gets the
  // time left over: 0.25 s finished at 0.26 s hands on 0.01 s.
  then->frame = Clock::Frame();
  then->Advance(std::max(rest, 0.0));
}

Tween Tween::Position(SceneObject& object, Vec2 to, float seconds) {
  return Tween(Make(object, object, Property::Position, {to.x, to.y}, seconds));
}
Tween Tween::Offset(SceneObject& object, Vec2 to, float seconds) {
  return Tween(Make(object, object, Property::Offset, {to.x, to.y}, seconds));
}
Tween Tween::Size(SceneObject& object, Vec2 to, float seconds) {
  return Tween(Make(object, object, Property::Size, {to.x, to.y}, seconds));
}
Tween Tween::Angles(SceneObject& object, Vec3 to, float seconds) {
  return Tween(Make(object, object, Property::Angles, {to.x, to.y, to.z}, seconds));
}
Tween Tween::Scale(SceneObject& object, Vec2 to, float seconds) {
  return Tween(Make(object, object, Property::Scale, {to.x, to.y}, seconds));
}
Tween Tween::Scale(SceneObject& object, float to, float seconds) {
  return Scale(object, Vec2{to, to}, seconds);
}
Tween Tween::Opacity(SceneObject& object, float to, float seconds) {
  return Tween(Make(object, object, Property::Opacity, {to}, seconds));
}
Tween Tween::Tint(Graphic& graphic, const Color& to, float seconds) {
  return Tween(Make(graphic, graphic.Host(), Property::Tint, {to.r, to.g, to.b, to.a}, seconds));
}
Tween Tween::Number(float from, float to, float seconds, Callback<float> tell) {
  Object* owner = tell.Owner();
  // The owner supplies the target and the host. Without one the Tween stays empty, and calls on it
  // do nothing.
  if (!owner) return {};
  auto state = Make(*owner, HostOf(*owner), Property::Number, {to}, seconds);
  state->from = {from};
  state->tell = std::move(tell);
  return Tween(std::move(state));
}

Tween Tween::From(float a, float b, float c, float d) {
  if (!state_) return *this;
  // Has to be read before Set shows the start value, which happens at once and not only when the
  // tween begins.
  state_->before = state_->Get();
  state_->from = {a, b, c, d};
  state_->hasFrom = true;
  state_->Set(state_->from);
  return *this;
}
Tween Tween::With(Ease ease) {
  if (state_) state_->ease = ease;
  return *this;
}
Tween Tween::Delay(float seconds) {
  if (state_) state_->delay = seconds;
  return *this;
}
Tween Tween::Loop(int times) {
  if (state_) state_->times = times;
  return *this;
}
Tween Tween::PingPong(int times) {
  if (state_) state_->back = true;
  return Loop(times);
}
Tween Tween::RealTime() {
  if (state_) state_->realTime = true;
  return *this;
}

// Needs a state, which the callers check. It lets Then add to the end of the chain: in
// a.Then(f).Then(b).Then(g), f runs after a, and g after b.
State& Tween::Last() const {
  State* last = state_.get();
  while (last->next) last = last->next.get();
  return *last;
}
Tween Tween::Then(Action action) {
  if (state_) Last().end = std::move(action);
  return *this;
}
Tween Tween::Then(const Tween& next) {
  if (!state_ || !next.state_) return *this;
  // It has not moved yet; only its first value shows too early.
  if (next.state_->hasFrom) next.state_->Set(next.state_->before);
  next.state_->follows = true;
  Last().next = next.state_;
  return *this;
}

void Tween::Stop() {
  if (state_) state_->Cancel();
}
bool Tween::IsRunning() const {
  // The first may be over while a follower still runs or waits for its delay.
  for (State* state = state_.get(); state; state = state->next.get())
    if (!state->ended) return true;
  return false;
}
// Each time it is asked, the condition marks the whole chain as awaited, so that hidden objects
// move on and the wait can end. Its copy of the Tween keeps the states alive.
Tween::operator Wait() const {
  const auto isOver = [tween = *this] {
    for (State* state = tween.state_.get(); state; state = state->next.get())
      state->awaitedAt = Clock::Frame();
    return !tween.IsRunning();
  };
  isOver();
  return Until(isOver);
}

}  // namespace engine
