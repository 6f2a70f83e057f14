/*
 * Runs coroutines that wait for frames, times, conditions or each other. `Start` enters a routine
 * in its host's list and in `running`, then resumes it at once; a `co_await` stores what it waits
 * for or joins the other routine's waiters. `RunDue` and `RunEndOfFrame` go through `running` and
 * resume what is due. Each ending goes through `Finish`, which destroys the coroutine, stops its
 * child and resumes its waiters.
 */
#include "engine/scene/Routine.h"

#include "engine/Clock.h"
#include "engine/scene/Event.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {
using State = std::shared_ptr<RoutineState>;
// In the order in which they were started.
std::vector<State> running;

bool HasCome(const RoutineState& s) {
  switch (s.wait.kind) {
    case Wait::Kind::Frame:
      return Clock::Frame() > s.since;
    case Wait::Kind::Time:
      if (Clock::Time() >= s.wait.until) return true;
      // Game time left becomes real time: 1 second at scale 0.5 is 2 seconds.
      Clock::WakeIn((s.wait.until - Clock::Time()) / Clock::Scale());
      return false;
    case Wait::Kind::RealTime:
      return Clock::HasCome(s.wait.until);
    case Wait::Kind::Condition:
      return s.wait.condition();
    case Wait::Kind::EndOfFrame:
      return true;
  }
  return true;
}

// `hasOwner` tells an owner that is gone from one that was never set.
bool IsOrphan(const RoutineState& s) { return !s.host || (s.hasOwner && !s.owner); }
}  // namespace

Wait NextFrame() { return {}; }
Wait EndOfFrame() { return {Wait::Kind::EndOfFrame, 0, {}}; }
Wait Seconds(double seconds) { return {Wait::Kind::Time, Clock::Time() + seconds, {}}; }
Wait RealSeconds(double seconds) { return {Wait::Kind::RealTime, Clock::RealTime() + seconds, {}}; }
Wait Until(std::function<bool()> condition) {
  return {Wait::Kind::Condition, 0, std::move(condition)};
}

RoutineState::~RoutineState() {
  if (handle) handle.destroy();
}

void Routine::Stop() { Routines::Stop(state_); }
bool Routine::IsRunning() const { return state_ && state_->started && !state_->ended; }

// Must be called inside a catch block, since the exception is rethrown to get at its text.
void RoutineState::Report(const char* where) {
  ReportException(owner.Get(), where);
  if (!onFault) return;
  try {
    throw;
  } catch (const std::exception& fault) {
    onFault(fault.what());
  } catch (...) {
    onFault(where);
  }
}

void Routine::promise_type::unhandled_exception() { state->Report("routine"); }

void Routine::promise_type::WaitAwaiter::await_suspend(std::coroutine_handle<>) {
  promise.state->wait = std::move(wait);
  promise.state->since = Clock::Frame();
}

bool Routine::promise_type::OtherAwaiter::await_ready() {
  if (!other) return true;
  // A routine not yet started becomes the child, which ends with this one; one already running is
  // only waited for.
  if (!other->started && promise.state->host) {
    promise.state->child = other;
    if (!other->onFault) other->onFault = promise.state->onFault;
    (void)Routines::Start(Routine(other), *promise.state->host);
  }
  // Also ready when the other couldn't be started for lack of a host: it would never end and wake
  // this one.
  return other->ended || !other->started;
}

void Routine::promise_type::OtherAwaiter::await_suspend(std::coroutine_handle<>) {
  promise.state->waitsForOther = true;
  other->waiters.push_back(promise.state->shared_from_this());
}

Routine Routines::Start(Routine routine, SceneObject& host) {
  const State& state = routine.State();
  if (!state || state->started) return routine;
  state->started = true;
  state->host = &host;
  // On an inactive host the routine ends before any of its code runs.
  if (!host.IsActive() || IsOrphan(*state)) {
    Finish(state);
    return routine;
  }
  state->older = host.routines_;
  // `link` is the address of whichever pointer leads here, the host's head or a newer routine's
  // `older`, so `Finish` can unlink without a search.
  state->link = &host.routines_;
  if (state->older) state->older->link = &state->older;
  host.routines_ = state.get();
  running.push_back(state);
  Resume(state);
  return routine;
}

