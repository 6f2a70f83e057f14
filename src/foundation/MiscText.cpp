/*
 * Converts between text and numbers, fills patterns, and measures and shortens text. The StrTo
 * functions read their parts through Split and Numbers. Fill replaces the places of a pattern and
 * leaves a format behind a colon to Formatted, which uses Fixed and Grouped. Input that cannot be
 * read gives zeros or stays as it is, without an exception. Numbers go through from_chars and
 * to_chars, so the locale has no influence.
 */
#include <charconv>
#include <cmath>

#include "engine/Random.h"
#include "engine/controls/Characters.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/Written.h"

using engine::Color;
using engine::Vec2;
using engine::Vec3;

namespace {

// The parts are views into the text and must not outlive it. Empty parts count: "1,,2" has three,
// and the empty text has one.
std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  while (true) {
    const size_t end = text.find(separator);
    parts.push_back(text.substr(0, end));
    if (end == text.npos) return parts;
    text.remove_prefix(end + 1);
  }
}

// The first numbers of a text; 0, with a line in the log, for those that are none.
template <class N>
void Numbers(std::string_view text, char separator, N* numbers, size_t count) {
  const auto parts = Split(text, separator);
  for (size_t i = 0; i < count; ++i) {
    // from_chars leaves its target untouched on an error, so the 0 has to be there first.
    numbers[i] = 0;
    std::string_view part = i < parts.size() ? parts[i] : "";
    while (part.starts_with(' ')) part.remove_prefix(1);
    // from_chars accepts a minus but no plus. It also stops at the first foreign character without
    // an error, so "12px" reads as 12.
    if (part.starts_with('+')) part.remove_prefix(1);
    const auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), numbers[i]);
    if (error != std::errc()) LogUtils::Log("No numbers: " + std::string(text), true);
  }
}

// Halves go away from zero, as people round them.
std::string Fixed(double number, int decimals) {
  // One step away from zero lifts halves that are stored a little too small. 2.675 is really
  // 2.67499..., and the next double gives "2.68"; 0.5 without decimals gives "1".
  number = std::nextafter(number, number < 0 ? -HUGE_VAL : HUGE_VAL);
  // The largest double has 309 digits before the point; with sign, point and 20 decimals that
  // still fits.
  char digits[400];
  const auto end = std::to_chars(digits, digits + sizeof digits, number, std::chars_format::fixed,
                                 std::min(decimals, 20))
                       .ptr;
  std::string text(digits, end);
  // Takes the minus from a rounded zero, so -0.001 with two decimals is "0.00".
  if (text.find_first_not_of("-0.") == text.npos) text.erase(0, text.starts_with('-'));
  return text;
}

// "12345.5" as "12,345.5".
std::string Grouped(std::string number) {
  const size_t first = number.starts_with('-');
  // Works from the right, so that earlier commas do not move later places. In "-1234567" end goes
  // from 8 to 5 and then to 2, which gives "-1,234,567".
  size_t end = std::min(number.find('.'), number.size());
  while (end > first + 3) number.insert(end -= 3, 1, ',');
  return number;
}

// "F1", "N1" (with thousands set apart) and "D2" behind the colon of a place; anything else leaves
// the argument as it is.
std::string Formatted(const std::string& argument, std::string_view format) {
  if (format.size() < 2) return argument;
  int digits = 0;
  std::from_chars(format.data() + 1, format.data() + format.size(), digits);
  if (format[0] == 'F' || format[0] == 'N') {
    double number = 0;
    const auto end = argument.data() + argument.size();
    // The whole argument has to be a number; "12px" comes back unchanged.
    if (std::from_chars(argument.data(), end, number).ptr != end) return argument;
    return format[0] == 'F' ? Fixed(number, digits) : Grouped(Fixed(number, digits));
  } else if (format[0] == 'D') {
    const bool minus = argument.starts_with('-');
    const size_t length = argument.size() - minus, wanted = static_cast<size_t>(digits);
    // The zeros go between sign and digits: "-7" with D2 has length 1 and becomes "-07". The limit
    // of 100 keeps a pattern from blowing up the text, and a negative count turns huge as size_t
    // and fails it.
    if (length < wanted && wanted < 100)
      return (minus ? "-" : "") + std::string(wanted - length, '0') + argument.substr(minus);
  }
  return argument;
}

}  // namespace

// Rounds by writing the number with so many significant digits and reading it back, then writes
// the shortest form without an exponent. 1234.5678 with 6 digits becomes 1.23457e+03 and then
// "1234.57".
std::string MiscUtils::AsText(double number, int digits) {
  char text[400], *const last = text + sizeof text;
  char* end = std::to_chars(text, last, number, std::chars_format::scientific, digits - 1).ptr;
  std::from_chars(text, end, number);
  end = std::to_chars(text, last, number, std::chars_format::fixed).ptr;
  return std::string(text, end);
}

