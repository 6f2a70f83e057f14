#pragma once
#include <cstdint>

namespace engine {

// The app's time. The frame loop moves it on; in a stepped run (tests, the driver) it moves only by
// what each frame is told, so that every run is the same. Readable from every thread.
class Clock {
 public:
  // Game time in seconds: the sum of all frame times, each capped at 0.1 s and scaled.
  static double Time();
  // Seconds since the start, neither capped nor scaled.
  static double RealTime();
  // Seconds since the device was started, its sleep included. Nobody can set them.
  static double BootTime();
  // Milliseconds since 1970 (UTC).
  static int64_t UnixMillis();
  // The length of this frame in game time, and without the scale.
  static float Delta();
  static float RealDelta();
  static int64_t Frame();

  // Whether that real time has come. Who waits for a moment asks in each frame: a still screen,
  // which gets few frames, then gets one in time.
  static bool HasCome(double realTime);
  // The next frame is wanted in so many seconds of real time at the latest.
  static void WakeIn(double seconds);
  // Until the first moment that was asked for since this frame began.
  static double UntilWanted();

  static float Scale();
  static void SetScale(float scale);

  // From now on time moves only through `Advance`; the date starts at the given moment.
  static void UseSteps(int64_t unixMillis);
  static bool IsStepped();
  // Called by the frame loop once a frame. `seconds` counts only in a stepped run.
  static void Advance(double seconds);
};

}  // namespace engine
