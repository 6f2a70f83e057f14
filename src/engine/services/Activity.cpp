/*
 * Counts work in hand under one lock and wakes the waiting threads when the count falls to zero.
 */
#include "engine/services/Activity.h"

#include <chrono>
#include <condition_variable>
#include <mutex>

#include "engine/services/Log.h"

namespace engine {
namespace {
std::mutex lock;
std::condition_variable none;
int running = 0;
bool isStuck = false;
}  // namespace

void Activity::Begin() {
  std::lock_guard hold(lock);
  ++running;
}

void Activity::End() {
  std::lock_guard hold(lock);
  if (--running == 0) none.notify_all();
}

bool Activity::WaitForNone(double seconds) {
  std::unique_lock hold(lock);
  return none.wait_for(hold, std::chrono::duration<double>(seconds), [] { return running == 0; });
}

void Activity::LetFinish() {
  // Once stuck, a wait of 0 seconds still tests the count, so the first frame after the work has
  // ended clears `isStuck` and full waits return.
  const bool ended = WaitForNone(isStuck ? 0 : 20);
  if (!ended && !isStuck) Log::Warning("Work in hand does not end; the clock moves on without it");
  isStuck = !ended;
}

}  // namespace engine
