#pragma once
#include <string>
#include <vector>

#include "game/GameRoundConfig.h"

// A picture in a stand of seats: the numbers beside each line are its runs of raised cards.
namespace game4 {

inline constexpr int kSlots = 4;  // numbers that fit beside a line

// A row of "Game4PassConfig"; its id is also that of the picture in "Game4MapDataConfig".
struct Game4RoundConfig : RoundRow {
  OBJECT(Game4RoundConfig, RoundRow)
  int PassID = 0;
  std::string AnswerName;  // text id of what the picture shows
  int GivenColumn = 0;     // a column, from 1, that is raised beforehand; for practice
  // The finger crosses out lines without cards before it raises any; for practice, too.
  bool CrossFirst = false;
  void Read(Columns& row) override;
};

// Of a seat: nothing, a raised card, a cross.
enum class GRIDSTATE { UNSELECT, SELECT, DISBALE };
// What the finger does.
enum class OPTIONSTATE { SELECT, DISABLE };

// The lengths of a line's runs.
std::vector<int> GetAnswerTipsNumList(const std::vector<bool>& line);

// The board as it stands, and what strokes do to it. Cells count row by row; of the lines the rows
// come first, then the columns.
class Game4Checker {
 public:
  Game4Checker() = default;
  // Of each row its cells: a dot for an empty one. Throws when it can't be played.
  explicit Game4Checker(const std::vector<std::string>& picture);

  int Rows() const { return rows_; }
  int Columns() const { return columns_; }
  int Cells() const { return rows_ * columns_; }
  int Lines() const { return rows_ + columns_; }
  GRIDSTATE StateOf(int cell) const { return states_.at(static_cast<size_t>(cell)); }
  GRIDSTATE AnswerOf(int cell) const { return answers_.at(static_cast<size_t>(cell)); }
  void SetState(int cell, GRIDSTATE state) { states_.at(static_cast<size_t>(cell)) = state; }
  std::vector<int> CellsOf(int line) const;
  const std::vector<int>& ClueOf(int line) const { return clues_.at(static_cast<size_t>(line)); }
  // By the numbers alone; crosses count as empty.
  bool IsCorrect(int line) const;
  bool IsSolved() const;
  bool IsUntouched() const;
  // More cards are raised in some line than its numbers say.
  bool IsOverfull() const;

  // The stroke comes to this cell. False: it doesn't take it.
  bool RepGridState(int cell, OPTIONSTATE option);
  void EndDrag() { last_ = -1; }
  // Cells that aren't as in the picture, crosses on empty ones among them.
  std::vector<int> Differing() const;
  // Cards that don't belong there, and crosses where one does.
  std::vector<int> Mistakes() const;
  // Neighbours that can be raised next, for one line makes them certain; none when no line does.
  std::vector<int> NextRun() const;

 private:
  int rows_ = 0, columns_ = 0, last_ = -1;
  std::vector<GRIDSTATE> states_, answers_;
  std::vector<std::vector<int>> clues_;
  GRIDSTATE painted_ = GRIDSTATE::UNSELECT;
};

}  // namespace game4
