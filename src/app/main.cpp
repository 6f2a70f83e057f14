// The app with its window.
#include <cstdio>
#include <cstring>

#include "app/App.h"
#include "engine/Clock.h"
#include "engine/input/SystemInput.h"
#include "foundation/EternalGameObject.h"

namespace {

// While the app is put aside it only listens and plays music, and the battery lasts longer.
constexpr double kFrame = 1.0 / 60, kFrameAside = 0.1;

int Usage() {
  std::fputs("tessel [--data DIR] [--lang zh|en] [--size WxH]\n", stderr);
  return 2;
}

}  // namespace

int main(int argc, char** argv) {
  App::Options options;
  for (int i = 1; i < argc; i += 2) {
    if (i + 1 == argc) return Usage();
    const char* value = argv[i + 1];
    if (!std::strcmp(argv[i], "--data")) {
      options.dataFolder = value;
    } else if (!std::strcmp(argv[i], "--lang")) {
      options.language = value;
    } else if (std::strcmp(argv[i], "--size") ||
               std::sscanf(value, "%dx%d", &options.width, &options.height) != 2) {
      return Usage();
    }
  }
  std::string why;
  if (!App::Open(options, why)) {
    std::fprintf(stderr, "tessel: %s\n", why.c_str());
    return 1;
  }
  while (!App::WantsToQuit()) {
    const double begun = engine::Clock::RealTime();
    App::Frame();
    const double frame = EternalGameObject::runInBackground ? kFrameAside : kFrame;
    const double left = frame - (engine::Clock::RealTime() - begun);
    if (left > 0) engine::SystemInput::Wait(left);
  }
  App::Close();
}
