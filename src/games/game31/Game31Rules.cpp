/*
 * Reads and checks the round rows and draws the number of a lock from them.
 */
#include "games/game31/Game31Rules.h"

namespace game31 {

EXPOSE(Game31RoundConfig, RoundId, NumLength, StayTime, OcclusionProbability)

void Game31RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("NumLength", NumLength)("StayTime", StayTime);
  row("OcclusionProbability", OcclusionProbability);
}

std::string Game31RoundConfig::Fault() const {
  return NumLength < 1 || NumLength > 10 ? "1 to 10 digits fit" : "";
}

Game31Lock::Game31Lock(const Game31RoundConfig& round, engine::Random& chance) {
  for (int i = 0; i < round.NumLength; ++i) target += static_cast<char>('0' + chance.Range(0, 10));
  // The roll is 0 to 99: a probability of 0.25 covers the rolls 0 to 24, 0 covers none and 1
  // covers all.
  isCovered = round.OcclusionProbability * 100 > static_cast<float>(chance.Range(0, 100));
}

}  // namespace game31
