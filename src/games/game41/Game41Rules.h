#pragma once
#include <vector>

#include "engine/Geometry.h"
#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Blocks with grooves make one way through all cells. They have been turned, some of them together.
namespace game41 {

// A row of "Game41PassConfig". Its number is also the place of its way in "Game41MapDataConfig".
struct Game41RoundConfig : RoundRow {
  OBJECT(Game41RoundConfig, RoundRow)
  int RoundId = 0;
  // How many blocks turn alone, and how many take three others along. All others take one or two.
  int InfluenceOne = 0, InfluenceFour = 0;
  // Quarter turns of the scramble; more turns need fewer taps.
  int MinRoatationCount = 0, MaxRoatationCount = 0;
  void Read(Columns& row) override;
  std::string Fault() const override;
};

enum class Game41ItemType { Straight = 0, Turn = 1 };

struct Game41ItemModel {
  Game41ItemType ItemType = Game41ItemType::Straight;
  int OriginalRotate = 0;  // quarter turns clockwise, 0 to 3, in the finished way
  int RotateNumber = 0;    // and now
  int ImageIndex = 0;
  bool IsStart = false, IsEnd = false;
  std::vector<int> LinkedItemList;  // blocks that turn with this one, but not the other way round

  // A straight one looks the same after half a turn.
  bool IsRecover() const;
  // Whether the groove opens to that side: 0 up, then clockwise.
  bool OpensTo(int side, int rotate) const;
};

// The blocks as they lie, row by row.
class Game41Map {
 public:
  Game41Map() = default;
  // Links and scrambles them. Throws when the way or the row can't be played.
  Game41Map(int columns, std::vector<Game41ItemModel> items, const Game41RoundConfig& round,
            engine::Random& chance);

  const std::vector<Game41ItemModel>& Items() const { return items_; }
  void Tap(int index);
  // For the tutorial: all is finished but for one block and those that it takes along, which need
  // two taps.
  void LeaveOneGroup();
  bool IsSolved() const;
  // A block whose tap leads back from the scramble, whatever was tapped meanwhile; -1: none.
  int Next() const;
  // Taps that lead back to the finished way from here.
  int TapsLeft() const;
  // The marble's way from the start into the hole: x counts columns, y rows.
  const std::vector<engine::Vec2>& Way() const { return way_; }

 private:
  void Link(const Game41RoundConfig& round, engine::Random& chance);
  void Scramble(int turns, engine::Random& chance);
  void Turn(int index, int turns);
  int TapsOf(int index) const;
  bool FindWay(int side);

  int columns_ = 0;
  std::vector<Game41ItemModel> items_;
  std::vector<int> open_;  // taps on each block that undo its turns
  std::vector<engine::Vec2> way_;
};

}  // namespace game41
