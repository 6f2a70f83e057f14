#pragma once
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// A railway map: every two stations of one colour are to be joined by a line, and the lines
// together fill the map.
namespace game21 {

inline constexpr int kColors = 9;    // as many lines at most
inline constexpr int kShortest = 3;  // cells of a line

// A row of "Game21PassConfig"; the size is a row of "Game21MapSizeConfig".
struct Game21RoundConfig : RoundRow {
  OBJECT(Game21RoundConfig, RoundRow)
  int lineCount = 0, mapConfigId = 0;
  void Read(Columns& row) override;
  std::string Fault() const override;
};

// Cells from station to station; a cell is its row times the columns plus its column.
using Line = std::vector<int>;

// Cuts a map into lines, so that it can always be solved; throws when it has no room for them.
std::vector<Line> MakeMap(int rows, int columns, int lines, engine::Random& chance);

// The lines as they are drawn so far, and what the finger does to them.
class Game21Tracks {
 public:
  enum class Step { None, Changed, Overwritten, Completed };

  Game21Tracks() = default;
  Game21Tracks(int columns, const std::vector<Line>& solution);

  // Whether something can be drawn from this cell: a station, or a cell on a line, which is cut
  // back to it.
  bool Press(int cell);
  // The finger has come to this cell.
  Step Enter(int cell);
  void Release() { last_ = -1; }
  // Nothing is left of it but its stations.
  void Wipe(int line) { lines_.at(static_cast<size_t>(line)).clear(); }

  const std::vector<Line>& Lines() const { return lines_; }
  // Which line has its station here, or runs through it; -1: none.
  int StationOf(int cell) const { return stations_.at(static_cast<size_t>(cell)); }
  int LineAt(int cell) const;
  // The line that is being drawn, or was last.
  int Current() const { return current_; }
  bool IsComplete(int line) const;
  // All lines are complete; when solved, no cell is left over either.
  bool IsJoined() const;
  bool IsSolved() const;

 private:
  bool IsNextTo(int cell, int other) const;
  Line& Own() { return lines_.at(static_cast<size_t>(current_)); }
  void CutBack(int cell);

  int columns_ = 1, current_ = -1, last_ = -1;
  std::vector<Line> lines_;
  std::vector<int> stations_;
};

}  // namespace game21
