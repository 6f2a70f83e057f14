/*
 * Keeps the app's time in atomics that `Advance` renews once a frame. Real time comes from the
 * steady clock or, in a stepped run, from a sum of steps; game time grows by capped and scaled
 * frame lengths. Waiters leave their moment in `wanted`, which holds the earliest one.
 */
#include "engine/Clock.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <ctime>
#include <limits>

#include "engine/services/Activity.h"

namespace engine {
namespace {
using Steady = std::chrono::steady_clock;
constexpr double kLongestFrame = 0.1;

const Steady::time_point started = Steady::now();
std::atomic<bool> stepped{false};
constexpr double kNever = std::numeric_limits<double>::infinity();
std::atomic<double> steppedTime{0}, gameTime{0}, lastFrame{0}, wanted{kNever};
std::atomic<int64_t> steppedStart{0}, frame{0};
std::atomic<float> delta{0}, realDelta{0}, scale{1};
}  // namespace

double Clock::Time() { return gameTime; }

double Clock::RealTime() {
  if (stepped) return steppedTime;
  return std::chrono::duration<double>(Steady::now() - started).count();
}

double Clock::BootTime() {
  if (stepped) return steppedTime;
  timespec time;
  ::clock_gettime(CLOCK_BOOTTIME, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

int64_t Clock::UnixMillis() {
  // Started at date 10000 with 2.5 s on the clock, `steppedStart` is 7500; a step of 0.5 s then
  // gives 7500 + 3000 = 10500.
  if (stepped) return steppedStart + static_cast<int64_t>(steppedTime * 1000 + 0.5);
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

float Clock::Delta() { return delta; }
float Clock::RealDelta() { return realDelta; }
int64_t Clock::Frame() { return frame; }
bool Clock::HasCome(double realTime) {
  const double left = realTime - RealTime();
  if (left > 0) WakeIn(left);
  return left <= 0;
}

void Clock::WakeIn(double seconds) {
  const double moment = RealTime() + seconds;
  double known = wanted;
  // A failed exchange reloads `known`, so an earlier moment set by another thread is never
  // replaced by a later one.
  while (moment < known && !wanted.compare_exchange_weak(known, moment)) {
  }
}

// Infinite if nobody has asked, negative once the moment has passed.
double Clock::UntilWanted() { return wanted - RealTime(); }

float Clock::Scale() { return scale; }
void Clock::SetScale(float value) { scale = std::max(0.f, value); }

void Clock::UseSteps(int64_t unixMillis) {
  // Goes on from the current real time, so `RealTime` doesn't jump. `stepped` is set last: a
  // thread that sees it finds the other values ready.
  steppedTime = lastFrame = RealTime();
  steppedStart = unixMillis - static_cast<int64_t>(steppedTime * 1000);
  stepped = true;
}

bool Clock::IsStepped() { return stepped; }

void Clock::Advance(double seconds) {
  if (stepped) {
    Activity::LetFinish();
    steppedTime = steppedTime + seconds;
  }
  const double now = RealTime();
  // A frame of 0.25 s at scale 0.5 counts as 0.1 real and 0.05 game seconds.
  realDelta = static_cast<float>(std::min(now - lastFrame, kLongestFrame));
  delta = realDelta * scale;
  lastFrame = now;
  gameTime = gameTime + delta;
  ++frame;
  // Requests last one frame, so waiters must ask again.
  wanted = kNever;
}

}  // namespace engine
