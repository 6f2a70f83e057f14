#pragma once
#include <array>
#include <optional>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Lanterns drift by in rows of four places. A rule names one to three things that a right one has:
// its own colour, the colour of its sign, and what the sign shows.
namespace game27 {

enum Thing { kLamp = 0, kSign = 1, kShape = 2 };
inline constexpr int kThings = 3, kPlaces = 4;
inline constexpr int kOpen = -1;
// By `Thing`: rows of "Game27DataConfig", counted for colours and shapes; in a rule also `kOpen`.
using Lantern = std::array<int, kThings>;
using LanternRow = std::array<std::optional<Lantern>, kPlaces>;

// A row of "Game27PassConfig".
struct Game27RoundConfig : RoundRow {
  OBJECT(Game27RoundConfig, RoundRow)
  int cardColorCount = 0, patternTpyeCount = 0, patternColorCount = 0;
  int leastCardCount = 0;       // lanterns in a row
  float addOneProbability = 0;  // that there is one more
  float slideSpeed = 0;         // hundreds of units a second
  int slideDirection = 0;       // up, down, left and right; 0: any
  float correctProbabilityPerRow = 0;
  int correctType = 0;  // of the rule, from 1
  void Read(Columns& row) override;
  std::string Fault() const override;
};

// What the rules of each type look at.
bool Tests(int correctType, Thing thing);

// The rule of a round, and the lanterns that are dealt for it.
class Game27Deal {
 public:
  Game27Deal() = default;
  Game27Deal(const Game27RoundConfig& round, int colors, int shapes, engine::Random& chance);

  const Lantern& Wanted() const { return wanted_; }
  bool IsRight(const Lantern& lantern) const;
  // Every fourth row at the latest has a right one.
  LanternRow NextRow(const Game27RoundConfig& round, engine::Random& chance);

 private:
  // From a shuffled stock, so that everybody meets as many.
  bool IsNextRight(float share, engine::Random& chance);
  Lantern DrawRight(engine::Random& chance) const;
  // Differs from the rule for sure; where that can't be, it is a right one.
  Lantern DrawWrong(engine::Random& chance) const;

  Lantern wanted_{kOpen, kOpen, kOpen};
  std::array<std::vector<int>, kThings> used_;  // in this round
  std::vector<int> stock_;                      // 1: right
  int without_ = 0;                             // rows in a row
};

}  // namespace game27
