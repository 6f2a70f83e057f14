#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Two karts drive side by side, each on its own runway of two lanes. Rows with cups and tyres come
// towards them.
namespace game18 {

enum class Game18ObstacleType { Null = 0, Obstacle = 1, Gold = 2 };

// What lies on the left and the right lane of a row.
using Lanes = std::array<Game18ObstacleType, 2>;

inline constexpr float kRowHeight = 160;

// A row of "Game18PassConfig".
struct Game18RoundConfig : RoundRow {
  OBJECT(Game18RoundConfig, RoundRow)
  // Units a second, the smallest and the greatest gap between rows, a number that nothing uses, and
  // the points for a unit.
  std::vector<float> PlusSpeed;
  std::string Invincible;
  int PerPlusScore = 0;  // of a cup
  int MileageSpace = 0;
  int CollisonTime = 0;  // seconds that a crash costs

  void Read(Columns& row) override;
  std::string Fault() const override;
  float MoveSpeed() const { return PlusSpeed[0]; }
  float DistanceScore() const { return PlusSpeed[4]; }
  float DrawGap(engine::Random& chance) const;
};

// Never the same on both lanes.
Lanes DrawLanes(engine::Random& chance);
// Where a good driver is when the row comes: at the cup, else away from the tyres.
bool IsGood(const Lanes& row, int lane);
// Where a kart crashes.
bool IsBad(const Lanes& row, int lane);

}  // namespace game18
