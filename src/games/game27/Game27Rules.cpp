/*
 * Checks the settings of a round, draws its rule and deals rows of lanterns that fit or break it.
 * Fault refuses settings with which the dealing could not work. A Game27Deal draws the values in
 * use and the wanted ones once, when it is built, and NextRow then deals from them. The stock and
 * the count of rows without a right lantern live on between rows, so one deal has to serve the
 * whole round.
 */
#include "games/game27/Game27Rules.h"

#include <algorithm>

#include "game/kit/Draws.h"

namespace game27 {

using engine::Random;

EXPOSE(Game27RoundConfig, cardColorCount, patternTpyeCount, patternColorCount, leastCardCount,
       addOneProbability, slideSpeed, slideDirection, correctProbabilityPerRow, correctType)

namespace {
constexpr int kRowsWithout = 4;   // the last of them gets a right one
constexpr float kFastest = 3.2f;  // else a lantern is gone within three seconds
// In the order of Thing: type 2 is {1, 0, 1}, so the lamp and the shape are tested and the sign's
// colour is free.
constexpr std::array<Lantern, 7> kTests{
    {{1, 1, 1}, {1, 0, 1}, {1, 1, 0}, {0, 1, 1}, {1, 0, 0}, {0, 0, 1}, {0, 1, 0}}};
}  // namespace

bool Tests(int correctType, Thing thing) {
  return kTests.at(static_cast<size_t>(correctType - 1))[thing] == 1;
}

void Game27RoundConfig::Read(Columns& row) {
  row("CardColorCount", cardColorCount)("PatternTpyeCount", patternTpyeCount);
  row("PatternColorCount", patternColorCount)("LeastCardCount", leastCardCount);
  row("AddOneProbability", addOneProbability)("SlideSpeed", slideSpeed);
  row("SlideDirection", slideDirection)("CorrectProbabilityPerRow", correctProbabilityPerRow);
  row("CorrectType", correctType);
}

std::string Game27RoundConfig::Fault() const {
  // Has to come before the calls of Tests below, which throws for a type outside the table.
  if (correctType < 1 || correctType > static_cast<int>(kTests.size()))
    return "there is no such rule";
  if (slideDirection < 0 || slideDirection > 4) return "there is no such direction";
  if (slideSpeed <= 0 || slideSpeed > kFastest) return "a lantern stays for three seconds";
  if (leastCardCount < 0 || leastCardCount > kPlaces) return "a row has four places";
  if (std::min({cardColorCount, patternTpyeCount, patternColorCount}) < 1) return "nothing to deal";
  // The most values that a tested thing can take. With type 5 and one card colour it is 1: then
  // each lantern fits, and a share below 1 can't be kept.
  const int most = std::max({Tests(correctType, kLamp) * cardColorCount,
                             Tests(correctType, kSign) * patternColorCount,
                             Tests(correctType, kShape) * patternTpyeCount});
  if (most < 2 && correctProbabilityPerRow < 1) return "no lantern can be wrong";
  return {};
}

Game27Deal::Game27Deal(const Game27RoundConfig& round, int colors, int shapes, Random& chance)
    : used_{DrawNumbers(colors, round.cardColorCount, chance),
            DrawNumbers(colors, round.patternColorCount, chance),
            DrawNumbers(shapes, round.patternTpyeCount, chance)} {
  for (const Thing thing : {kLamp, kSign, kShape})
    if (Tests(round.correctType, thing)) wanted_[thing] = chance.Pick(used_[thing]);
}

bool Game27Deal::IsRight(const Lantern& lantern) const {
  for (size_t i = 0; i < kThings; ++i)
    if (wanted_[i] != kOpen && wanted_[i] != lantern[i]) return false;
  return true;
}

Lantern Game27Deal::DrawRight(Random& chance) const {
  Lantern lantern = wanted_;
  for (size_t i = 0; i < kThings; ++i)
    if (lantern[i] == kOpen) lantern[i] = chance.Pick(used_[i]);
  return lantern;
}

Lantern Game27Deal::DrawWrong(Random& chance) const {
  // Things with a single value in use are left out: without the wanted value nothing would remain
  // to pick from.
  std::vector<size_t> tested;
  for (size_t i = 0; i < kThings; ++i)
    if (wanted_[i] != kOpen && used_[i].size() > 1) tested.push_back(i);
  if (tested.empty()) return DrawRight(chance);
  const size_t other = chance.Pick(tested);
  Lantern lantern{};
  for (size_t i = 0; i < kThings; ++i) {
    std::vector<int> from = used_[i];
    if (i == other) std::erase(from, wanted_[i]);
    lantern[i] = chance.Pick(from);
  }
  return lantern;
}

bool Game27Deal::IsNextRight(float share, Random& chance) {
  constexpr int kStock = 20;
  // Twenty at a time, rounded to the nearest: a share of 0.33 makes 6.6, which i = 0 to 6 pass, so
  // 7 are right.
  if (stock_.empty()) {
    for (int i = 0; i < kStock; ++i)
      stock_.push_back(static_cast<float>(i) + 0.5f < share * kStock);
    chance.Shuffle(stock_);
  }
  const bool isRight = stock_.back();
  stock_.pop_back();
  return isRight;
}

LanternRow Game27Deal::NextRow(const Game27RoundConfig& round, Random& chance) {
  LanternRow row;
  const int more = chance.Value() < round.addOneProbability ? 1 : 0;
  bool hasRight = false;
  for (const int place :
       DrawNumbers(kPlaces, std::min(round.leastCardCount + more, kPlaces), chance)) {
    auto& lantern = row[static_cast<size_t>(place)];
    lantern =
        IsNextRight(round.correctProbabilityPerRow, chance) ? DrawRight(chance) : DrawWrong(chance);
    // Asks the lantern itself, since DrawWrong may have to return a right one.
    hasRight |= IsRight(*lantern);
  }
  without_ = hasRight ? 0 : without_ + 1;
  // Three rows without a right one pass. The fourth gets one at a random place, empty or not, and
  // it isn't taken from the stock.
  if (without_ < kRowsWithout) return row;
  without_ = 0;
  row[static_cast<size_t>(chance.Range(0, kPlaces))] = DrawRight(chance);
  return row;
}

}  // namespace game27
