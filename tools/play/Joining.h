#pragma once
#include <utility>

#include "tools/play/Riddle.h"

// A map whose stations are to be joined colour by colour, so that the lines fill it. Every border
// between two cells is crossed by a line, is not, or isn't known yet.
class Joining : public Riddle {
 public:
  // The colour of the station in each cell; -1: none.
  Joining(std::vector<int> stations, int columns);

  int Answers() const override;
  State Now() const override;
  // A cell that has only as many open borders as its line needs.
  bool Reason(Effort& effort) override;
  // From the end of the line with the fewest ways on, towards its other station.
  std::vector<std::unique_ptr<Riddle>> Tries(Effort& effort, engine::Random& chance) const override;

 private:
  enum class Crossed { Open, Yes, No };
  struct Border {
    int one = 0, other = 0;
    Crossed is = Crossed::Open;
    bool IsOf(int cell) const { return one == cell || other == cell; }
    int Beyond(int cell) const { return one + other - cell; }
  };

  int Cells() const { return static_cast<int>(stations_.size()); }
  int StationOf(int cell) const { return stations_[static_cast<size_t>(cell)]; }
  int Need(int cell) const { return StationOf(cell) >= 0 ? 1 : 2; }
  int Count(int cell, Crossed is) const;
  // Where the line that begins at this station has come to.
  int EndOf(int station) const;
  int Distance(int one, int other) const;
  // For each cell one that stands for its line.
  std::vector<int> Lines() const;
  // What would close a ring, join two colours or pass a full cell: seen at a glance.
  void RuleOut();

  int columns_;
  std::vector<int> stations_;
  std::vector<Border> borders_;
  bool isStuck_ = false;
};
