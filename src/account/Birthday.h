#pragma once
#include "foundation/MiscUtils.h"

// Birthdays travel as the milliseconds of a midnight in China, and are the same date everywhere.
struct Birthday {
  static DateTime ToDate(int64_t millis) {
    return MiscUtils::GetChinaDateTimeByMilliseconds(millis);
  }
  static int64_t ToMillis(const DateTime& date) {
    return MiscUtils::GetMillisecondsTimeStampByDateTime(date);
  }
};
