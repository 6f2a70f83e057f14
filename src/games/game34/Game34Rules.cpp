/*
 * Turns one row of round settings into the colours and the full sequence of lights for a round.
 * Fault turns away rows that can't be played, ChooseColors draws the target and its rivals, and
 * DealLights hands them out in rounded shares instead of rolling for each light.
 */
#include "games/game34/Game34Rules.h"

#include <algorithm>
#include <cmath>

#include "game/kit/Draws.h"

namespace game34 {

using engine::Random;

EXPOSE(Game34RoundConfig, mapId, targetProbability, disturbColorCount, disturbProbability,
       intervalTime)

void Game34RoundConfig::Read(Columns& row) {
  row("MapId", mapId)("TargetProbability", targetProbability);
  row("DisturbColorCount", disturbColorCount)("DisturbProbability", disturbProbability);
  row("IntervalTime", intervalTime);
}

std::string Game34RoundConfig::Fault() const {
  if (mapId < 1) return "the garden has no size";
  if (intervalTime < 0.6f) return "nobody is that quick";
  if (targetProbability * (1 - disturbProbability) <= 0) return "nothing can be touched";
  if (disturbColorCount < 1 && disturbProbability > 0) return "there is no other colour";
  return {};
}

Colors ChooseColors(int all, int disturbing, Random& chance) {
  Colors colors{0, DrawNumbers(all, disturbing + 1, chance)};
  colors.target = colors.others.back();
  colors.others.pop_back();
  return colors;
}

std::vector<int> DealLights(const Game34RoundConfig& round, const Colors& colors, int count,
                            Random& chance) {
  const auto share = [count](float part) {
    return static_cast<size_t>(std::lround(part * static_cast<float>(count)));
  };
  // Without rival colours the whole coloured share goes to the target, so the loop below never
  // picks from an empty list.
  const float others = colors.others.empty() ? 0 : round.disturbProbability;
  std::vector<int> lights(std::max<size_t>(1, share(round.targetProbability * (1 - others))),
                          colors.target);
  // With 20 lights, a target probability of 0.5 and a disturb probability of 0.4, 6 lights are
  // targets, 4 take other colours and 10 stay neutral.
  const size_t colored = std::max(lights.size(), share(round.targetProbability));
  while (lights.size() < colored) lights.push_back(chance.Pick(colors.others));
  lights.resize(static_cast<size_t>(count), kNeutral);
  chance.Shuffle(lights);
  return lights;
}

}  // namespace game34
