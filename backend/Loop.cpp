/*
 * Runs actions and file callbacks one at a time on a thread of its own, which sleeps in `poll`
 * until a file is ready or the inbox's bell, an eventfd, rings. `Post()` and `After()` fill the
 * inbox under its lock; `Run()` takes out what is due, runs it unlocked, and then serves the
 * files. A delayed action waits in the inbox while an alarm on the app's clock rings for it.
 * Alarms share ownership of the inbox, since they may outlive the loop.
 */
#include "backend/Loop.h"

#include <sys/eventfd.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "engine/Clock.h"
#include "engine/services/Activity.h"
#include "engine/services/Jobs.h"
#include "engine/services/Log.h"

namespace backend {
namespace {
// Keeps one failed action from ending the thread. Anything thrown that isn't a `std::exception`
// passes through and would end the process.
void Guarded(const std::function<void()>& action) {
  try {
    action();
  } catch (const std::exception& failure) {
    engine::Log::Error(std::string("Back end: ") + failure.what());
  }
}
}  // namespace

struct Loop::Inbox {
  ~Inbox() { ::close(bell); }
  void Post(Action action) {
    // Lives as long as the stored action that captures it, so the activity ends when `Run()`
    // clears that action.
    auto inHand = std::make_shared<engine::Activity>();
    std::lock_guard hold(lock);
    if (closed) return;
    actions.push_back([inHand, action = std::move(action)] { action(); });
    ::eventfd_write(bell, 1);
  }

  const int bell = ::eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
  std::mutex lock;
  std::vector<Action> actions;
  // By the moment in the clock's real time.
  std::multimap<double, Action> later;
  double rung = 0;  // the latest alarm
  std::atomic<bool> closed{false};
};

// Rings on the app's clock. An app in the same process that closes drops its alarms: they ring with
// the next one.
class Loop::Alarm {
 public:
  static void Set(std::shared_ptr<Inbox> inbox, double moment) {
    const auto alarm = std::make_shared<Alarm>(std::move(inbox), moment);
    engine::Jobs::RunAt(moment, [alarm] { alarm->Ring(); });
  }
  Alarm(std::shared_ptr<Inbox> inbox, double moment) : inbox_(std::move(inbox)), moment_(moment) {}
  // The job holds the only lasting reference, so a job dropped before it rang ends up here and
  // sets a new alarm for the same moment.
  ~Alarm() {
    if (!hasRung_ && !inbox_->closed) Set(inbox_, moment_);
  }

 private:
  void Ring() {
    hasRung_ = true;
    {
      // `rung` has to be set before the bell rings, or the loop could wake and find nothing due.
      // The lock is let go first because `Post()` takes it again.
      std::lock_guard hold(inbox_->lock);
      inbox_->rung = std::max(inbox_->rung, moment_);
    }
    inbox_->Post([] {});
  }

  const std::shared_ptr<Inbox> inbox_;
  const double moment_;
  bool hasRung_ = false;
};

Loop::Loop() : inbox_(std::make_shared<Inbox>()), thread_([this] { Run(); }) {}

Loop::~Loop() {
  Close();
  thread_.join();
}

void Loop::Close() {
  // Declared before the lock, so the dropped actions are destroyed after it is released; what they
  // captured may then use the inbox.
  std::vector<Action> dropped;
  std::multimap<double, Action> late;
  std::lock_guard hold(inbox_->lock);
  inbox_->closed = true;
  dropped.swap(inbox_->actions);
  late.swap(inbox_->later);
  ::eventfd_write(inbox_->bell, 1);
}

void Loop::Post(Action action) { inbox_->Post(std::move(action)); }

void Loop::After(double seconds, Action action) {
  const double moment = engine::Clock::RealTime() + seconds;
  {
    std::lock_guard hold(inbox_->lock);
    if (inbox_->closed) return;
    inbox_->later.emplace(moment, std::move(action));
  }
  // Set only once the action is stored, so that the alarm can't ring too early to find it.
  Alarm::Set(inbox_, moment);
}

void Loop::Watch(int file, short events, std::function<void(short)> ready) {
  watched_[file] = {events, std::move(ready)};
}

void Loop::Run() {
  while (true) {
    // The bell comes first, which is why the loop over the files starts at 1.
    std::vector<pollfd> files{{inbox_->bell, POLLIN, 0}};
    for (const auto& [file, watched] : watched_) files.push_back({file, watched.events, 0});
    ::poll(files.data(), files.size(), beforeWait_ ? beforeWait_() : -1);

    eventfd_t rings;
    ::eventfd_read(inbox_->bell, &rings);
    std::vector<Action> actions;
    {
      std::lock_guard hold(inbox_->lock);
      if (inbox_->closed) return;
      // What is due comes before the alarm: the app waits only for that.
      const double now = std::max(inbox_->rung, engine::Clock::RealTime());
      auto& later = inbox_->later;
      for (; !later.empty() && later.begin()->first <= now; later.erase(later.begin()))
        actions.push_back(std::move(later.begin()->second));
      std::ranges::move(inbox_->actions, std::back_inserter(actions));
      inbox_->actions.clear();
    }
    for (Action& action : actions) {
      if (!inbox_->closed) Guarded(action);
      // Frees what the action captured, its activity included, before the next one runs.
      action = nullptr;
    }
    if (inbox_->closed) return;
    for (size_t i = 1; i < files.size(); ++i) {
      if (!files[i].revents) continue;
      // An earlier one may have ended the watch, or begun another under the same number.
      const auto found = watched_.find(files[i].fd);
      if (found == watched_.end()) continue;
      // A copy, because the callback may end its own watch and would otherwise destroy itself
      // while running.
      const auto ready = found->second.ready;
      Guarded([&] { ready(files[i].revents); });
    }
  }
}

}  // namespace backend
