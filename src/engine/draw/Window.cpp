/*
 * Opens the one SDL window with its OpenGL context and keeps it, with its size in pixels, in
 * variables of this file. The order in `Open` matters: hints before the video part starts, context
 * attributes before the window, and the context before anything is asked of OpenGL. Each failure
 * goes through `Fail`, which takes everything down again, so that `Open` can be called once more.
 */
#include "engine/draw/Window.h"

#include <SDL2/SDL.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <string_view>

#include "engine/Words.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Renderer.h"

namespace engine {
namespace {
SDL_Window* window = nullptr;
int width = 0;
int height = 0;

bool Fail(std::string& why, const char* what) {
  // The message is read first, as the calls below may replace it.
  why = std::string(what) + ": " + SDL_GetError();
  if (window) SDL_DestroyWindow(window);
  window = nullptr;
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  return false;
}

bool IsSoftware(const char* driver) {
  const std::string name = LowerCase(driver ? driver : "");
  for (const char* known : {"llvmpipe", "softpipe", "swiftshader", "software", "basic render"})
    if (name.find(known) != name.npos) return true;
  return false;
}

// What the system's own bars leave free; some desktops report nothing there.
SDL_Rect Room() {
  SDL_Rect room{};
  if (SDL_GetDisplayUsableBounds(0, &room) == 0 && room.w > 0 && room.h > 0) return room;
  if (SDL_GetDisplayBounds(0, &room) == 0 && room.w > 0 && room.h > 0) return room;
  return {0, 0, 1080, 1920};
}

// A phone's shape that fits there with some room around it.
void ChooseSize(const SDL_Rect& room, int& w, int& h) {
  // A multiple of 16 makes the width come out exact: a room 1080 high gives 972, cut to 960, and a
  // width of 540.
  h = std::min(1920, room.h * 9 / 10) / 16 * 16;
  w = h * 9 / 16;
}
}  // namespace

bool Window::Open(const Options& options, std::string& why) {
  // A second call changes nothing, whatever its options are.
  if (window) return true;
  if (options.offscreen) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // nobody asks whether to quit: Ctrl-C ends it
  }
  // SDL keeps the screen on by itself unless told otherwise; this leaves the choice to
  // `KeepAwake`.
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return Fail(why, "no display");
  // Without a display SDL draws into the void unless one looks.
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  // Whoever names such a driver in the hint, or in the environment variable behind it, gets it.
  if (!options.offscreen && !SDL_GetHint(SDL_HINT_VIDEODRIVER) &&
      (driver == "offscreen" || driver == "dummy")) {
    SDL_SetError("neither X11 nor Wayland answers");
    return Fail(why, "no display");
  }

  int w = options.width;
  int h = options.height;
  const SDL_Rect room = Room();
  // One missing side is enough to have both chosen: 800 by 0 does not keep the 800.
  if (w <= 0 || h <= 0) {
    if (options.offscreen)
      w = 1080, h = 1920;
    else
      ChooseSize(room, w, h);
  }
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 0);
  const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  // Higher than the middle: its title comes on top.
  const int left = room.x + std::max(room.w - w, 0) / 2, top = room.y + std::max(room.h - h, 0) / 4;
  window = SDL_CreateWindow("Tessel", left, top, w, h, flags);
  if (!window) {
    Fail(why, "no window");
    // An X server without GLX, as some remote desktops are, may still have EGL.
    if (SDL_GetHint(SDL_HINT_VIDEO_X11_FORCE_EGL)) return false;
    // `Fail` has closed the video part, so the next `Open` starts it anew with this hint. As the
    // hint is now set, a second failure ends above instead of trying forever.
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    return Open(options, why);
  }
  // The smallest size is never more than what was asked for.
  if (!options.offscreen) SDL_SetWindowMinimumSize(window, std::min(w, 360), std::min(h, 640));
  if (!SDL_GL_CreateContext(window)) return Fail(why, "no OpenGL ES 3");
  // On a display `Swap` waits for the next refresh; offscreen there is nothing to wait for.
  SDL_GL_SetSwapInterval(options.offscreen ? 0 : 1);

  // Needs the context, which creating it has made current.
  Renderer::inSoftware = IsSoftware(reinterpret_cast<const char*>(glGetString(GL_RENDERER)));

  // With high density the window may have more pixels than the `w` and `h` it was created with.
  SDL_GL_GetDrawableSize(window, &width, &height);
  Canvas::Measure(width, height);
  return true;
}

bool Window::IsOpen() { return window != nullptr; }
SDL_Window* Window::Handle() { return window; }
int Window::Width() { return width; }
int Window::Height() { return height; }

void Window::Resized() {
  if (!window) return;
  SDL_GL_GetDrawableSize(window, &width, &height);
  Canvas::Fit(width, height);
}

void Window::KeepAwake(bool awake) {
  if (!window) return;
  awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void Window::Swap() {
  if (window) SDL_GL_SwapWindow(window);
}

}  // namespace engine
