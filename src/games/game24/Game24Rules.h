#pragma once
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// A picture in square parts, one of which is missing: whatever lies beside the gap slides into it.
namespace game24 {

// A row of "Game24PassConfig".
struct Game24RoundConfig : RoundRow {
  OBJECT(Game24RoundConfig, RoundRow)
  int RoundId = 0;
  int MapConfigId = 0;                 // the size of the board
  float PieceCoufusionProbaility = 0;  // how far from the gap it is mixed: ten times so many cells
  std::vector<int> FinalStageTypeId;   // the pictures to choose from

  void Read(Columns& row) override;
  std::string Fault() const override;
};

constexpr int kGap = 99;

// A row of "Game24MapDataConfig": the number in each cell of a finished picture, row by row.
struct Game24MapDataModel {
  int MapConfigId = 0, FinalStageTypeId = 0;
  std::vector<int> MapData;
};

// A random one of those that the round may use; null when there is none.
const Game24MapDataModel* GetTargetMapData(const std::vector<Game24MapDataModel>& pictures,
                                           const Game24RoundConfig& round, engine::Random& chance);

// The numbers as they lie now, and as they belong.
class Game24Board {
 public:
  Game24Board() = default;
  // Finished. Throws unless the numbers fill the rows, are all different, and leave one gap.
  Game24Board(int columns, int rows, std::vector<int> picture);

  // The gap walks about and comes home, until most cells around it hold another number.
  void Scramble(float extent, engine::Random& chance);
  // False when that cell isn't beside the gap.
  bool Slide(int cell);
  // Help: these two change places, and so do two others, or the board could never be finished.
  // Returns the others.
  std::pair<int, int> Exchange(int one, int other);

  int Columns() const { return columns_; }
  int Rows() const { return static_cast<int>(now_.size()) / std::max(columns_, 1); }
  int Gap() const { return gap_; }
  const std::vector<int>& Now() const { return now_; }
  const std::vector<int>& Target() const { return target_; }
  // The cell that its number belongs to.
  int Home(int cell) const;
  bool IsFinished() const { return now_ == target_; }
  std::vector<int> Beside(int cell) const;

 private:
  int columns_ = 0, gap_ = 0;
  std::vector<int> now_, target_;
};

// The cells to slide, one after the other, until the picture is finished: row by row, as people do.
std::vector<int> FindWay(Game24Board board);

// A finished board, scrambled. A single scramble asks for 8 slides or for 42, as it comes; of
// several boards this is the one in the middle.
Game24Board Mix(const Game24Board& picture, float extent, engine::Random& chance);

}  // namespace game24
