#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Random.h"

// Pictures of square cells that are cut into pieces at random, and filled with them again. Any way
// to cover them counts. Plain rules; `FillTable` shows them.
namespace polyomino {

// A row counted from the top and a column from the left.
struct Dim {
  int x = 0, y = 0;
  friend bool operator==(Dim, Dim) = default;
  friend Dim operator+(Dim a, Dim b) { return {a.x + b.x, a.y + b.y}; }
  friend Dim operator-(Dim a, Dim b) { return {a.x - b.x, a.y - b.y}; }
};

// A place of the board; one that isn't active is a hole. `GroupID` is the piece that was cut there,
// `letter` what the picture has there: its colour, if it has several.
struct GridInfo {
  Dim dim;
  bool IsActive = false;
  int GroupID = -1;
  char letter = '.';
};

struct ItemModel {
  int GroupID = 0;
  Dim home, size;          // upper left corner in the cut picture; rows and columns
  std::vector<Dim> cells;  // seen from there, row by row
};

// The picture ("X..X/XXXX/.XX.", with holes where the dots are), cut into so many connected pieces
// of much the same size: all places, row by row. Throws when that can't be done.
std::vector<GridInfo> CutPicture(const std::string& picture, int itemCount, engine::Random& chance);
// The pieces, in random order.
std::vector<ItemModel> GenItems(const std::vector<GridInfo>& grids, engine::Random& chance);

// The board and what lies on it.
class Checker {
 public:
  Checker() = default;
  explicit Checker(std::vector<GridInfo> places);

  const std::vector<GridInfo>& Grids() const { return grids_; }
  int Rows() const { return size_.x; }
  int Columns() const { return size_.y; }

  // The free cells that a piece would cover when its middle is let go there, in cells from the
  // middle of the upper left one: its first cell takes the nearest free cell less than a cell away.
  // The piece fits when these are as many as it has.
  std::vector<Dim> Aim(const ItemModel& item, float row, float column) const;
  // With its upper left corner there.
  void Drop(const ItemModel& item, Dim corner);
  // False: it lay nowhere.
  bool UnDrop(int groupID);
  // Null outside.
  const GridInfo* Grid(Dim dim) const;
  // The piece that covers a cell, or -1.
  int CoverOf(Dim dim) const;
  // All pieces lie somewhere.
  bool isFinishAllChecker() const;
  // How many pieces lie where they were cut.
  int RightCount() const;

 private:
  std::optional<Dim> SearchMinDis(float row, float column) const;
  bool IsFree(Dim dim) const;

  std::vector<GridInfo> grids_;
  std::vector<int> covers_;
  Dim size_;
};

}  // namespace polyomino
