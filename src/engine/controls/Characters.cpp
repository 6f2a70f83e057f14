/*
 * Finds where visible characters begin and end in UTF-8 text. Next holds the joining rules;
 * Previous, Count and First all step with it, so they agree on what one character is. Units alone
 * works on bare bytes.
 */
#include "engine/controls/Characters.h"

#include <utility>

#include "engine/text/CharacterClass.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {

// Accents and other marks that stand on the letter before them.
bool IsMark(char32_t c) {
  return (c >= 0x300 && c < 0x370) || (c >= 0x1AB0 && c < 0x1B00) || (c >= 0x1DC0 && c < 0x1E00) ||
         (c >= 0x20D0 && c < 0x2100) || (c >= 0xFE00 && c < 0xFE10) || (c >= 0xFE20 && c < 0xFE30);
}

}  // namespace

size_t Characters::Next(std::string_view text, size_t at) {
  if (at >= text.size()) return text.size();
  constexpr char32_t kJoiner = 0x200D;
  const char32_t first = NextCharacter(text, at);
  char32_t last = first;
  // `flag` survives one round only, so flag letters join in pairs: four in a row make two flags.
  for (bool flag = IsFlagLetter(first); at < text.size();) {
    size_t next = at;
    const char32_t c = NextCharacter(text, next);
    // A joiner binds only an emoji that follows it; before a plain letter the character ends.
    const bool joined = last == kJoiner && CharacterClass::Of(c).emoji;
    const bool secondFlag = std::exchange(flag, false) && IsFlagLetter(c);
    if (!joined && !secondFlag && !IsMark(c) && !ContinuesEmoji(c)) break;
    last = c;
    at = next;
  }
  return at;
}

// The search starts at `at - 2` to pass over a line break that itself ends at `at`. In "a\nb\n"
// from 4 it finds the break at 1, walks on from 2 and returns 3.
size_t Characters::Previous(std::string_view text, size_t at) {
  // What belongs together shows only from the front; a line break always ends a character.
  size_t start = at > 1 ? text.rfind('\n', at - 2) : std::string_view::npos;
  start = start == std::string_view::npos ? 0 : start + 1;
  for (size_t next = start; next < at; next = Next(text, next)) start = next;
  return start;
}

int Characters::Count(std::string_view text) {
  int count = 0;
  for (size_t at = 0; at < text.size(); at = Next(text, at)) ++count;
  return count;
}

int Characters::Units(std::string_view text) {
  int units = 0;
  for (const char each : text) {
    const auto byte = static_cast<unsigned char>(each);
    // Continuation bytes add nothing, lead bytes one, and those of four-byte characters one more
    // for the surrogate pair: two bytes of "é" give 1, four of an emoji give 2.
    units += ((byte & 0xC0) != 0x80) + (byte >= 0xF0);
  }
  return units;
}

std::string_view Characters::First(std::string_view text, int count) {
  size_t at = 0;
  for (int i = 0; i < count && at < text.size(); ++i) at = Next(text, at);
  return text.substr(0, at);
}

}  // namespace engine
