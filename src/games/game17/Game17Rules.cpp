/*
 * Checks the round rows, draws a target with plates that add up to it, and searches plates for a
 * given sum. MakeGroup relies on Split, which may fail on an unlucky draw, and tries again with a
 * new target. Fault turns down rows that leave too few other weights, so that MakeGroup can hand
 * out as many as the row wants.
 */
#include "games/game17/Game17Rules.h"

#include <algorithm>
#include <bit>
#include <stdexcept>

namespace game17 {

EXPOSE(Game17RoundConfig, passID, targetMin, targetMax, formTargetCount, interfereCount,
       mapConfigId)

void Game17RoundConfig::Read(Columns& row) {
  row("RoundId", passID)("TargetMin", targetMin)("TargetMax", targetMax);
  row("FormTargetCount", formTargetCount)("InterfereCount", interfereCount);
  row("MapConfigId", mapConfigId);
}

std::string Game17RoundConfig::Fault() const {
  constexpr int kLowest[]{0, 0, 4, 10, 22, 36};  // from there on no plate weighs less than 1
  // Comes first, since the count is the index into kLowest below.
  if (formTargetCount < 2 || formTargetCount > 5) return "two to five plates make up the target";
  if (targetMin < kLowest[formTargetCount]) return "the target is too light for so many plates";
  if (targetMax < targetMin) return "the heaviest target is lighter than the lightest";
  // Below a target of 10 there are 9 weights; 3 make up the target, so 6 others are the most.
  if (interfereCount >= targetMin - formTargetCount) return "there aren't so many other plates";
  return {};
}

namespace {

// Different weights that are much alike and add up; empty when the last one would be there already.
std::vector<int> Split(int target, int count, engine::Random& chance) {
  std::vector<int> plates;
  const auto isThere = [&](int plate) {
    return std::find(plates.begin(), plates.end(), plate) != plates.end();
  };
  int rest = target;
  for (int i = 1; i < count; ++i) {
    // A target of 20 with 3 plates: 20 / 3 = 6 gives 3 to 8, say 5; then 15 / 3 = 5 gives 3 to 7,
    // say 6; the last weighs 9.
    const int middle = rest / count;
    const int plate =
        chance.Range(static_cast<int>(static_cast<float>(middle) * 0.6f), middle + count);
    if (plate < 1 || isThere(plate)) return {};
    plates.push_back(plate);
    rest -= plate;
  }
  if (rest < 1 || isThere(rest)) return {};
  plates.push_back(rest);
  return plates;
}

}  // namespace

Game17Group MakeGroup(const Game17RoundConfig& row, engine::Random& chance) {
  Game17Group group;
  for (int attempt = 0; attempt < 1000 && group.plates.empty(); ++attempt) {
    group.target = chance.Range(row.targetMin, row.targetMax + 1);
    group.plates = Split(group.target, row.formTargetCount, chance);
  }
  if (group.plates.empty()) throw std::runtime_error("no plates make up the target");
  std::vector<int> others;
  // All are lighter than the target, so no single plate meets it.
  for (int plate = 1; plate < group.target; ++plate)
    if (std::find(group.plates.begin(), group.plates.end(), plate) == group.plates.end())
      others.push_back(plate);
  chance.Shuffle(others);
  others.resize(std::min(others.size(), static_cast<size_t>(row.interfereCount)));
  group.plates.insert(group.plates.end(), others.begin(), others.end());
  chance.Shuffle(group.plates);
  return group;
}

std::vector<int> FindSum(const std::vector<int>& plates, int weight) {
  unsigned best = 0;
  // Each bit of set stands for a plate, so there must be fewer than 32, and one more doubles the
  // work. The empty set isn't tried: a weight of 0 finds none as long as plates weigh something.
  for (unsigned set = 1; set < 1u << plates.size(); ++set) {
    // Of equally small sets the first one found stays.
    if (best && std::popcount(set) >= std::popcount(best)) continue;
    int sum = 0;
    for (size_t i = 0; i < plates.size(); ++i)
      if (set >> i & 1) sum += plates[i];
    if (sum == weight) best = set;
  }
  std::vector<int> found;
  for (size_t i = 0; i < plates.size(); ++i)
    if (best >> i & 1) found.push_back(static_cast<int>(i));
  return found;
}

}  // namespace game17
