#pragma once
#include "engine/Geometry.h"

// A colour as drawings write it: ColorOf("#FFC02E").
inline engine::Color ColorOf(const char* hex) {
  engine::Color color;
  engine::Color::Parse(hex, color);
  return color;
}
