/*
 * Walks backwards through UTF-8 text to find where the last visible character begins. Back()
 * decodes one code point at a time and moves the position; LastCharacter() goes on until nothing
 * before it belongs to the same character.
 */
#include "foundation/Characters.h"

namespace {

// Steps back over one code point; broken bytes count one by one.
char32_t Back(std::string_view text, size_t& at) {
  // Needs at > 0: an empty rest would wrap around.
  size_t start = at - 1;
  while (start > 0 && at - start < 4 && (text[start] & 0xC0) == 0x80) --start;
  const auto lead = static_cast<unsigned char>(text[start]);
  const size_t length = lead < 0x80 ? 1 : lead >= 0xF0 ? 4 : lead >= 0xE0 ? 3 : 2;
  if ((lead & 0xC0) == 0x80 || start + length != at) {
    --at;
    return 0xFFFD;
  }
  // The mask keeps the payload of the lead byte: C3 A9 gives 3, then 3 << 6 | 0x29 = 0xE9.
  char32_t c = length == 1 ? lead : lead & (0x7F >> length);
  for (size_t i = 1; i < length; ++i) c = c << 6 | (text[start + i] & 0x3F);
  at = start;
  return c;
}

constexpr char32_t kJoiner = 0x200D;

bool BelongsToTheOneBefore(char32_t c) {
  return c == kJoiner || c == 0xFE0F || c == 0x20E3 || (c >= 0x300 && c < 0x370) ||
         (c >= 0x1F3FB && c <= 0x1F3FF) || (c >= 0xE0020 && c <= 0xE007F);
}
bool IsFlagLetter(char32_t c) { return c >= 0x1F1E6 && c <= 0x1F1FF; }

}  // namespace

size_t LastCharacter(std::string_view text) {
  size_t at = text.size();
  while (at > 0) {
    const char32_t c = Back(text, at);
    if (BelongsToTheOneBefore(c)) continue;
    if (IsFlagLetter(c)) {
      // Flags are pairs, counted from the first letter of the run.
      size_t before = 0;
      for (size_t i = at; i > 0 && IsFlagLetter(Back(text, i));) ++before;
      // With three letters in a row, two stand before the last, so it is alone; with two, the one
      // before joins it.
      if (before % 2) Back(text, at);
      return at;
    }
    // Looks ahead on a copy: the joiner is consumed by the next round.
    size_t joined = at;
    if (at == 0 || Back(text, joined) != kJoiner) return at;
  }
  return 0;
}
