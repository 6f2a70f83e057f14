#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>

namespace engine {

// Work for a small pool of threads, whose results come back on the main thread at the start of a
// frame. In a stepped run the frame first waits until no `Activity` is left, and results are handed
// over in the order in which the jobs began, so that every run is the same. What work or a result
// throws is logged.
class Jobs {
 public:
  using Action = std::function<void()>;

  // `work` runs on a worker thread, `done` on the main thread, also when `work` has thrown.
  static void Run(Action work, Action done = {});

  // The same for work with a result, which `done` gets; when `work` throws, `done` is not called.
  template <class Work, class Result = std::invoke_result_t<Work&>>
    requires(!std::is_void_v<Result>)
  static void Run(Work work, std::type_identity_t<std::function<void(Result)>> done) {
    auto result = std::make_shared<std::optional<Result>>();
    Run(Action([result, work = std::move(work)]() mutable { result->emplace(work()); }),
        Action([result, done = std::move(done)] {
          if (*result) done(std::move(**result));
        }));
  }

  // From any thread to the main thread. A thread of its own (a socket's, say) takes a place where
  // its work begins and passes it along: a stepped run hands over in the order of the places.
  static void Post(Action action, uint64_t place = 0);
  static uint64_t TakePlace();

  // Called from any thread as soon as something is posted: the main thread may be resting.
  static void WakeWith(void (*wake)());

  // On the main thread, in the first frame in which `Clock::RealTime()` has reached that time,
  // before the frame waits for work in hand.
  static void RunAt(double realTime, Action action);

  // The frame loop calls this at the start of each frame, after the clock has moved.
  static void RunPosted();

  // Waits for the work that has begun, and drops all else. Jobs can be run again afterwards.
  static void Shutdown();
};

}  // namespace engine
