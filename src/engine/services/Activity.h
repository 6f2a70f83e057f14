#pragma once

namespace engine {

// Work that other threads have in hand. In a stepped run the frame loop lets no time pass while any
// is left, so that a reply arrives in the same frame in every run. Whoever passes work to another
// thread holds an `Activity` until its result is posted; a wait for the clock must not hold one.
class Activity {
 public:
  Activity() { Begin(); }
  ~Activity() { End(); }
  Activity(const Activity&) = delete;
  Activity& operator=(const Activity&) = delete;

  // For work that begins on one thread and ends on another.
  static void Begin();
  static void End();
  // Blocks until none is left; false after that many seconds of wall time.
  static bool WaitForNone(double seconds);
  // The same for the frames of a stepped run. Once something has lasted 20 seconds of wall time,
  // frames no longer wait for it until it has ended: time passes, and time-outs can catch it.
  static void LetFinish();
};

}  // namespace engine
