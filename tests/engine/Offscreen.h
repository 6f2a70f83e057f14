#pragma once
#include <gtest/gtest.h>

#include <string>

#include "engine/draw/Window.h"

namespace engine {

// Opens the one window of the test process when the first test needs it.
inline void NeedWindow() {
  std::string why;
  ASSERT_TRUE(Window::Open({.width = 1080, .height = 1920, .offscreen = true}, why)) << why;
}

}  // namespace engine
