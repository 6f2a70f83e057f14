#pragma once
#include <vector>

#include "foundation/JsonData.h"

// In which order the programmes are offered: first those that fit the hour, in both groups by their
// rank for the user's age.
class TrainOrder {
  RECORD(TrainOrder)
  // The numbers of the programmes. `types` and `ages` are the tables "traintypesortconfig" and
  // "trainagequantumconfig"; an unknown age is -1.
  static std::vector<int> Sort(const JsonData& types, const JsonData& ages, int hour, int age);
  // For the signed-in user, now.
  static std::vector<int> ForNow();
};
