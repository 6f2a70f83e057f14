#pragma once
#include <string>

struct SDL_Window;

namespace engine {

// The app's one window with its OpenGL ES 3 context, or an invisible picture of that size where
// there is no display. It stays open until the process ends. Opening it measures the canvas.
class Window {
 public:
  struct Options {
    int width = 0, height = 0;  // in pixels; 0 takes what suits the display
    bool offscreen = false;
  };
  // False, with the reason in `why`, when there is no display or no OpenGL ES 3.
  static bool Open(const Options& options, std::string& why);
  static bool IsOpen();
  // For what SDL does with a window: text input, message boxes.
  static SDL_Window* Handle();

  static int Width();
  static int Height();
  // To be called when the system has changed the window's size.
  static void Resized();
  // Whether the system leaves the screen on when nobody touches anything.
  static void KeepAwake(bool awake);
  // Shows what was drawn.
  static void Swap();
};

}  // namespace engine
