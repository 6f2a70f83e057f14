#pragma once
#include <string>

// Small facts about the brain and good habits, each for its time of the day.
class BrainTips {
 public:
  // One that fits the hour, by chance; empty when there is none.
  static std::string ForNow();
};
