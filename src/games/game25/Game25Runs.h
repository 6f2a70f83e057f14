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

// The runs that begin at one bee.
struct SameBegin {
  RECORD(SameBegin)
  Dim BeginDim;
  std::vector<DoubleDir> doubleDirList;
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
  // Of all bees where more than one begins.
  std::vector<SameBegin> SearchSameBeginPointTheLine() const;
  void RemoveDoubleDir(const DoubleDir& run);
};

// The directions in which a bee has lines, and who is joined to it there.
struct PointDir {
  RECORD(PointDir)
  PointDir() = default;
  PointDir(const Comb& comb, const LineSegment& line);

  Dim dim;
  std::map<std::pair<int, int>, Dim> pointDirDic;  // by the way to the next cell, as in a record

  bool IsSameDir(int dirX, int dirY) const { return pointDirDic.contains({dirX, dirY}); }
  // On one cell it is enough that the other has all directions of this one.
  bool IsEqual(const PointDir& other) const;
};

}  // namespace game25
