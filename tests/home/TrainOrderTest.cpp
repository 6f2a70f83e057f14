/*
 * Sorts four kinds of training for an hour and an age: those with a range that holds the hour come
 * first, and within both halves the rank for the age group decides.
 */
#include <gtest/gtest.h>

#include "home/train/TrainOrder.h"

namespace {

TEST(TrainOrder, FollowsTheHourAndTheAge) {
  const JsonData types = JsonData::Parse(R"([
    {"TrainTypeId": "1", "TimeQuantum": "8,10",       "1": "3", "2": "1", "3": "2"},
    {"TrainTypeId": "2", "TimeQuantum": "22,23;0,5",  "1": "2", "2": "2", "3": "1"},
    {"TrainTypeId": "3", "TimeQuantum": "8,12;9,11",  "1": "4", "2": "3", "3": "3"},
    {"TrainTypeId": "4", "TimeQuantum": "9",          "1": "1", "2": "4", "3": "4"}])");
  const JsonData ages = JsonData::Parse(R"([{"AgeId": "1", "AgeQuantum": "0,17"},
    {"AgeId": "2", "AgeQuantum": "18,40"}, {"AgeId": "3", "AgeQuantum": "25,35"}])");
  struct Case {
    const char* what;
    int hour, age;
    std::vector<int> order;
  };
  // At hour 8 and age 10, types 1 and 3 fit and have ranks 3 and 4 in group 1, so they lead; 4 and
  // 2 follow with ranks 1 and 2. Age 30 lies in groups 2 and 3, and the later one wins.
  const Case cases[] = {
      {"both ends of a range count", 8, 10, {1, 3, 4, 2}},
      {"the hour after it doesn't", 11, 10, {3, 4, 2, 1}},
      {"any of several ranges does", 3, 10, {2, 4, 1, 3}},
      {"of two ranges that hold the hour neither counts twice", 10, 20, {1, 3, 2, 4}},
      {"nothing fits: the rank alone", 15, 20, {1, 2, 3, 4}},
      {"the last group that holds the age", 15, 30, {2, 1, 3, 4}},
      {"no birthday: the first group", 15, -1, {4, 2, 1, 3}},
      {"too old for all: the first group", 15, 99, {4, 2, 1, 3}},
  };
  for (const Case& test : cases)
    EXPECT_EQ(TrainOrder::Sort(types, ages, test.hour, test.age), test.order) << test.what;
  EXPECT_EQ(TrainOrder::Sort(types, {}, 15, 30), (std::vector{4, 2, 1, 3})) << "no groups at all";
}

}  // namespace
