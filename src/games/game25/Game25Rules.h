#pragma once
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"
#include "games/game25/Comb.h"

class JsonData;

// A figure of lines between bees that sit on a honeycomb. The bees are scattered, with their lines;
// whoever moves them home, adds the missing ones and cuts what is too much has the figure again.
namespace game25 {

// A row of "Game25PassConfig".
struct Game25RoundConfig : RoundRow {
  OBJECT(Game25RoundConfig, RoundRow)
  int RoundId = 0;
  int MapConfigId = 0;
  int AddLine = 0, ReduceDot = 0;  // lines too many, bees too few
  bool isAtHome = false;           // no bee has moved: that is all that is wrong
  void Read(Columns& row) override;
};

// A bee and those it is joined to.
struct LineSegment {
  RECORD(LineSegment)
  Dim dim;
  std::vector<Dim> pointList;
  // The same bee has the same number for the whole round, and is at home in a cell of the answer.
  int id = 0;
  Dim home = kNowhere;

  bool ChangePoint(Dim other) const;                         // whether it is joined to that one
  bool ContrastPoint(const std::vector<Dim>& others) const;  // to all of them
  void AddPoint(Dim other);
  void RemovePoint(Dim other);
  void ModifyChildPoint(Dim from, Dim to);
};
using Figure = std::vector<LineSegment>;

enum class OPTIONMOD { MOVEPOINT = 0, ADDPOINT = 1, REMOVELINE = 2 };

// What brings a figure nearer to the answer: a bee goes `from` one cell `to` another, comes into
// the line between `from` and `other`, or that line is cut.
struct Edit {
  OPTIONMOD mod = OPTIONMOD::MOVEPOINT;
  Dim from, other, to;
};

struct DoubleDir;
struct SameBegin;
struct SameDirRecord;

// The figures of a round: the answer, and the one that the player works on.
class LineSegmentNode {
  RECORD(LineSegmentNode)
  LineSegmentNode() = default;
  // `mapData` as it stands in the table.
  explicit LineSegmentNode(const JsonData& mapData);

  Comb comb;
  Figure answerLineSegmentList, lineSegmentList;
  std::vector<Dim> checkerlineSegmentList;  // where bees may sit

  LineSegment* GetLineSegment(Dim cell);
  const LineSegment* GetLineSegment(Dim cell) const;
  const LineSegment* SearchAnSwerLineSegment(Dim cell) const;  // in the answer
  bool IsFree(Dim cell) const { return comb.Has(cell) && !GetLineSegment(cell); }

  // Moves each bee to a random free cell.
  void UpSetPoint(engine::Random& chance);
  void ModifyDim(Dim from, Dim to);
  // A new bee, which sits nowhere yet, in the line between two others; and out of it again.
  LineSegment& AddDragPoint(Dim one, Dim other);
  void RemoveDragPoint(Dim cell);
  // Bees without a line leave.
  void RemoveLine(Dim one, Dim other);
  // Whether the figure looks like the answer.
  bool ChangeGraphical() const;

  // Takes bees away, whose neighbours are joined instead; returns how many.
  int AutoSubPoint(int count, engine::Random& chance);
  // Joins bees that are not joined; returns how many times.
  int AutoAddExtraLine(int count, engine::Random& chance);
  // Pairs that aren't joined: all, or those of one bee, which comes first.
  std::vector<std::pair<Dim, Dim>> SearchUseContionLine() const;
  std::vector<std::pair<Dim, Dim>> SearchUseContionPoint(Dim cell) const;
  // Those with so many lines.
  Figure SearchAllFulcrumPoint(int lines) const;
  // Of bees with one line those whose neighbour can get another one, and of bees with two those
  // whose neighbours can be joined instead.
  Figure CanRemovetoSingleFulcrum(const Figure& ends) const;
  Figure CanRemovetoMutipleFulcrum(const Figure& between) const;
  void AddLine(Dim one, Dim other);
  // With all its lines.
  void RemoveLineSegment(Dim cell);

  // Nothing: only steps taken back lead on.
  std::optional<Edit> NextEdit() const;

  // All lines of a figure, cut at each cell that they run through.
  std::set<std::pair<Dim, Dim>> Strokes(const Figure& figure) const;

  // ---- For scripts: see Game25Runs.h
  // The straight runs of a figure, each twice, once from each end.
  std::vector<SameDirRecord> GenPointDic(const Figure& figure) const;
  // Of all bees where more than one run begins.
  std::vector<SameBegin> SearchSamePointAndDir(const std::vector<DoubleDir>& runs) const;
  // In how many directions a bee has lines.
  int GetDifferentDirCnt(const LineSegment& bee) const;

 private:
  void Erase(Dim cell);
  bool AreJoinedAtHome(Dim one, Dim other) const;
  std::optional<Dim> MissingHome() const;
  std::optional<Dim> FreeCell(Dim wanted) const;

  int nextId_ = 0;
};

}  // namespace game25
