#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"
#include "game/kit/Formula.h"

// Numbers stand in rows and columns, each of which is a formula with its result at the end. Some of
// the numbers are blank; those that belong there are offered below.
namespace game44 {

// A row of "Game44PassConfig".
struct Game44RoundConfig : RoundRow {
  OBJECT(Game44RoundConfig, RoundRow)
  int MapSizeId = 1;
  int NumberOfPromptNumbers = 5;  // that are shown; all others are blank
  int SelectableNumber = 4;       // that are offered
  void Read(Columns& row) override;
  std::string Fault() const override;
};

enum class Game44ItemNumberType { NotNumber, FixedNumber, BlankNumber, ResultNumber };

// A cell of the board. The lower right corner is no number.
struct Game44ItemModel {
  int Number = 0;
  int TmpNumber = 0;  // what the player has put there; 0: nothing yet
  Game44ItemNumberType NumType = Game44ItemNumberType::NotNumber;
  std::string rowSign, columnSign;  // that stand behind it and below it
};

class Game44Map {
 public:
  Game44Map() = default;
  // So many numbers high and wide, three to five each way; results come on top. All divisions come
  // out, and no line takes away more than it has just added. Throws when the row leaves no such
  // board.
  Game44Map(int rows, int columns, const Game44RoundConfig& round, engine::Random& chance);

  // Row by row, each with its result at the end, and the results of the columns.
  const std::vector<Game44ItemModel>& Items() const { return items_; }
  int Columns() const { return columns_ + 1; }
  const std::vector<int>& Offered() const { return offered_; }
  int Blanks() const;
  bool HasDivision() const;

  void Fill(int item, int number);
  // Whether the line that ends in this result is true.
  bool IsRight(int result) const;
  // It is full and isn't true.
  bool IsWrong(int result) const;
  bool IsFull() const;
  bool IsSolved() const;

  // A blank that lacks its number, best one that has no other such blank in its row or column;
  // nothing when there is none.
  struct Move {
    int item, number;
  };
  std::optional<Move> Next() const;

 private:
  // The items that make this result.
  std::vector<int> LineOf(int result) const;
  bool Draw(engine::Random& chance);
  int At(int row, int column) const { return row * (columns_ + 1) + column; }

  int rows_ = 0, columns_ = 0;
  std::vector<int> offered_;
  std::vector<Game44ItemModel> items_;
};

}  // namespace game44
