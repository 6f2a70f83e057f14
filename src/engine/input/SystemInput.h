#pragma once
#include <functional>

namespace engine {

// What the window tells: the mouse (finger 0), touches, the wheel, keys, typed text and what an
// input method is still composing, changes of the window, and the wish to quit.
class SystemInput {
 public:
  // Makes the frames of the stage take their input from here.
  static void Install();
  // F1 is 1. The app uses none of these keys, tools may.
  static std::function<void(int number)> functionKey;
  // The window was closed.
  static bool WantsToQuit();
  // Rests until something happens, at most that long: a finger, a key, a finished job.
  static void Wait(double seconds);
};

}  // namespace engine