void Routines::Resume(const State& state) {
  // The copy keeps the state alive even if the resumed code drops the reference passed in.
  const State keep = state;
  keep->executing = true;
  keep->handle.resume();
  keep->executing = false;
  // A stop from inside the routine only sets `stopped`, as a running coroutine can't be destroyed;
  // it is carried out here.
  if (keep->handle.done() || keep->stopped) Finish(keep);
}

void Routines::Finish(const State& state) {
  if (state->ended) return;
  const State keep = state;
  // Set first, so that a destructor or child that leads back here finds nothing more to do.
  keep->ended = true;
  if (keep->link) *keep->link = keep->older;
  if (keep->older) keep->older->link = keep->link;
  // Its locals may own what ends other routines; the handle is cleared first.
  if (const auto handle = std::exchange(keep->handle, nullptr)) handle.destroy();
  if (const State child = std::exchange(keep->child, nullptr)) Stop(child);
  // Waiters go on at once, whether this routine ran to its end or was stopped.
  for (const State& waiter : std::exchange(keep->waiters, {})) {
    if (waiter->ended) continue;
    waiter->waitsForOther = false;
    if (IsOrphan(*waiter))
      Finish(waiter);
    else
      Resume(waiter);
  }
}

void Routines::Stop(const State& state) {
  if (!state || state->ended) return;
  state->stopped = true;
  if (state->started && !state->executing) Finish(state);
}

// A condition may end its own routine, whose variables it still uses: that ends once it has
// returned.
bool Routines::IsDue(const State& state) {
  bool isDue = false;
  state->executing = true;
  try {
    isDue = HasCome(*state);
  } catch (...) {
    state->Report("condition of a routine");
    state->stopped = true;
  }
  state->executing = false;
  if (state->stopped) Finish(state);
  return isDue && !state->ended;
}

void Routines::Run(Wait::Kind phase) {
  const bool atEnd = phase == Wait::Kind::EndOfFrame;
  // Routines started during the pass lie beyond `count` and are first looked at in the next one.
  // Ended ones stay in place until the loop is over, so the indices hold.
  const size_t count = running.size();
  for (size_t i = 0; i < count; ++i) {
    const State state = running[i];
    if (state->ended || state->executing) continue;
    if (IsOrphan(*state)) {
      Finish(state);
      continue;
    }
    if (state->waitsForOther || (state->wait.kind == Wait::Kind::EndOfFrame) != atEnd) continue;
    // Asked again because the condition may have destroyed the host or owner.
    if (IsDue(state) && !IsOrphan(*state)) Resume(state);
  }
  std::erase_if(running, [](const State& s) { return s->ended; });
}

void Routines::RunDue() { Run(Wait::Kind::Frame); }
void Routines::RunEndOfFrame() { Run(Wait::Kind::EndOfFrame); }

void Routines::EndHostedBy(SceneObject& host) {
  std::vector<State> ending;
  for (RoutineState* state = host.routines_; state; state = state->older)
    ending.push_back(state->shared_from_this());
  // The list runs from newest to oldest, so this stops the oldest first. A parent thus ends before
  // the child it started; the other way round, the child's end could resume the parent.
  for (auto state = ending.rbegin(); state != ending.rend(); ++state) Stop(*state);
}

void Routines::EndOrphans() {
  // The size is read anew each time, since finishing one may resume waiters that start more.
  for (size_t i = 0; i < running.size(); ++i) {
    const State state = running[i];
    if (!state->ended && IsOrphan(*state)) Finish(state);
  }
}

void Routines::EndAll() {
  const auto all = std::exchange(running, {});
  for (const State& state : all) {
    // Cleared first, so that ending this one doesn't resume those waiting for it.
    state->waiters.clear();
    Stop(state);
  }
}

}  // namespace engine
