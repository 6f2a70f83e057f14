#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

class JsonData;

// Engines run home to the stations in their colours, over discs that turn the track.
namespace game1 {

// The shapes of a track, and the directions of travel.
enum class FORWARD { NONE, H, V, LU, LD, RU, RD, UP, DOWN, LEFT, RIGHT };
enum class ITEMTYPE { STARTPOINT, TRACK, SWITCH, TARGET, ENV, NONE };

// The direction in which one leaves a cell with that track; NONE where no track begins on that
// side.
FORWARD GetToConterAfterMoveForward(FORWARD direction, FORWARD track);

// A row of "Game1PassConfig".
struct Game1RoundConfig : RoundRow {
  OBJECT(Game1RoundConfig, RoundRow)
  int RoundId = 0;
  std::string MapID;
  float MoveSpeed = 0;  // units a second
  int GenCnt = 0, GenGroupCnt = 0;
  // From and to, in seconds: before each group, and before each engine.
  std::vector<float> GenGroupTime, GenObjTime;

  void Read(Columns& row) override;
  int TargetCount() const override { return GenCnt; }
  std::string Fault() const override;
  // The seconds before each engine; none when there are more groups than engines.
  std::vector<float> GenActorGroup(engine::Random& chance) const;
};

struct Game1Cell {
  ITEMTYPE Type = ITEMTYPE::NONE;
  FORWARD forward = FORWARD::NONE;        // as it lies now
  std::vector<FORWARD> SwitchStateArray;  // how it may lie; more than one way for a disc
  std::string TargetID;                   // a station's "2-2", or the name of what stands there
  // A station's, from 1.
  int Color() const;
};

// A cell on an engine's way, and the track that it needs there.
struct Game1Step {
  int cell = 0;
  FORWARD track = FORWARD::NONE;
};

// An engine: the cell that it has left, in which direction, and the station that it looks for.
struct Game1Engine {
  int cell = 0;
  FORWARD direction = FORWARD::NONE;
  int target = 0;
  float part = 0;  // of the way to the next cell
};

// The railway of a round: a row of "Game1MapDataConfig". Cells count row by row.
class Game1Map {
 public:
  static constexpr int kSize = 7;

  Game1Map() = default;
  explicit Game1Map(const JsonData& row);

  const std::vector<Game1Cell>& Cells() const { return cells_; }
  const Game1Cell& operator[](int cell) const { return cells_.at(static_cast<size_t>(cell)); }
  std::vector<int> Search(ITEMTYPE type) const;
  // Column and row.
  static engine::Vec2 PlaceOf(int cell);
  // Below 0 outside.
  static int Next(int cell, FORWARD direction);
  // A disc shows the next of its tracks.
  void Turn(int disc);
  // From a cell that is left in that direction up to a station, however the discs lie now; empty
  // when no way leads there.
  std::vector<Game1Step> FindWay(const Game1Engine& engine) const;
  // Whether all discs on that way lie as they should.
  bool IsWayOpen(const Game1Engine& engine) const;
  // The disc that stands wrong for the next engine that comes to it, the most urgent one; below 0
  // when there is none.
  int FindUrgent(const std::vector<Game1Engine>& engines) const;
  // Of the engine that is nearest to its last disc: which one, and that disc.
  struct LastDisc {
    size_t engine = 0;
    Game1Step step;
  };
  std::optional<LastDisc> FindLastDisc(const std::vector<Game1Engine>& engines) const;

 private:
  bool Follow(int from, FORWARD direction, int target, std::vector<Game1Step>& way) const;
  void Load(const JsonData& row, const char* layer, ITEMTYPE type);

  std::vector<Game1Cell> cells_;
};

}  // namespace game1
