/*
 * Checks a round's row, fills two lockers from it and trades things between them. FillLockers
 * makes each pair of a kept shape and colour once, so no two things are equal, and ChangeColor
 * keeps it that way. The lockers hold indexes into items, not the things themselves. Fault has to
 * accept a row before the rest uses it, since its limits keep both lockers filled but within their
 * places.
 */
#include "games/game3/Game3Rules.h"

#include <algorithm>

#include "game/kit/Draws.h"

namespace game3 {

EXPOSE(Game3RoundConfig, passId, exchangeTimeRange, exchangeReductionTime, elementShapeCount,
       elementColorCount, elementCount, colorProbability, helpAutoDisposeCount)

namespace {

constexpr int kFewest = 4, kMost = 11;  // a locker has six places and is never empty
constexpr int kFreePairs = 3;           // else a new colour can be foretold

bool Has(const std::vector<int>& list, int item) {
  return std::find(list.begin(), list.end(), item) != list.end();
}

void Move(const std::vector<int>& items, std::vector<int>& from, std::vector<int>& to) {
  // Each item has to be in from, as end() must not be erased. Those that stay keep their order and
  // close the gaps; newcomers go to the end.
  for (const int item : items) from.erase(std::find(from.begin(), from.end(), item));
  to.insert(to.end(), items.begin(), items.end());
}

}  // namespace

void Game3RoundConfig::Read(Columns& row) {
  float reduction = 0;
  row("RoundId", passId)("ExchangeTimeRange", exchangeTimeRange)("ExchangeReductionTime",
                                                                 reduction);
  row("ElementShapeCount", elementShapeCount)("ElementColorCount", elementColorCount);
  row("ElementCount", elementCount)("ColorProbability", colorProbability);
  row("HelpAutoDisposeCount", helpAutoDisposeCount);
  // The fraction is dropped: 2.9 becomes 2.
  exchangeReductionTime = static_cast<int>(reduction);
}

std::string Game3RoundConfig::Fault() const {
  if (exchangeTimeRange.size() < 2) return "the trades need a first time and a shortest one";
  // PeriodAfter shortens only a wait above the shortest one, so a shortest one that is no smaller
  // than the reduction keeps the result above 0.
  if (exchangeTimeRange[0] == 0 || exchangeReductionTime < 0 ||
      (exchangeTimeRange[0] > 0 && exchangeTimeRange[1] < exchangeReductionTime))
    return "the things would never stop trading places";
  const int pairs = std::min(elementShapeCount, kShapes) * std::min(elementColorCount, kColors);
  const int things = std::min(elementCount, pairs);
  if (things < kFewest || things > kMost) return "the lockers hold four to eleven things";
  if (colorProbability > 0 && pairs - things < kFreePairs) return "too few colours are free";
  return "";
}

int Game3RoundConfig::PeriodAfter(int period) const {
  // With a range of 10 and 4 and a reduction of 4 the waits are 10, 6, 2, 2: the last cut may go
  // below the shortest time.
  return period > exchangeTimeRange[1] ? period - exchangeReductionTime : period;
}

bool Lockers::IsLeft(int item) const { return Has(left, item); }

int Lockers::ColorNumber(int item) const {
  const int color = items[static_cast<size_t>(item)].color;
  return 1 +
         static_cast<int>(std::find(allColors.begin(), allColors.end(), color) - allColors.begin());
}

std::vector<int> Lockers::Exchange(float colorProbability, engine::Random& chance) {
  const int lefts = static_cast<int>(left.size()), rights = static_cast<int>(right.size());
  const int toRight = chance.Range(1, lefts + 1);
  // Afterwards half of them are on the right, or one more.
  const int most = rights + toRight - static_cast<int>(items.size()) / 2;
  // With four on each side and 3 going right, most is 3: 3 coming back leave 4 on the right, 2
  // leave 5. The cap is needed when all 6 of 11 go right, as only 5 are there to come back.
  const int toLeft = std::min(rights, chance.Range(most - 1, most + 1));
  std::vector<int> moved = Draw(left, toRight, chance);
  // Drawn before either Move, so that nothing which has just arrived is sent back at once.
  const std::vector<int> others = Draw(right, toLeft, chance);
  Move(moved, left, right);
  Move(others, right, left);
  moved.insert(moved.end(), others.begin(), others.end());
  for (const int item : moved)
    if (chance.Value() < colorProbability) ChangeColor(item, chance);
  return moved;
}

void Lockers::ChangeColor(int item, engine::Random& chance) {
  Game3ItemModel& model = items[static_cast<size_t>(item)];
  // The count includes the thing itself, so more than 1 means an equal one. The old colour may be
  // drawn again, and then nothing changes.
  do model.color = chance.Pick(allColors);  // its own one is always free
  while (std::count(items.begin(), items.end(), model) > 1);
}

Lockers FillLockers(const Game3RoundConfig& round, engine::Random& chance) {
  Lockers lockers;
  std::vector<int> shapes;
  for (int i = 0; i < kShapes; ++i) shapes.push_back(i);
  for (int i = 0; i < kColors; ++i) lockers.allColors.push_back(i);
  KeepRandom(shapes, round.elementShapeCount, chance);
  KeepRandom(lockers.allColors, round.elementColorCount, chance);
  for (const int color : lockers.allColors)
    for (const int shape : shapes) lockers.items.push_back({shape, color});
  KeepRandom(lockers.items, round.elementCount, chance);
  const int count = static_cast<int>(lockers.items.size());
  // An odd count gives the right locker one more: 7 become 3 and 4.
  for (int i = 0; i < count; ++i) (i < count / 2 ? lockers.left : lockers.right).push_back(i);
  return lockers;
}

}  // namespace game3
