#pragma once

// What the app asks by itself comes one at a time: once somebody was invited to the evaluation or
// asked for a rating, nobody is recommended to them on that day.
struct DailyQuestion {
  static constexpr const char* kDay = "dailyQuestion";
  static bool IsAsked();
  static void Ask();
};
