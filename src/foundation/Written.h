#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "foundation/DateTime.h"

// How people write dates and large counts in the app's language.
struct Written {
  // "2026-12-22", or as `chinese` asks for; in English always "22 Dec 2026", without a year
  // "22 Dec".
  static std::string Date(const DateTime& day, std::string_view chinese = "yyyy-MM-dd");
  // Of a moment on the server's clock.
  static std::string Date(int64_t unixMillis);
  // Chinese counts in 万 from `firstWan` on and in 亿, English in thousands and millions.
  static std::string Count(int64_t count, int64_t firstWan, int decimals);
  // How wide one of its characters is, where a Latin letter counts one.
  static int CharacterWidth();
};
