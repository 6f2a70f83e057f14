#pragma once
#include <poll.h>

#include <functional>
#include <future>
#include <map>
#include <memory>
#include <thread>

namespace backend {

// The back end's one thread. All that the back end does runs here, one thing after another, so
// nothing else in it needs a lock.
class Loop {
 public:
  using Action = std::function<void()>;

  Loop();
  ~Loop();
  Loop(const Loop&) = delete;

  // From any thread, in the order of the calls. Counts as an `engine::Activity` until it has run.
  void Post(Action action);
  // The same, and waits for the result.
  template <class Work>
  auto Ask(Work work) {
    using Result = std::invoke_result_t<Work&>;
    auto task = std::make_shared<std::packaged_task<Result()>>(std::move(work));
    auto result = task->get_future();
    Post([task] { (*task)(); });
    return result.get();
  }
  // Nothing more runs, not even what was posted before.
  void Close();
  // On the engine's clock; until then no `Activity` is held, so that a stepped clock moves on.
  void After(double seconds, Action action);

  // For use on the thread only: `ready` gets what `poll` says about the file.
  void Watch(int file, short events, std::function<void(short)> ready);
  void Unwatch(int file) { watched_.erase(file); }
  // Runs before each wait and says how many milliseconds that may last, or -1.
  void SetBeforeWait(std::function<int()> action) { beforeWait_ = std::move(action); }

 private:
  struct Inbox;
  class Alarm;
  struct Watched {
    short events;
    std::function<void(short)> ready;
  };
  void Run();

  std::shared_ptr<Inbox> inbox_;
  std::map<int, Watched> watched_;
  std::function<int()> beforeWait_;
  std::thread thread_;
};

}  // namespace backend
