#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/scene/Type.h"

// A date and a time of day as a calendar and a clock show them, without a time zone.
class DateTime {
  RECORD(DateTime)

  DateTime() = default;
  // Days and months past the end run on: 2024, 2, 30 is 1 March.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
  // On this device.
  static DateTime Now();
  static DateTime FromUnixMillis(int64_t millis);
  static DateTime FromTicks(int64_t millis) { return DateTime(millis); }
  // "2024-02-29", also with a time behind it ("2024-02-29 08:30:00"); false for anything else.
  static bool Parse(std::string_view text, DateTime& time);

  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const { return static_cast<int>(DayMillis() / 3600'000); }
  int Minute() const { return static_cast<int>(DayMillis() / 60'000 % 60); }
  int Second() const { return static_cast<int>(DayMillis() / 1000 % 60); }
  // 0 is Sunday.
  int DayOfWeek() const;
  DateTime Date() const { return DateTime(millis_ - DayMillis()); }
  DateTime AddDays(int days) const { return DateTime(millis_ + days * int64_t{86'400'000}); }
  DateTime AddMillis(int64_t millis) const { return DateTime(millis_ + millis); }
  // Since 1970-01-01 00:00 on the same clock. Differences of two are lengths of time.
  int64_t Ticks() const { return millis_; }

  // "yyyy-MM-dd HH:mm:ss" and the like: yyyy, MM, M, dd, d, HH, H, mm, ss; the rest stands as it
  // is.
  std::string ToString(std::string_view format = "yyyy-MM-dd HH:mm:ss") const;

  friend auto operator<=>(const DateTime&, const DateTime&) = default;

 private:
  explicit DateTime(int64_t millis) : millis_(millis) {}
  int64_t DayMillis() const;
  int64_t millis_ = 0;
};
