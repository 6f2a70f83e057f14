#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "game/GameRoundConfig.h"

// A hare runs home through a maze, and a fox takes the same way.
namespace game23 {

using engine::Vec2;

// A row of "Game23PassConfig".
struct Game23RoundConfig : RoundRow {
  OBJECT(Game23RoundConfig, RoundRow)
  int RoundId = 0;                // also that of its maze
  int MapConfigId = 0;            // its size
  float EnemyGridSpeed = 0;       // unused: the fox's pace follows from the time
  float PlayerGridSpeed = 0.25f;  // seconds a cell
  float EnemyDelayed = 0;         // seconds that the fox waits

  void Read(Columns& row) override;
  std::string Fault() const override;
};

// What happens on a cell, once.
enum class BarrierType {
  None = 0,
  MazeClockwise = 1,
  MazeAnticlockwise = 2,
  MazeHalfTurn = 3,
  PadClockwise = 4,
  PadAnticlockwise = 5,
  PadHalfTurn = 6,
  WallVanish = 7,
  Transfer = 8,
};

// A maze: a row of "Game23MapDataConfig". Cells are numbered row by row from the upper left. Ways
// and places count columns and rows, downwards.
struct Game23MapDataModel {
  RECORD(Game23MapDataModel)
  int MapId = 0, Width = 0, Height = 0;
  std::map<int, int> Barrier;   // codes of what happens, by cell
  std::vector<int> TargetPath;  // from the start to home
  std::vector<int> SpriteNum;   // the open sides of each cell: left 1, bottom 2, right 4, top 8

  Game23MapDataModel() = default;
  explicit Game23MapDataModel(const JsonData& row);
  // Why nobody could play it.
  std::string Fault() const;

  BarrierType TypeOf(int cell) const;
  // Where one falls out of the hole: here again when it leads nowhere.
  int TransferNum(int cell) const;
  int Home() const { return TargetPath.back(); }
  Vec2 PlaceOf(int cell) const;
  // The neighbour that way, or -1 where a hedge stands or the maze ends.
  int Next(int cell, Vec2 way) const;
  // The maze's edge is none.
  bool HasHedge(int cell, Vec2 way) const;
  // The shortest way on foot, without its first cell.
  std::vector<int> WayHome(int from) const;
  // How often the marked way turns.
  int TurnCount() const;
};

// That of a round; throws when there is none, or a faulty one.
Game23MapDataModel GetTargetMapData(const JsonData& table, int mapId);

// The fox's pace: home one second before his time is over.
struct Chase {
  float EnemyDelayTime = 0, EnemySpeed = 1;  // seconds before he sets off, and for each cell

  Chase() = default;
  Chase(float seconds, float delay, size_t cells);
  // How many cells of the way lie behind him.
  float CellsAfter(float seconds) const;
};

}  // namespace game23
