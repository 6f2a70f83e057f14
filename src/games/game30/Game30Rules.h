#pragma once
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"
#include "games/game30/Pasture.h"

namespace game30 {

// A row of "Game30PassConfig".
struct Game30RoundConfig : RoundRow {
  OBJECT(Game30RoundConfig, RoundRow)
  int RoundId = 0, MapId = 0;
  // How many cells with three rails show their number, how many with one or two, and with none.
  int CountofThree = 0, CountofOthers = 0, CountofZero = 0;
  void Read(Columns& row) override;
  std::string Fault() const override;
};

struct Puzzle {
  Pasture pasture;
  std::vector<int> fence;    // its posts; it begins and ends at the first one, the gate
  std::vector<int> numbers;  // of each cell; -1 where none is shown
};

// A random fence, with those numbers of it that allow the fewest others. Throws when the pasture
// can't have as many numbers as the row asks for.
Puzzle GenRoute(const Game30RoundConfig& row, int rows, int columns, engine::Random& chance);

// How many fences through the gate fit the numbers; it doesn't count beyond `most`.
int CountFences(const Puzzle& puzzle, int most);

}  // namespace game30
