#pragma once
#include <cstddef>
#include <string_view>

namespace engine {

// The character at `at`, which moves on behind it. Broken bytes count as U+FFFD, one each.
inline char32_t NextCharacter(std::string_view text, size_t& at) {
  const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
  const unsigned lead = byte(at);
  const size_t start = at++;
  if (lead < 0x80) return lead;
  const size_t more = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : 1;
  if (lead < 0xC2 || lead > 0xF4 || more >= text.size() - start) return 0xFFFD;
  char32_t c = lead & (0x3F >> more);
  for (size_t i = 1; i <= more; ++i) {
    if ((byte(start + i) & 0xC0) != 0x80) return 0xFFFD;
    c = c << 6 | (byte(start + i) & 0x3F);
  }
  const char32_t least = more == 3 ? 0x10000 : more == 2 ? 0x800 : 0x80;
  if (c < least || c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) return 0xFFFD;
  at += more;
  return c;
}

}  // namespace engine
