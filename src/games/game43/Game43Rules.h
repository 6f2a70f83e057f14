#pragma once
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Garments come in waves, and each may be washed only once: in every wave some that never were are
// to be found among others.
namespace game43 {

inline constexpr int kGarments = 45, kMostInSight = 35;

// A row of "Game43PassConfig".
struct Game43RoundConfig : RoundRow {
  OBJECT(Game43RoundConfig, RoundRow)
  int RoundId = 0;
  int ClickCount = 0;              // to be washed in each wave
  int RightClickCountAtLeast = 0;  // so many of a later wave have never been washed

  void Read(Columns& row) override;
  std::string Fault() const override;
};

struct Garment {
  int picture = 0;
  bool isWashed = false;
};

// What lies in the water, and what has been washed before.
class Laundry {
 public:
  Laundry() = default;
  // The first wave.
  Laundry(const Game43RoundConfig& round, engine::Random& chance);

  const std::vector<Garment>& Wave() const { return wave_; }
  // Whether it was right to wash this one.
  bool Wash(int index);
  bool IsWaveDone() const { return washed_ >= need_; }
  // Too few are left that were never washed for another wave.
  bool IsAllDone() const;
  // The next wave holds one more.
  void Refresh(engine::Random& chance);

 private:
  void Take(std::vector<int>& from, bool isWashed, int count, engine::Random& chance);

  std::vector<Garment> wave_;
  std::vector<int> unused_, used_;  // those that don't lie in the water
  int need_ = 0, fresh_ = 0, inSight_ = 0, washed_ = 0;
};

// Where garments lie in a room of that size: a loose grid, seen from its middle.
struct Heap {
  float size = 0;  // of a garment
  std::vector<engine::Vec2> places;
};
Heap Spread(int count, engine::Vec2 room, engine::Random& chance);

}  // namespace game43
