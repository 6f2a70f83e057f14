/*
 * Keeps a date and time as one count of milliseconds on a local clock and works out the calendar
 * fields from it on demand. The time zone enters only in FromUnixMillis, which adds the device's
 * offset; after that, arithmetic and comparison work on the plain count. Parse and ToString turn
 * text into such a value and back.
 */
#include "foundation/DateTime.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <ctime>

#include "engine/Clock.h"

using namespace std::chrono;

EXPOSE_RECORD(DateTime, Now, FromUnixMillis, Year, Month, Day, Hour, Minute, Second, DayOfWeek,
              Date, AddDays, AddMillis, Ticks, (ToString), (ToString, std::string_view))

namespace {

constexpr int64_t kDay = 86'400'000;

// Rounds down, also before 1970, where plain division would round towards zero: -1 gives -86400000
// / 86400000 = -1, the day before, and not 0.
int64_t DaysBefore(int64_t millis) { return (millis >= 0 ? millis : millis - kDay + 1) / kDay; }
year_month_day Calendar(int64_t millis) {
  return year_month_day(sys_days(days(DaysBefore(millis))));
}

// Reads digits and, unless it is the last number, what follows them.
bool Take(std::string_view& text, char after, int& number) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // from_chars accepts a minus sign, so negative numbers are turned away here.
  if (error != std::errc() || number < 0) return false;
  text.remove_prefix(static_cast<size_t>(end - text.data()));
  if (!after) return true;
  if (!text.starts_with(after)) return false;
  text.remove_prefix(1);
  return true;
}

}  // namespace

DateTime::DateTime(int y, int m, int d, int hour, int minute, int second) {
  // Adding months carries into the year, so month 13 becomes January of the next one.
  const auto month = year(y) / std::chrono::month(1) + months(m - 1);
  const auto first = sys_days(month / day(1)).time_since_epoch().count();
  millis_ = (first + d - 1) * kDay + (hour * 3600 + minute * 60 + second) * int64_t{1000};
}

DateTime DateTime::Now() {
  ::tzset();  // the device may have travelled since
  return FromUnixMillis(engine::Clock::UnixMillis());
}

DateTime DateTime::FromUnixMillis(int64_t millis) {
  constexpr int64_t kLatest = 253'370'764'800'000;  // the year 9999
  // Bounds the year for localtime_r and keeps the sum below from overflowing.
  millis = std::clamp(millis, -kLatest, kLatest);
  // Rounds down to whole seconds: -1 ms becomes second -1, not 0.
  const std::time_t seconds = (millis - (millis % 1000 + 1000) % 1000) / 1000;
  std::tm local{};
  localtime_r(&seconds, &local);
  // At an offset of eight hours, instant 0 becomes 08:00, so Ticks() is not Unix time.
  return DateTime(millis + local.tm_gmtoff * int64_t{1000});
}

bool DateTime::Parse(std::string_view text, DateTime& time) {
  int y, m, d, hour = 0, minute = 0, second = 0;
  if (!Take(text, '-', y) || !Take(text, '-', m) || !Take(text, 0, d)) return false;
  // Without this the constructor would turn 2023-02-29 into 1 March.
  if (!(year(y) / m / d).ok()) return false;
  if (!text.empty()) {
    if (text[0] != ' ' && text[0] != 'T') return false;
    text.remove_prefix(1);
    if (!Take(text, ':', hour) || !Take(text, 0, minute)) return false;
    if (text.starts_with(':')) {
      text.remove_prefix(1);
      if (!Take(text, 0, second)) return false;
    }
    if (!text.empty() || hour > 23 || minute > 59 || second > 59) return false;
  }
  // Set only on success; a failed parse leaves the caller's value alone.
  time = DateTime(y, m, d, hour, minute, second);
  return true;
}

int64_t DateTime::DayMillis() const { return millis_ - DaysBefore(millis_) * kDay; }
int DateTime::Year() const { return static_cast<int>(Calendar(millis_).year()); }
int DateTime::Month() const { return static_cast<int>(unsigned(Calendar(millis_).month())); }
int DateTime::Day() const { return static_cast<int>(unsigned(Calendar(millis_).day())); }
int DateTime::DayOfWeek() const {
  return static_cast<int>(weekday(sys_days(days(DaysBefore(millis_)))).c_encoding());
}

std::string DateTime::ToString(std::string_view format) const {
  std::string text;
  for (size_t i = 0; i < format.size();) {
    const char kind = format[i];
    // A run of one letter is one field, and its length is the least number of digits: in February
    // M gives 2 and MM gives 02. Longer numbers aren't cut, so yy still gives 2024.
    size_t length = 1;
    while (i + length < format.size() && format[i + length] == kind) ++length;
    i += length;
    int number;
    switch (kind) {
      case 'y':
        number = Year();
        break;
      case 'M':
        number = Month();
        break;
      case 'd':
        number = Day();
        break;
      case 'H':
        number = Hour();
        break;
      case 'm':
        number = Minute();
        break;
      case 's':
        number = Second();
        break;
      default:
        text.append(length, kind);
        continue;
    }
    const std::string digits = std::to_string(number);
    if (digits.size() < length) text.append(length - digits.size(), '0');
    text += digits;
  }
  return text;
}
