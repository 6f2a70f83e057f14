/*
 * Converts colours between hex text and parts from 0 to 1.
 */
#include "engine/Geometry.h"

#include <array>
#include <cstdio>

namespace engine {

bool Color::Parse(std::string_view text, Color& color) {
  if (text.starts_with('#')) text.remove_prefix(1);
  if (text.size() != 6 && text.size() != 8) return false;
  // Six digits leave alpha at 1. `color` is written only after every digit has passed.
  std::array<float, 4> parts{0, 0, 0, 1};
  for (size_t i = 0; i < text.size(); ++i) {
    const char c = text[i];
    const int digit = c >= '0' && c <= '9'   ? c - '0'
                      : c >= 'a' && c <= 'f' ? c - 'a' + 10
                      : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                             : -1;
    if (digit < 0) return false;
    float& part = parts[i / 2];
    // The first digit of a pair waits as sixteens, the second completes it: "80" gives 128, then
    // (128 + 0) / 255, about 0.502.
    part = i % 2 == 0 ? static_cast<float>(digit * 16) : (part + static_cast<float>(digit)) / 255;
  }
  color = {parts[0], parts[1], parts[2], parts[3]};
  return true;
}

std::string Color::Hex() const {
  const auto byte = [](float part) {
    return static_cast<unsigned>(std::lround(std::clamp(part, 0.f, 1.f) * 255));
  };
  // Room for "#", eight digits and the closing zero; clamping keeps each part at two digits.
  char text[10];
  std::snprintf(text, sizeof text, "#%02X%02X%02X%02X", byte(r), byte(g), byte(b), byte(a));
  return text;
}

}  // namespace engine
