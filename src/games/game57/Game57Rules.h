#pragma once
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Eight of 36 wells glow for a second, and are then to be tapped. A pattern is shown turned or
// mirrored, so that nobody knows it from last time.
namespace game57 {

inline constexpr int kSide = 6, kTaps = 8;

// A row of "Game57PassConfig": all rounds are alike.
struct Game57RoundConfig : RoundRow {
  OBJECT(Game57RoundConfig, RoundRow)
};

struct Game57Date {
  int dateId = 0;
  std::vector<int> targetId;  // wells, counted row by row
};

// Where a well lies after the plate was turned or mirrored in one of eight ways.
int GetChangeId(int id, int mapType);

// What a round sends: the pattern and its way, the wells that were tapped, and after how many
// milliseconds; all separated by commas.
struct Game57RequestDate {
  std::string roundData1, roundData2, roundData3;
  void Add(int id, double seconds);
};

}  // namespace game57
