#pragma once
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"
#include "game/kit/BoardFlip.h"

// Rocks in the sea are seen for a moment. Then a course is to be drawn past them, from one island
// to the other.
namespace game7 {

// A row of "Game7PassConfig".
struct Game7RoundConfig : RoundRow {
  OBJECT(Game7RoundConfig, RoundRow)
  int passId = 0;
  float observeTime = 0;  // seconds that the rocks can be seen
  int bombNum = 0;
  int mapConfigId = 0;  // position in "Game7MapSizeConfig"
  int flipCount = 0;
  std::vector<BoardFlip> flipMode;
  int isRandom = 0;

  void Read(Columns& row) override;
  std::string Fault() const override;
};

enum class Cell { Water = 0, Rock = 1, Island = 2 };

// Row by row.
using Sea = std::vector<Cell>;

// One of the table's seas of that size and with as many rocks; throws when there is none.
Sea PickSea(const JsonData& table, const Game7RoundConfig& round, size_t cells,
            engine::Random& chance);

// Cells from island to island: the shortest free course, and a short one that strikes a rock. Empty
// when there is none.
std::vector<int> FindCourse(const Sea& sea, int columns);
std::vector<int> FindWreck(const Sea& sea, int columns);

// The course as it is drawn so far, and what the finger does to it.
class Game7Course {
 public:
  enum class Step { None, Changed, Dropped, Completed };

  Game7Course() = default;
  Game7Course(Sea sea, int columns) : sea_(std::move(sea)), columns_(columns) {}

  // It begins at an island.
  bool Press(int cell);
  // The finger has come to this cell. Going back takes the course back.
  Step Enter(int cell);
  // Nothing is left of a course that hasn't arrived.
  void Release();

  const std::vector<int>& Cells() const { return cells_; }
  bool IsComplete() const { return isComplete_; }

 private:
  Sea sea_;
  int columns_ = 1;
  std::vector<int> cells_;
  bool isComplete_ = false;
};

}  // namespace game7
