#pragma once
#include <cstdint>

namespace backend {

// In milliseconds, as all times are. Days begin at midnight in China, which is so far ahead.
inline constexpr int64_t kHour = 3600'000, kDay = 24 * kHour, kChina = 8 * kHour;

}  // namespace backend
