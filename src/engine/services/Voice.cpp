/*
 * Holds what is wanted of one sound and works out its place from the clock, without asking the
 * device. One side changes the wish, the other takes copies of it and reports length, waiting and
 * end; `lock_` guards both. The place is `place_` plus the time since `since_`, so whatever alters
 * how it runs calls `Settle` first.
 */
#include "engine/services/Voice.h"

#include <algorithm>
#include <cmath>

#include "engine/Clock.h"
#include "engine/services/Log.h"

namespace engine {
namespace {
constexpr float kSlowest = 0.01f;
}

// `length_` reads the member, as the parameter of the same name has been moved from. The clip must
// not be null.
Voice::Voice(std::shared_ptr<const SoundClip> clip, const SoundOptions& options)
    : clip(std::move(clip)),
      wish_{.options = options},
      length_(this->clip->Length()),
      place_(options.from),
      since_(Clock::RealTime()) {}

// Begins as waiting, so the clock stands until there is something to play.
Voice::Voice(std::shared_ptr<MediaInput> input, std::string name, const SoundOptions& options)
    : input(std::move(input)),
      name(std::move(name)),
      wish_{.options = options},
      place_(options.from),
      since_(Clock::RealTime()),
      isWaiting_(true) {}

// From place 10, two seconds at pitch 1.5 lead to 13; with a length of 12 that is 1 in a loop and
// 12 otherwise. An unknown length, 0, sets no limit. The caller holds `lock_`.
double Voice::Now() const {
  double now = place_;
  if (!wish_.isPaused && !wish_.isOver && !isWaiting_)
    now += (Clock::RealTime() - since_) * std::max(kSlowest, wish_.options.pitch);
  if (length_ <= 0) return now;
  return wish_.options.loop ? std::fmod(now, length_) : std::min(now, length_);
}

// A voice heard from the device is not ended by the clock, which may be ahead of it; its source
// calls `Stop`.
bool Voice::IsOver() const {
  return wish_.isOver || (!wish_.options.loop && !isHeard_ && length_ > 0 && Now() >= length_);
}

// Before anything changes that the place depends on.
void Voice::Settle() {
  // `Now` still counts from the old `since_`, so that must change last.
  place_ = Now();
  since_ = Clock::RealTime();
}

Voice::Wish Voice::Wanted() const {
  std::lock_guard hold(lock_);
  return wish_;
}

void Voice::Stop() {
  std::lock_guard hold(lock_);
  // Before `isOver` is set, so that the place reached is kept.
  Settle();
  wish_.isOver = true;
}

void Voice::SetPaused(bool paused) {
  std::lock_guard hold(lock_);
  Settle();
  wish_.isPaused = paused;
}

void Voice::SetLoop(bool loop) {
  std::lock_guard hold(lock_);
  Settle();
  wish_.options.loop = loop;
}

void Voice::SetVolume(float volume) {
  std::lock_guard hold(lock_);
  // No `Settle`, as volume has no bearing on the place.
  wish_.options.volume = volume;
}

void Voice::SetPitch(float pitch) {
  std::lock_guard hold(lock_);
  Settle();
  wish_.options.pitch = pitch;
}

void Voice::SetPosition(double seconds) {
  std::lock_guard hold(lock_);
  Settle();
  place_ = wish_.options.from = std::max(0., seconds);
  // A count instead of a flag, so that a second jump to the same place is noticed too.
  ++wish_.jumps;
}

bool Voice::IsPlaying() const {
  std::lock_guard hold(lock_);
  return !wish_.isPaused && !IsOver();
}

double Voice::Position() const {
  std::lock_guard hold(lock_);
  return Now();
}

double Voice::Length() const {
  std::lock_guard hold(lock_);
  return length_;
}

void Voice::SetWaiting(bool waiting) {
  std::lock_guard hold(lock_);
  if (waiting == isWaiting_) return;
  Settle();
  isWaiting_ = waiting;
}

void Voice::SetLength(double seconds) {
  std::lock_guard hold(lock_);
  length_ = seconds;
}

void Voice::SetHeard(bool heard) {
  std::lock_guard hold(lock_);
  isHeard_ = heard;
}

void Voice::Fail() {
  Log::Error("Broken sound " + name);
  // `Stop` takes the lock itself, so it is called before the lock is taken here.
  Stop();
  std::lock_guard hold(lock_);
  hasFailed_ = true;
}

bool Voice::HasFailed() const {
  std::lock_guard hold(lock_);
  return hasFailed_;
}

}  // namespace engine
