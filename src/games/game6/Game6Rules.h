#pragma once
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// A ball rolls over a table, turns at hidden cushions and drops into a pocket.
namespace game6 {

// A row of "Game6PassConfig".
struct Game6RoundConfig : RoundRow {
  OBJECT(Game6RoundConfig, RoundRow)
  int RoundId = 0;
  int Row = 0, Col = 0;  // without the pockets around them
  float Width = 0, Height = 0;
  int JammingEjection = 0;  // cushions off the way
  int EjectionTimes = 0;    // how often the ball turns
  float ShowEjcTIme = 0;    // seconds that the cushions can be seen
  int RoundScore = 0;
  // Seconds in which the cushions come and go.
  float RisingTime = 0.8f, SinkingTime = 0.3f;

  void Read(Columns& row) override;
  std::string Fault() const override;
};

enum class CTRLTYPE { NONE, DISABLE, ROUTE, NAV, EJECTION, TARGET, SHOOTPOINT };
enum class DIR { NONE, UP, DOWN, LEFT, RIGHT };
// From the lower left to the upper right, and from the upper left to the lower right.
enum class EJECTIONTYPE { NONE, LEFTUP, RIGHTUP };

struct Game6Cell {
  CTRLTYPE Type = CTRLTYPE::NAV;
  DIR Forward = DIR::NONE;  // of a pocket: onto the table
  EJECTIONTYPE EjectionType = EJECTIONTYPE::NONE;
};

DIR Turn(DIR direction, EJECTIONTYPE cushion);

// The table of a round with its ring of pockets, row by row.
class Game6Pass {
 public:
  int ShootPoint = -1, TargetGrid = -1;

  Game6Pass() = default;
  // Throws when no table can be found on which the ball turns as often as the row says.
  Game6Pass(const Game6RoundConfig& row, engine::Random& chance);

  const std::vector<Game6Cell>& Cells() const { return cells_; }
  const Game6Cell& operator[](int cell) const { return cells_.at(static_cast<size_t>(cell)); }
  int Columns() const { return columns_; }
  DIR GetEjectionDir(int cell, DIR direction) const;
  // Where the cell points as it is seen: y upwards.
  static engine::Vec2 ConvertDir(const Game6Cell& cell);
  // All pockets, clockwise from the one after this.
  std::vector<int> RingAfter(int pocket) const;

 private:
  Game6Cell& At(int cell) { return cells_.at(static_cast<size_t>(cell)); }
  int Next(int cell, DIR direction) const;
  std::vector<int> SearchContrl(CTRLTYPE type) const;
  std::vector<int> SearchUseCtrl(int cell, DIR direction) const;
  bool GenRoute(int ejectionTimes, engine::Random& chance);
  DIR SetEjectionDir(int cell, DIR direction);
  bool FindTarget(int cell, DIR direction);
  void GenJmming(int count, engine::Random& chance);

  int columns_ = 0, rows_ = 0;
  std::vector<Game6Cell> cells_;
};

}  // namespace game6
