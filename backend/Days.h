#pragma once
#include <chrono>
#include <cstdint>

namespace backend {

// In milliseconds, as all times are. China's clocks are so far ahead.
inline constexpr int64_t kHour = 3600'000, kDay = 24 * kHour, kChina = 8 * kHour;

// What is a date and no moment, such as a birthday, travels as that day's midnight in China and is
// the same everywhere. When something happens, `World::DayOf` says on which day.
inline int DayOfDate(int64_t unixMillis) {
  using namespace std::chrono;
  return static_cast<int>(floor<days>(milliseconds(unixMillis + kChina)).count());
}

}  // namespace backend
