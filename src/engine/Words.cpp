/*
 * Splits, trims and compares texts byte by byte; only trimming decodes whole characters, since
 * wide and invisible blanks take several bytes. The functions keep no state.
 */
#include "engine/Words.h"

#include <algorithm>

#include "engine/text/CharacterClass.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {

char Lower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; }

bool IsBlank(char32_t c) {
  return c == ' ' || (c >= '\t' && c <= '\r') || c == 0xA0 || (c >= 0x2000 && c <= 0x200F) ||
         c == 0x2028 || c == 0x2029 || c == 0x202F || c == 0x205F || c == 0x2060 || c == 0x2800 ||
         c == 0x3000 || c == 0x3164 || c == 0xFEFF;
}

}  // namespace

std::vector<std::string> Words(std::string_view text, std::string_view between) {
  std::vector<std::string> words;
  for (size_t at = 0; at < text.size();) {
    // Without another separator the piece runs to the end of the text. With two blanks in a row,
    // as in "a  b", the second search ends where it began, so no empty word is stored.
    const size_t end = std::min(text.find_first_of(between, at), text.size());
    if (end > at) words.emplace_back(text.substr(at, end - at));
    at = end + 1;
  }
  return words;
}

// The result points into `text`, so it must not outlive the characters behind it.
std::string_view Trimmed(std::string_view text) {
  size_t first = text.size(), end = 0;
  for (size_t at = 0; at < text.size();) {
    const size_t start = at;
    const char32_t c = NextCharacter(text, at);
    const bool hasNothingBefore = end == 0;
    // Hidden characters are dropped only while nothing visible has come. Later ones move `end`
    // along and stay, as they can belong to the character before them.
    if (IsBlank(c) || (hasNothingBefore && CharacterClass::Of(c).hidden)) continue;
    first = std::min(first, start);
    end = at;
  }
  return end ? text.substr(first, end - first) : std::string_view();
}

std::string WithoutBlanks(std::string_view text) {
  std::string rest(text);
  std::erase(rest, ' ');
  return rest;
}

std::string LowerCase(std::string_view text) {
  std::string lower(text);
  for (char& c : lower) c = Lower(c);
  return lower;
}

bool SameButForCase(std::string_view a, std::string_view b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                    [](char x, char y) { return Lower(x) == Lower(y); });
}

}  // namespace engine
