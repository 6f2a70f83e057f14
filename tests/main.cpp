#include <gtest/gtest.h>
#include <stdlib.h>
#include <time.h>

// The graphics driver keeps some memory until the process ends.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:_dri.so\nleak:libEGL\nleak:libGLX\nleak:libLLVM\nleak:libgallium\nleak:SDL_EGL\n";
}

// Every test begins in the same time zone, wherever it runs.
int main(int argc, char** argv) {
  ::setenv("TZ", "UTC", 1);
  ::tzset();
  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}
