#pragma once
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// A page of a score: three of its rows hold the same three notes side by side, each row once.
namespace game32 {

inline constexpr int kKinds = 6;   // of notes; each has its stem up or down
inline constexpr int kTunes = 3;   // on a page
inline constexpr int kLength = 3;  // notes of a tune

// A row of "Game32PassConfig"; the size is a row of "Game32MapSizeConfig".
struct Game32RoundConfig : RoundRow {
  OBJECT(Game32RoundConfig, RoundRow)
  int mapId = 0;
  int symbolTypeCount = 0;   // kinds of notes on the page
  int targetSymbolType = 0;  // different notes in the tune
  void Read(Columns& row) override;
  std::string Fault() const override;
};

// Notes are numbers: twice the kind, and 1 more with the stem down. A window is three notes of a
// row, named by the cell of the first one; -1: none.
class Game32Page {
 public:
  Game32Page() = default;
  Game32Page(const Game32RoundConfig& round, int rows, int columns, engine::Random& chance);

  const std::vector<int>& Tune() const { return tune_; }
  const std::vector<int>& Notes() const { return notes_; }
  // How many tunes are still to be found.
  int Left() const { return left_; }

  // What a finger on this cell means: it is in the middle, but for the ends of a row. What was
  // found is out of the game.
  int WindowAt(int cell) const;
  enum class Choice { None, Right, Wrong };
  // A wrong window can't be wrong again for a second, nor can one that touches it.
  Choice Choose(int window, double now);
  // Any window that would be right now, or wrong.
  int Find(Choice choice, double now) const;

 private:
  Choice Judge(int window, double now) const;
  void FillRow(int row, int first, const std::vector<int>& used, engine::Random& chance);

  std::vector<int> tune_, notes_;
  std::vector<double> closedUntil_;  // by cells
  int columns_ = kLength, left_ = 0;
};

}  // namespace game32
