/*
 * Checks a round's row and works out which colours the drawing gets, which pots are offered and
 * how many pieces match. The functions keep no state; chance comes from the Random passed in.
 */
#include "games/game37/Game37Rules.h"

#include <algorithm>

#include "game/kit/Draws.h"

namespace game37 {

using engine::Random;

EXPOSE(Game37RoundConfig, RoundId, DataId, DisplayTime, SurplusColorCount)

void Game37RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("DataId", DataId)("DisplayTime", DisplayTime);
  row("SurplusColorCount", SurplusColorCount);
}

std::string Game37RoundConfig::Fault() const {
  if (DisplayTime < 1) return "nobody can remember a drawing in less than a second";
  return SurplusColorCount < 0 ? "fewer pots than colours" : "";
}

Colors Distinct(const Colors& drawn) {
  Colors each;
  for (const engine::Color& color : drawn)
    if (std::find(each.begin(), each.end(), color) == each.end()) each.push_back(color);
  return each;
}

// Red, red, blue, blue starts as red, blue, gets two random picks and is shuffled, so the number
// of pieces per colour may differ from the drawing's.
Colors ShareColors(const Colors& drawn, Random& chance) {
  Colors shared = Distinct(drawn);
  const Colors each = shared;
  while (shared.size() < drawn.size()) shared.push_back(chance.Pick(each));
  chance.Shuffle(shared);
  return shared;
}

Colors MixPalette(const Colors& drawn, Colors more, int surplus, Random& chance) {
  Colors pots = Distinct(drawn);
  KeepRandom(more, surplus, chance);
  pots.insert(pots.end(), more.begin(), more.end());
  chance.Shuffle(pots);
  return pots;
}

// Throws if painted is shorter than answer, since at() checks the range.
Judgement Judge(const Colors& painted, const Colors& answer) {
  Colors right;
  for (size_t i = 0; i < answer.size(); ++i)
    if (painted.at(i) == answer[i]) right.push_back(answer[i]);
  return {static_cast<int>(right.size()), static_cast<int>(Distinct(right).size())};
}

}  // namespace game37
