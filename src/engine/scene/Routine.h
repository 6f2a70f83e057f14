#pragma once
#include <coroutine>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/scene/Ref.h"

namespace engine {

class SceneObject;
struct RoutineState;

// What a routine waits for.
struct Wait {
  enum class Kind { Frame, EndOfFrame, Time, RealTime, Condition };
  Kind kind = Kind::Frame;
  double until = 0;
  std::function<bool()> condition;
};
Wait NextFrame();
Wait EndOfFrame();
Wait Seconds(double seconds);
Wait RealSeconds(double seconds);
Wait Until(std::function<bool()> condition);

// A function that goes on over many frames: it runs at once up to its first wait, and ends when its
// host is hidden or destroyed, or the object whose member it is is destroyed. Begin one with
// `Start(…)` of a component, or by awaiting it in another: that gives false when it was cut short.
class [[nodiscard]] Routine {
 public:
  struct promise_type;

  Routine() = default;
  explicit Routine(std::shared_ptr<RoutineState> state) : state_(std::move(state)) {}

  // Does nothing when it has ended. A routine that stops itself runs on to its next wait.
  void Stop();
  bool IsRunning() const;
  const std::shared_ptr<RoutineState>& State() const { return state_; }

 private:
  std::shared_ptr<RoutineState> state_;
};

struct RoutineState : std::enable_shared_from_this<RoutineState> {
  std::coroutine_handle<> handle;
  Ref<Object> owner;
  bool hasOwner = false;
  Ref<SceneObject> host;
  // The next older one on that host, and where the pointer to this one is kept.
  RoutineState* older = nullptr;
  RoutineState** link = nullptr;
  Wait wait;
  int64_t since = 0;
  // Who await this one, and which one it began itself by awaiting it: that ends with it.
  std::vector<std::shared_ptr<RoutineState>> waiters;
  std::shared_ptr<RoutineState> child;
  // Hears what it throws, or one that it awaits; the log hears it anyway.
  std::function<void(const std::string& why)> onFault;
  bool waitsForOther = false, started = false, executing = false, stopped = false, ended = false,
       completed = false;

  ~RoutineState();
  // What is being thrown.
  void Report(const char* where);
};

// Runs the routines; used by the frame loop and by whoever starts one.
class Routines {
 public:
  static Routine Start(Routine routine, SceneObject& host);
  static void RunDue();
  static void RunEndOfFrame();
  static void EndHostedBy(SceneObject& host);
  // Those whose host or owner is gone.
  static void EndOrphans();
  static void EndAll();
  static void Stop(const std::shared_ptr<RoutineState>& state);

 private:
  static void Run(Wait::Kind phase);
  static void Resume(const std::shared_ptr<RoutineState>& state);
  static bool IsDue(const std::shared_ptr<RoutineState>& state);
  static void Finish(const std::shared_ptr<RoutineState>& state);
};

struct Routine::promise_type {
  // The state owns the routine; until the first `Routine` holds it, it is kept here.
  std::shared_ptr<RoutineState> fresh = std::make_shared<RoutineState>();
  RoutineState* state = fresh.get();

  template <class... A>
  promise_type(A&&... args) {
    if constexpr (sizeof...(A) > 0) SetOwner(args...);
  }
  template <class First, class... Rest>
  void SetOwner(First& first, Rest&...) {
    if constexpr (std::is_base_of_v<Object, std::remove_const_t<First>>) {
      state->owner = Ref<Object>(const_cast<std::remove_const_t<First>*>(&first));
      state->hasOwner = true;
    }
  }

  Routine get_return_object() {
    state->handle = std::coroutine_handle<promise_type>::from_promise(*this);
    return Routine(std::move(fresh));
  }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() { state->completed = true; }
  void unhandled_exception();

  struct WaitAwaiter {
    promise_type& promise;
    Wait wait;
    bool await_ready() { return false; }
    void await_suspend(std::coroutine_handle<>);
    void await_resume() {}
  };
  struct OtherAwaiter {
    promise_type& promise;
    std::shared_ptr<RoutineState> other;
    bool await_ready();
    void await_suspend(std::coroutine_handle<>);
    bool await_resume() { return other && other->completed; }
  };
  WaitAwaiter await_transform(Wait wait) { return {*this, std::move(wait)}; }
  OtherAwaiter await_transform(const Routine& other) { return {*this, other.State()}; }
};

template <class... Args>
constexpr bool kMayBeRoutine = (!std::is_reference_v<Args> && ...);
template <class First, class... Rest>
constexpr bool kMayBeRoutine<First, Rest...> =
    (!std::is_reference_v<First> || std::is_base_of_v<Object, std::remove_cvref_t<First>>) &&
    (!std::is_reference_v<Rest> && ...);

}  // namespace engine

// A lambda dies while its routine still reads its captures, and so does what is passed by
// reference.
template <class... Args>
struct std::coroutine_traits<engine::Routine, Args...> {
  static_assert(engine::kMayBeRoutine<Args...>,
                "a routine is a member of a component, or a free function that takes its arguments "
                "by value; never a lambda");
  using promise_type = engine::Routine::promise_type;
};
