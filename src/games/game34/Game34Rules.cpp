#include "games/game34/Game34Rules.h"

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

int DrawLight(const Game34RoundConfig& round, const Colors& colors, Random& chance) {
  if (chance.Value() >= round.targetProbability) return kNeutral;
  const bool isOther = !colors.others.empty() && chance.Value() < round.disturbProbability;
  return isOther ? chance.Pick(colors.others) : colors.target;
}

}  // namespace game34
