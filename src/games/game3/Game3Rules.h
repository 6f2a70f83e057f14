#pragma once
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Things lie in two lockers, each of them once; now and then some change sides.
namespace game3 {

// Shapes and colours are numbers here; the scene knows how they look.
inline constexpr int kShapes = 4, kColors = 4;

// A row of "Game3PassConfig".
struct Game3RoundConfig : RoundRow {
  OBJECT(Game3RoundConfig, RoundRow)
  int passId = 0;
  // Seconds until the first trade, below 0 for none; and how short the wait may become.
  std::vector<int> exchangeTimeRange;
  int exchangeReductionTime = 0;
  int elementShapeCount = 0, elementColorCount = 0, elementCount = 0;
  float colorProbability = 0;  // that a thing has another colour after its move
  int helpAutoDisposeCount = 0;

  void Read(Columns& row) override;
  std::string Fault() const override;
  // The wait that follows one of so many seconds.
  int PeriodAfter(int period) const;
};

struct Game3ItemModel {
  int sprite = 0, color = 0;
  bool operator==(const Game3ItemModel& other) const {
    return sprite == other.sprite && color == other.color;
  }
};

// The things of a round, and the numbers of those in each locker, from its first place on.
struct Lockers {
  std::vector<int> allColors;
  std::vector<Game3ItemModel> items;
  std::vector<int> left, right;

  bool IsLeft(int item) const;
  // Counts from 1; for those who can't tell the colours apart.
  int ColorNumber(int item) const;
  // Returns what has changed sides.
  std::vector<int> Exchange(float colorProbability, engine::Random& chance);

 private:
  void ChangeColor(int item, engine::Random& chance);
};

Lockers FillLockers(const Game3RoundConfig& round, engine::Random& chance);

}  // namespace game3
