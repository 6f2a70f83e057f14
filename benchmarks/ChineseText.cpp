/*
 * Builds repeatable Chinese text for the benchmarks from a table of 600 characters. The table is
 * made once, by turning GB 2312 byte pairs into UTF-8 with iconv.
 */
#include "benchmarks/ChineseText.h"

#include <iconv.h>

#include <vector>

namespace {

constexpr int kCharacters = 600;

// The first level of the GB 2312 character set: the 3,755 common characters, ordered by sound.
std::vector<std::string> Common() {
  std::vector<std::string> all;
  iconv_t converter = iconv_open("UTF-8", "GB2312");
  for (int i = 0; i < kCharacters; ++i) {
    // Steps of six spread the 600 over the level; the last place, 599 * 6 = 3594, still lies below
    // 3,755.
    const int place = i * 6;
    char in[2] = {static_cast<char>(0xB0 + place / 94), static_cast<char>(0xA1 + place % 94)};
    char out[4] = {};
    char* from = in;
    char* to = out;
    size_t left = 2;
    size_t room = 4;
    iconv(converter, &from, &left, &to, &room);
    all.emplace_back(out, 4 - room);
  }
  iconv_close(converter);
  return all;
}

}  // namespace

std::string ChineseText(int first, int length) {
  static const std::vector<std::string> common = Common();
  std::string text;
  // 7 and 600 share no divisor, so 600 indexes in a row give 600 different characters before the
  // text repeats.
  for (int i = first; i < first + length; ++i)
    text += common[static_cast<size_t>(i * 7 % kCharacters)];
  return text;
}
