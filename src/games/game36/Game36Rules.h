#pragma once
#include <map>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// A square table of numbers around a blank middle: 1 to N are touched in their order.
namespace game36 {

// A row of "Game36PassConfig".
struct Game36RoundConfig : RoundRow {
  OBJECT(Game36RoundConfig, RoundRow)
  int RoundId = 0;
  int MapId = 0;  // the table's size, by its position in "Game36MapSizeConfig"
  void Read(Columns& row) override;
  std::string Fault() const override;
};

// Row by row; 0 in the middle, which is one cell or, on even tables, four.
std::vector<int> MakeTable(int side, engine::Random& chance);

// How far the player is, and how fast.
class Game36Checker {
 public:
  enum class Touched { Next, Wrong, Nothing };
  // Seconds that a touched number keeps its mark, and that a run lasts from its first number on.
  static constexpr double kMarked = 2, kRun = 2;

  explicit Game36Checker(int count = 0) : count_(count) {}
  // The next number always counts. Any other one is wrong, but not again while its mark is seen.
  Touched Touch(int number, double time);
  int NowNum() const { return nowNum_; }
  int Count() const { return count_; }
  bool IsDone() const { return nowNum_ == count_; }
  // Numbers that followed within a run; the first one of each isn't among them.
  int ComboTotal() const { return comboTotal_; }
  int MaxCombo() const { return maxCombo_; }

 private:
  int count_, nowNum_ = 0;
  std::map<int, double> marked_;  // until when
  double runEnds_ = 0;
  int combo_ = 0, comboTotal_ = 0, maxCombo_ = 0;
};

}  // namespace game36
