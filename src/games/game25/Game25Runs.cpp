/*
 * Breaks a figure into straight runs and compares them. GenPointDic takes the strokes from cell to
 * cell, sorts them by direction and chains them into one SameDirRecord for each direction, whose
 * methods then search its list. PointDir does the like for the lines of a single bee. A run is
 * listed once from each end, so begin and end are not interchangeable in the lookups.
 */
#include "games/game25/Game25Runs.h"

#include <algorithm>

namespace game25 {

EXPOSE_RECORD(DoubleDir, BeginDim, EndDim, IsEqual, IsSame, IsInclude)
EXPOSE_RECORD(SameBegin, BeginDim, doubleDirList)
EXPOSE_RECORD(SameDirRecord, dirX, dirY, doubleDirList, IsEqualDir, IsSameDirList,
              SearchSameBeginPoint, SearchSameBeginPointTheLine, RemoveDoubleDir)
EXPOSE_RECORD(PointDir, dim, IsSameDir, IsEqual)

std::vector<SameBegin> LineSegmentNode::SearchSamePointAndDir(
    const std::vector<DoubleDir>& runs) const {
  std::map<Dim, SameBegin> groups;
  for (const DoubleDir& run : runs) {
    SameBegin& group = groups[run.BeginDim];
    group.BeginDim = run.BeginDim;
    group.doubleDirList.push_back(run);
  }
  std::vector<SameBegin> several;
  for (const auto& [begin, group] : groups)
    if (group.doubleDirList.size() > 1) several.push_back(group);
  return several;
}

// With equal sizes a check one way is enough, as long as neither list holds a run twice. The
// directions themselves are not compared.
bool SameDirRecord::IsSameDirList(const SameDirRecord& other) const {
  return doubleDirList.size() == other.doubleDirList.size() &&
         std::all_of(doubleDirList.begin(), doubleDirList.end(), [&](const DoubleDir& run) {
           return other.GetDoubleDir(run.BeginDim, run.EndDim);
         });
}

const DoubleDir* SameDirRecord::GetDoubleDir(Dim begin, Dim end) const {
  for (const DoubleDir& run : doubleDirList)
    if (run.IsEqual({begin, end})) return &run;
  return nullptr;
}

std::vector<DoubleDir> SameDirRecord::SearchSameBeginPoint(Dim begin) const {
  std::vector<DoubleDir> runs;
  for (const DoubleDir& run : doubleDirList)
    if (run.BeginDim == begin) runs.push_back(run);
  return runs;
}

std::vector<SameBegin> SameDirRecord::SearchSameBeginPointTheLine() const {
  // The empty node only lends its method, which reads no figure.
  return LineSegmentNode().SearchSamePointAndDir(doubleDirList);
}

void SameDirRecord::RemoveDoubleDir(const DoubleDir& run) {
  doubleDirList.erase(std::remove_if(doubleDirList.begin(), doubleDirList.end(),
                                     [&](const DoubleDir& one) { return one.IsEqual(run); }),
                      doubleDirList.end());
}

std::vector<SameDirRecord> LineSegmentNode::GenPointDic(const Figure& figure) const {
  // The next cell from each one, by direction.
  std::map<std::pair<int, int>, std::map<Dim, Dim>> ways;
  for (const auto& [one, other] : Strokes(figure))
    for (const auto& [from, to] : {std::pair{one, other}, {other, one}}) {
      const auto [x, y] = comb.PlaceOf(from);
      const auto [toX, toY] = comb.PlaceOf(to);
      ways[{toX - x, toY - y}][from] = to;
    }
  std::vector<SameDirRecord> records;
  for (const auto& [way, next] : ways) {
    SameDirRecord& record = records.emplace_back();
    std::tie(record.dirX, record.dirY) = way;
    for (const auto& [from, to] : next) {
      // A run begins where no step of this direction arrives. For cells A, B, C, D in a row the
      // steps are A-B, B-C and C-D, so only A begins and the walk ends at D; the opposite
      // direction yields D to A.
      const bool isBegin = std::none_of(next.begin(), next.end(),
                                        [&](const auto& step) { return step.second == from; });
      if (!isBegin) continue;
      Dim end = to;
      for (auto on = next.find(end); on != next.end(); on = next.find(end)) end = on->second;
      record.doubleDirList.push_back({from, end});
    }
  }
  return records;
}

PointDir::PointDir(const Comb& comb, const LineSegment& line) : dim(line.dim) {
  const auto [x, y] = comb.PlaceOf(dim);
  for (const Dim other : line.pointList) {
    const auto [nextX, nextY] = comb.PlaceOf(comb.Through(dim, other).at(1));
    // Of several neighbours in one direction the first in the list is kept.
    pointDirDic.try_emplace({nextX - x, nextY - y}, other);
  }
}

bool PointDir::IsEqual(const PointDir& other) const {
  // On different cells, equal counts make the check below mean the same set of directions. On one
  // cell it is one-sided: a bee with one direction equals one that has this and another, but not
  // the other way round.
  if (dim != other.dim && pointDirDic.size() != other.pointDirDic.size()) return false;
  return std::ranges::all_of(pointDirDic, [&](const auto& way) {
    return other.IsSameDir(way.first.first, way.first.second);
  });
}

int LineSegmentNode::GetDifferentDirCnt(const LineSegment& bee) const {
  return static_cast<int>(PointDir(comb, bee).pointDirDic.size());
}

}  // namespace game25
