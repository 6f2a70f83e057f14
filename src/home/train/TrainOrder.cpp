/*
 * Ranks the programmes for an hour and an age from two configuration tables. The age picks a
 * group, and the group's id is also the name of the column that holds the rank in the table of
 * programmes. Sort makes a tuple of each row and leaves the order to tuple comparison; ForNow
 * supplies the tables, the hour and the age.
 */
#include "home/train/TrainOrder.h"

#include <algorithm>
#include <tuple>

#include "account/Birthday.h"
#include "account/UserInfoModel.h"
#include "foundation/BundleManager.h"
#include "share/RuntimeTool.h"

EXPOSE_RECORD(TrainOrder, ForNow)

namespace {

// Whether one of the ranges "8,12;18,22" holds the number. One without two ends holds none.
bool Holds(std::string_view ranges, int number) {
  while (!ranges.empty()) {
    const std::string range(ranges.substr(0, ranges.find(';')));
    // The separator goes with its range. The last range has none: for "18,22" the cut would be 6
    // of 5 characters, so min limits it.
    ranges.remove_prefix(std::min(range.size() + 1, ranges.size()));
    int first = 0, last = 0;
    if (std::sscanf(range.c_str(), "%d,%d", &first, &last) == 2 && first <= number &&
        number <= last)
      return true;
  }
  return false;
}

// From 1; the last match wins.
std::string AgeGroup(const JsonData& ages, int age) {
  std::string group = "1";
  for (const JsonData& row : ages)
    if (Holds(row["AgeQuantum"].Text(), age)) group = row["AgeId"].Text();
  return group;
}

}  // namespace

std::vector<int> TrainOrder::Sort(const JsonData& types, const JsonData& ages, int hour, int age) {
  const std::string group = AgeGroup(ages, age);
  std::vector<std::tuple<bool, int, int>> places;  // in this order: out of time, rank, number
  for (const JsonData& row : types)
    places.emplace_back(!Holds(row["TimeQuantum"].Text(), hour), row.TryGetInt(group),
                        row.TryGetInt("TrainTypeId"));
  // False sorts before true, so (false, 2, 7) comes before (true, 1, 3) despite its higher rank.
  // At equal ranks the smaller number leads.
  std::ranges::sort(places);
  std::vector<int> programmes;
  for (const auto& place : places) programmes.push_back(std::get<2>(place));
  return programmes;
}

std::vector<int> TrainOrder::ForNow() {
  const auto table = [](const char* name) {
    return BundleManager::Instance().GetCommonJsonData(name, "CommonResources");
  };
  const int64_t birthday = UserInfoModel::Instance().birthday;
  const int age = birthday ? RuntimeTool::GetAgeByNow(Birthday::ToDate(birthday)) : -1;
  return Sort(table("traintypesortconfig"), table("trainagequantumconfig"), DateTime::Now().Hour(),
              age);
}
