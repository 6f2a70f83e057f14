// The app with its window.
#include <cstdio>
#include <string>
#include <utility>

#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "app/App.h"
#include "app/Preview.h"
#include "engine/Clock.h"
#include "engine/input/SystemInput.h"
#include "foundation/EternalGameObject.h"
#include "foundation/device/DesktopDevice.h"

namespace {

// While the app is put aside it only listens and plays music, and the battery lasts longer.
constexpr double kRestAside = 0.1;
// A screen on which something moves rests no longer between two frames.
constexpr double kLively = 0.02;

int Usage(FILE* out) {
  std::fputs(
      "tessel [--data DIR] [--lang zh|en] [--size WxH] [--open TYPE]\n"
      "  --open  begins at this page or panel, signed in at the local back end;\n"
      "          F5 shows it again from newly packed bundles\n",
      out);
  return out == stdout ? 0 : 2;
}

// Pictures pass through memory on their way to the graphics driver, and the C library keeps the
// room for others. The system gets it back when the screen has come to rest: nobody waits then.
void GiveBackMemory() {
#ifdef __GLIBC__
  malloc_trim(0);
#endif
}

void Tell(const std::string& fault) {
  if (!fault.empty()) std::fprintf(stderr, "%s\n", fault.c_str());
}

Routine BeginAt(std::string type) {
  SystemInput::functionKey = [](int key) {
    if (key == 5) Tell(Preview::Reload());
  };
  co_await Preview::SignIn(false);
  if (!Preview::IsSignedIn())
    Tell("Nobody could be signed in.");
  else if (!Preview::Open(type))
    Tell("There is no page or panel " + type + ".");
}

}  // namespace

int main(int argc, char** argv) {
  App::Options options{.isQuiet = true};
  std::string first;
  for (int i = 1; i < argc; i += 2) {
    const std::string name = argv[i], value = i + 1 < argc ? argv[i + 1] : "";
    if (name == "--help") return Usage(stdout);
    if (name == "--data" && !value.empty()) {
      options.dataFolder = value;
    } else if (name == "--open" && !value.empty()) {
      first = value;
    } else if (!options.Take(name, value)) {
      Tell("tessel can't understand: " + name + " " + value);
      return Usage(stderr);
    }
  }
  std::string why;
  if (!App::Open(options, why)) {
    std::fprintf(stderr, "tessel: %s\n", why.c_str());
    DesktopDevice::ShowNote(why, "");  // who taps an icon sees no terminal
    return 1;
  }
  if (!first.empty()) (void)EternalGameObject::Instance().Start(BeginAt(first));
  for (bool isStill = false; !App::HasEnded();) {
    const double begun = Clock::RealTime();
    App::Frame();
    const double rest = EternalGameObject::runInBackground ? kRestAside : Stage::Rest();
    if (!std::exchange(isStill, rest > kLively) && isStill) GiveBackMemory();
    const double left = rest - (Clock::RealTime() - begun);
    if (left > 0) SystemInput::Wait(left);
  }
  App::Close();
}
