#pragma once
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Butterflies light up one after the other; those of one colour are to be touched.
namespace game34 {

// A row of "Game34PassConfig"; the size is a row of "Game34MapSizeConfig".
struct Game34RoundConfig : RoundRow {
  OBJECT(Game34RoundConfig, RoundRow)
  int mapId = 0;
  float targetProbability = 0;   // that one lights up in a colour at all
  int disturbColorCount = 0;     // colours beside the target's
  float disturbProbability = 0;  // that a colour is one of these
  float intervalTime = 0;        // seconds that each is lit
  void Read(Columns& row) override;
  std::string Fault() const override;
};

// Colours are rows of "Game34Colors".
inline constexpr int kNeutral = -1;
struct Colors {
  int target = 0;
  std::vector<int> others;
};
// For a whole round.
Colors ChooseColors(int all, int disturbing, engine::Random& chance);
// What each of so many lights up in: shares of the row in random order, so that every flight brings
// as many targets.
std::vector<int> DealLights(const Game34RoundConfig& round, const Colors& colors, int count,
                            engine::Random& chance);

}  // namespace game34
