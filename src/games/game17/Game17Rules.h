#pragma once
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Some of the plates weigh together just what the bar asks for.
namespace game17 {

// A row of "Game17PassConfig".
struct Game17RoundConfig : RoundRow {
  OBJECT(Game17RoundConfig, RoundRow)
  int passID = 0;
  int targetMin = 0, targetMax = 0;  // both may come
  int formTargetCount = 0;           // plates that make up the target
  int interfereCount = 0;            // others
  int mapConfigId = 0;               // position in "Game17MapSizeConfig"

  void Read(Columns& row) override;
  std::string Fault() const override;
};

struct Game17Group {
  int target = 0;
  std::vector<int> plates;  // all different, in random order
};
Game17Group MakeGroup(const Game17RoundConfig& row, engine::Random& chance);

// Which of the plates weigh so much together, as few as possible; none when it can't be done.
std::vector<int> FindSum(const std::vector<int>& plates, int weight);

}  // namespace game17
