#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"
#include "game/kit/Formula.h"

// A bar of chocolate whose pieces are numbers and signs. Cut into shares, each of them is a
// formula, and all are worth the same.
namespace game46 {

// A row of "Game46PassConfig".
struct Game46RoundConfig : RoundRow {
  OBJECT(Game46RoundConfig, RoundRow)
  int RoundId = 0;
  int MapSizeId = 0;                         // position in "Game46MapSizeConfig"
  int MinimumLength = 0, MaximumLength = 0;  // pieces of a share
  int OperationalStructure = 0;              // 1: long shares have a × or ÷
  int NumberOfDigits = 0;

  void Read(Columns& row) override;
  std::string Fault() const override;
};

struct Piece {
  bool isNumber = false;
  int number = 0;
  Operator sign = Operator::Add;
  std::string Label() const { return isNumber ? std::to_string(number) : SignOf(sign); }
};

// Cells count row by row; a share's follow each other.
using Share = std::vector<int>;

struct Bar {
  int columns = 0, target = 0;
  std::vector<Piece> pieces;
  std::vector<Share> shares;  // one way to cut it; a sign may be left over
};
// Throws when it can't be done.
Bar MakeBar(const Game46RoundConfig& row, int rows, int columns, engine::Random& chance);

// What the player has cut so far.
class Game46Cuts {
 public:
  struct Cut {
    int id = 0, color = 0;
    Share cells;
    bool isRight = false;
  };

  Game46Cuts() = default;
  explicit Game46Cuts(const Bar& bar) : bar_(bar) {}

  // A finger comes down: begins a share or goes on at the end of one. False: neither.
  bool Press(int cell);
  // It goes on to a neighbour, or back along its share.
  bool Enter(int cell);
  // It comes down to erase, or goes on over the same share: cuts off this piece and what follows;
  // of the first one only itself.
  bool Erase(int cell);
  // A free piece comes before a right share, which makes it wrong whatever that piece is. Returns
  // its cell; -1: there is none.
  int Spoil();
  // The finger is gone: what it left is judged, and a share without a number isn't kept.
  void Release();

  const std::vector<Cut>& Cuts() const { return cuts_; }
  const Cut* CutAt(int cell) const;
  // The one under the finger, or null.
  const Cut* Current() const;
  // What a formula is worth; nothing if it is none.
  std::optional<double> WorthOf(const Share& cells) const;
  // Why it is wrong, as a text id; empty: it is right, or more may come, as after a sign.
  std::string FaultOf(const Cut& cut) const;
  // All are right, and no number is left over.
  bool IsSolved() const;

 private:
  int Find(int cell) const;
  bool IsNumber(int cell) const { return bar_.pieces[static_cast<size_t>(cell)].isNumber; }

  Bar bar_;
  std::vector<Cut> cuts_;
  int lastId_ = 0, current_ = 0;  // ids; 0: none
};

}  // namespace game46
