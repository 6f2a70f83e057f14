#pragma once
#include <vector>

#include "foundation/JsonData.h"
#include "game/GameRoundConfig.h"

// A house of gingerbread is built after its picture, anywhere on the board: only how the biscuits
// lie to each other counts, and those that look alike may change places.
namespace game52 {

inline constexpr int kSide = 19;  // of the board, in cells

// A row of "Game52PassConfig".
struct Game52RoundConfig : RoundRow {
  OBJECT(Game52RoundConfig, RoundRow)
  int passID = 0, mapDataID = 0;
  void Read(Columns& row) override;
  std::string Fault() const override;
};

// The upper left cell of a biscuit. One that is held lies nowhere.
struct Cell {
  int row = -1, column = -1;
  bool operator==(const Cell&) const = default;
};

struct Biscuit {
  struct Picture {
    int sprite = 0;
    float width = 0, height = 0, x = 0, y = 0, angle = 0;  // in cells, from the biscuit's middle
  };
  int width = 0, height = 0;
  Cell place;    // in the house
  int kind = 0;  // the same for those that look alike
  std::vector<Picture> pictures;
};

// A row of "Game52MapDateConfig".
struct House {
  Cell center;  // is shown in the middle of the picture
  std::vector<Biscuit> biscuits;

  House() = default;
  explicit House(const JsonData& row);

  // Apart from each other, the largest first.
  std::vector<Cell> FirstLayout() const;
  bool IsBuilt(const std::vector<Cell>& places) const;
  // In one piece, right or not.
  bool AreTogether(const std::vector<Cell>& places) const;
  // Biscuits that are still to be moved, the small ones first, with where they belong in the house
  // that stands most complete.
  struct Move {
    size_t biscuit = 0;
    Cell to;
  };
  std::vector<Move> Missing(const std::vector<Cell>& places) const;

 private:
  // The same for a house whose upper left corner is there.
  std::vector<Move> MovesTo(Cell corner, const std::vector<Cell>& places) const;
};

}  // namespace game52
