#pragma once
#include <cstddef>
#include <string_view>

namespace engine {

// A text by the characters that people see: an emoji with its skin tone, a flag or a letter with
// its accent is one, however many bytes it has. Places are bytes.
struct Characters {
  // Behind the character at `at`, and before the one that ends there.
  static size_t Next(std::string_view text, size_t at);
  static size_t Previous(std::string_view text, size_t at);
  static int Count(std::string_view text);
  // In units of UTF-16, as servers count: most characters are one, pictures two and more.
  static int Units(std::string_view text);
  // The first ones, none cut in half.
  static std::string_view First(std::string_view text, int count);
};

}  // namespace engine
