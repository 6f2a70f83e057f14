#include <gtest/gtest.h>

// The graphics driver keeps some memory until the process ends.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:_dri.so\nleak:libEGL\nleak:libGLX\nleak:libLLVM\nleak:libgallium\nleak:SDL_EGL\n";
}

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}
