/*
 * Runs queued work on a few threads and brings results back to the main thread. `Run` queues a
 * job, a worker in `Work` performs it and posts its `done`, and `RunPosted` calls that in a later
 * frame. Places, numbers counted up under the lock, record the order in which work began. `Stop`
 * joins the threads and empties the queues, leaving the pool ready for new jobs.
 */
#include "engine/services/Jobs.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/Clock.h"
#include "engine/services/Activity.h"
#include "engine/services/Log.h"

namespace engine {
namespace {
using Action = Jobs::Action;

struct Job {
  uint64_t place;
  Action work, done;
};
struct Posted {
  uint64_t place;
  Action action;
};

// Lets an action posted from inside a job inherit the job's place; 0 on threads that are not
// workers.
thread_local uint64_t placeOfThisJob = 0;
std::atomic<void (*)()> wakeMain{nullptr};

// An exception that left a worker's function would end the process, so it stops here.
void Guarded(const Action& action, const char* where) {
  try {
    action();
  } catch (const std::exception& failure) {
    Log::Error(std::string(where) + ": " + failure.what());
  } catch (...) {
    Log::Error(std::string(where) + ": unknown failure");
  }
}

class Pool {
 public:
  ~Pool() { Stop(); }

  uint64_t TakePlace() {
    std::lock_guard hold(lock_);
    return ++lastPlace_;
  }

  void Run(Action work, Action done) {
    // Counted from queueing on, so that a stepped frame also waits for jobs that no worker has
    // taken yet.
    Activity::Begin();
    std::lock_guard hold(lock_);
    waiting_.push_back({++lastPlace_, std::move(work), std::move(done)});
    // One core is left to the main thread: 8 cores give 4 workers, and 1 core or an unknown number
    // gives 1.
    static const size_t most = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1;
    // A woken worker counts as idle until it takes its job, so idle workers are compared with
    // queued jobs: with 1 idle and 2 queued, another thread starts.
    if (idle_ < waiting_.size() && threads_.size() < most)
      threads_.emplace_back([this] { Work(); });
    wake_.notify_one();
  }

  void Post(Action action, uint64_t place) {
    {
      std::lock_guard hold(lock_);
      posted_.push_back({place ? place : ++lastPlace_, std::move(action)});
    }
    // Called without the lock, so that the callback may itself use the pool.
    if (const auto wake = wakeMain.load()) wake();
  }

  void RunAt(double time, Action action) {
    Clock::WakeIn(time - Clock::RealTime());
    std::lock_guard hold(lock_);
    timed_.emplace(time, std::move(action));
  }

  void RunPosted() {
    while (Action action = TakeTimed()) Guarded(action, "timed action");
    if (Clock::IsStepped()) Activity::LetFinish();
    std::vector<Posted> posted;
    {
      std::lock_guard hold(lock_);
      // Actions run from a list of their own, without the lock. What they post waits for the next
      // call, so a chain of posts cannot hold up the frame.
      posted.swap(posted_);
    }
    // Stable, because actions posted by one job share its place and must keep their order.
    if (Clock::IsStepped()) std::ranges::stable_sort(posted, {}, &Posted::place);
    for (const Posted& each : posted) Guarded(each.action, "posted action");
  }

  void Stop() {
    std::vector<std::thread> threads;
    std::deque<Job> dropped;
    {
      std::lock_guard hold(lock_);
      stopping_ = true;
      threads.swap(threads_);
      dropped.swap(waiting_);
    }
    wake_.notify_all();
    for (std::thread& thread : threads) thread.join();
    // Balances the `Begin` of jobs that never ran; otherwise a later wait for activity would not
    // end.
    for (size_t i = 0; i < dropped.size(); ++i) Activity::End();

    // Freed outside the lock: what a dropped action owns may post again.
    std::vector<Posted> posted;
    std::multimap<double, Action> timed;
    // Declared after the two lists, so it is destroyed first and the lock is open when they are
    // freed.
    std::lock_guard hold(lock_);
    posted.swap(posted_);
    timed.swap(timed_);
    stopping_ = false;
  }

 private:
  void Work() {
    std::unique_lock hold(lock_);
    while (true) {
      ++idle_;
      wake_.wait(hold, [this] { return stopping_ || !waiting_.empty(); });
      --idle_;
      if (stopping_) return;
      Job job = std::move(waiting_.front());
      waiting_.pop_front();
      hold.unlock();

      placeOfThisJob = job.place;
      Guarded(job.work, "job");
      // Frees what the work holds on this thread, before `done` can run on the main one.
      job.work = nullptr;
      // Posted before the activity ends: a stepped frame that waited for it must find the result
      // in the list.
      if (job.done) Post(std::move(job.done), job.place);
      Activity::End();

      hold.lock();
    }
  }

  Action TakeTimed() {
    std::lock_guard hold(lock_);
    if (timed_.empty() || !Clock::HasCome(timed_.begin()->first)) return {};
    return std::move(timed_.extract(timed_.begin()).mapped());
  }

  std::mutex lock_;
  std::condition_variable wake_;
  std::vector<std::thread> threads_;
  std::deque<Job> waiting_;
  std::vector<Posted> posted_;
  std::multimap<double, Action> timed_;
  size_t idle_ = 0;
  uint64_t lastPlace_ = 0;
  bool stopping_ = false;
};

Pool& ThePool() {
  static Pool pool;
  return pool;
}
}  // namespace

void Jobs::Run(Action work, Action done) { ThePool().Run(std::move(work), std::move(done)); }
void Jobs::Post(Action action, uint64_t place) {
  ThePool().Post(std::move(action), place ? place : placeOfThisJob);
}
uint64_t Jobs::TakePlace() { return ThePool().TakePlace(); }
void Jobs::WakeWith(void (*wake)()) { wakeMain = wake; }
void Jobs::RunAt(double realTime, Action action) { ThePool().RunAt(realTime, std::move(action)); }
void Jobs::RunPosted() { ThePool().RunPosted(); }
void Jobs::Shutdown() { ThePool().Stop(); }

}  // namespace engine
