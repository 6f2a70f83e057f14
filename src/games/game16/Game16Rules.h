#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"
#include "game/kit/Formula.h"

// Boxes sink towards the sea, each with a sum on it; whoever types its result opens it.
namespace game16 {

using ::Operator;

// A row of "Game16PassConfig".
struct Game16RoundConfig : RoundRow {
  OBJECT(Game16RoundConfig, RoundRow)
  float MoveSpeed = 50;                  // units a second
  float GenMinTime = 3, GenMaxTime = 4;  // seconds from box to box
  int SpecialGenScore = -1;              // points from one golden box to the next; -1: none
  std::vector<game16::Operator> Operator;
  int OperatorMinNum = 1, OperatorMaxNum = 1;
  float OnesProbability = 1, TensProbability = 0, HundredsProbability = 0;
  void Read(Columns& row) override;
  std::string Fault() const override;
};

struct FormulaModel {
  std::string Formula;
  int Answer = 0;
};
int GetAnswar(const std::vector<int>& numbers, const std::vector<Operator>& operators);
// Never below 0, and without a remainder.
FormulaModel GenFormula(const Game16RoundConfig& round, engine::Random& chance);

// The boxes that hang over the sea.
struct Box {
  int number = 0;  // in the order in which they came
  FormulaModel formula;
  bool isSpecial = false;
  // From the middle of the board to that of the box; how much of the way to the water lies behind
  // it, in units.
  float x = 0, width = 0, way = 0;
};

class Crane {
 public:
  static constexpr float kWay = 730;      // from the rail to the water
  static constexpr float kHeight = 150;   // of a box with what holds it
  static constexpr float kInSight = 190;  // here its sum can be read

  explicit Crane(float width) : width_(width) {}
  const std::vector<Box>& Boxes() const { return boxes_; }
  // Null when there is none.
  const Box* Lowest() const;

  // The time until the next box begins anew.
  const Box& Gen(bool isSpecial, const Game16RoundConfig& round, engine::Random& chance,
                 float way = 0);
  // Time passes: a box may come, and those that have touched the water are gone. They are returned.
  std::vector<Box> Sink(float seconds, const Game16RoundConfig& round, engine::Random& chance);

  // Takes away all boxes with that result, and when a golden one is among them, all others.
  struct Opened {
    std::vector<Box> solved, cleared;
  };
  Opened Open(int answer);
  // The one that has hung there for longest.
  std::optional<Box> TakeOldest();

 private:
  float PlaceFor(const Box& box, engine::Random& chance) const;

  float width_ = 0;
  float untilNext_ = 0;
  int count_ = 0;
  std::vector<Box> boxes_;
};

}  // namespace game16
