#pragma once
#include <string>

enum class TimeStage { Morning = 1, Noon = 2, Afternoon = 3, Night = 4 };

// Small facts about the brain and good habits, each for its time of the day.
class BrainTips {
 public:
  // One that fits the hour, by chance; empty when there is none.
  static std::string ForNow();
  static TimeStage Now();
};
