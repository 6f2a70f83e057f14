#pragma once
#include <map>
#include <vector>

#include "games/game25/Game25Rules.h"

// What scripts may ask about a figure: which straight runs it is made of.
namespace game25 {

// A straight run of lines, seen from one of its ends.
struct DoubleDir {
  RECORD(DoubleDir)
  Dim BeginDim, EndDim;

  bool IsEqual(const DoubleDir& other) const {
    return BeginDim == other.BeginDim && EndDim == other.EndDim;
  }
  // Also from the other end.
  bool IsSame(const DoubleDir& other) const {
    return IsEqual(other) || (BeginDim == other.EndDim && EndDim == other.BeginDim);
  }
  bool IsInclude(Dim cell) const { return BeginDim == cell || EndDim == cell; }
};

// All runs of one direction; none touches another.
struct SameDirRecord {
  RECORD(SameDirRecord)
  int dirX = 0, dirY = 0;  // the way to the next cell on it, as `Comb::PlaceOf` counts
  std::vector<DoubleDir> doubleDirList;

  bool IsEqualDir(const SameDirRecord& other) const {
    return dirX == other.dirX && dirY == other.dirY;
  }
  bool IsSameDirList(const SameDirRecord& other) const;
  const DoubleDir* GetDoubleDir(Dim begin, Dim end) const;
  std::vector<DoubleDir> SearchSameBeginPoint(Dim begin) const;
  void RemoveDoubleDir(const DoubleDir& run);
};

// Each run twice, once from each end.
std::vector<SameDirRecord> GenPointDic(const LineSegmentNode& node, const Figure& figure);

// In how many directions a bee has lines.
int GetDifferentDirCnt(const LineSegmentNode& node, const LineSegment& bee);

}  // namespace game25