// With "3" as its argument, "{0}名" has its close at 2 and the index also ends at 2, so the result
// is "3名". Arguments are not searched again, so braces inside them stay.
std::string MiscUtils::Fill(std::string_view pattern, const std::string* arguments, size_t count) {
  std::string text;
  while (!pattern.empty()) {
    const size_t open = pattern.find('{');
    text += pattern.substr(0, open);
    if (open == pattern.npos) break;
    pattern.remove_prefix(open);
    const size_t close = pattern.find('}');
    size_t index = count;
    const auto [end, error] =
        std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), index);
    const size_t after = static_cast<size_t>(end - pattern.data());
    if (close == pattern.npos || error != std::errc() || index >= count ||
        (after != close && pattern[after] != ':')) {
      // No valid place: the brace is copied as text, and the search goes on right behind it.
      text += '{';
      pattern.remove_prefix(1);
      continue;
    }
    text += after == close
                ? arguments[index]
                : Formatted(arguments[index], pattern.substr(after + 1, close - after - 1));
    pattern.remove_prefix(close + 1);
  }
  return text;
}

std::string MiscUtils::NumToString(int num) {
  // The number is widened before the sign is turned, because the smallest int has no positive
  // counterpart.
  if (num < 0) return "负" + (num > -100'000 ? NumToString(-num) : std::to_string(-int64_t{num}));
  if (num >= 100'000) return std::to_string(num);
  constexpr const char* kDigits[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"};
  constexpr const char* kUnits[] = {"", "十", "百", "千", "万"};
  std::string text;
  bool zero = false;
  for (int place = 4, unit = 10'000; place >= 0; --place, unit /= 10) {
    const int digit = num / unit % 10;
    if (digit == 0) {
      // Only notes a gap; the sign for zero is written when another digit follows. 10005 thus
      // gives "一万零五" with a single zero, and zeros at the end, as in 120, give none.
      zero = !text.empty();
      continue;
    }
    if (zero) text += kDigits[0];
    zero = false;
    text.append(kDigits[digit]).append(kUnits[place]);
  }
  // At the front 15 is "十五" and not "一十五"; inside a number, as in 110, the "一" stays.
  if (text.starts_with("一十")) text.erase(0, std::string_view("一").size());
  return text;
}

std::string MiscUtils::NumToString(int64_t num) { return Written::Count(num, 100'000, 2); }

int MiscUtils::GetStringLengthByGBK(std::string_view str) {
  // Four bytes of UTF-8 are two units of UTF-16, anything shorter is one.
  size_t units = 0;
  for (const char c : str)
    if ((c & 0xC0) != 0x80) units += static_cast<unsigned char>(c) >= 0xF0 ? 2 : 1;
  // ASCII has one byte and one unit and counts 1; a Chinese character of three bytes counts 1 + 2
  // / 2 = 2. "a名" has 4 bytes and 2 units, so 3. The min keeps broken UTF-8, where units can
  // exceed bytes, from wrapping below zero.
  return static_cast<int>(units + (str.size() - std::min(units, str.size())) / 2);
}

std::string MiscUtils::ReduceStringToLength(std::string_view str, int length) {
  if (GetStringLengthByGBK(str) <= length) return std::string(str);
  // Below 2 the loop's limit would be negative. Even the empty text measures 0, so the loop would
  // not end.
  if (length < 2) {
    LogUtils::LogError("No text fits into " + std::to_string(length));
    return {};
  }
  while (GetStringLengthByGBK(str) > length - 2)
    str = str.substr(0, engine::Characters::Previous(str, str.size()));
  return std::string(str) + "...";
}

std::string MiscUtils::GetRandomString(int length) {
  constexpr std::string_view kCharacters =
      "1234567890ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
  std::string text;
  for (int i = 0; i < length; ++i) text += engine::Random::Main().Pick(kCharacters);
  return text;
}

Vec2 MiscUtils::StrToV2(std::string_view text, char separator) {
  float n[2];
  Numbers(text, separator, n, 2);
  return {n[0], n[1]};
}
Vec3 MiscUtils::StrToV3(std::string_view text, char separator) {
  float n[3];
  Numbers(text, separator, n, 3);
  return {n[0], n[1], n[2]};
}
// Reading as int stops at a point, so "1.7" gives 1.
Vec2Int MiscUtils::StrToV2Int(std::string_view text, char separator) {
  int n[2];
  Numbers(text, separator, n, 2);
  return {n[0], n[1]};
}

Color MiscUtils::StrToColor(std::string_view text, char separator) {
  const size_t count = Split(text, separator).size();
  if (count != 3 && count != 4) {
    LogUtils::Log("StrToColor 转换失败 = " + std::string(text), true);
    return {};
  }
  // Only count numbers are read, so with three parts the opacity keeps its 255. "255,128,0"
  // becomes 1, about 0.5, 0 and 1.
  float n[4] = {0, 0, 0, 255};
  Numbers(text, separator, n, count);
  return {n[0] / 255, n[1] / 255, n[2] / 255, n[3] / 255};
}

float MiscUtils::VectorAngle(Vec2 from, Vec2 to) {
  // Cross and dot product are sine and cosine of the turn, both scaled by the two lengths, so the
  // vectors need not have length 1.
  const float across = from.x * to.y - from.y * to.x, along = from.x * to.x + from.y * to.y;
  return -engine::AngleOf({along, across});
}

const std::string& MiscUtils::GetKeyFromIndex(const JsonData& od, int index) {
  return od.Name(static_cast<size_t>(index));
}
