#pragma once
#include "game/kit/Polyomino.h"
#include "tools/play/Riddle.h"

// A picture that is to be filled with pieces, none of which shows its place.
class Packing : public Riddle {
 public:
  Packing(const std::vector<polyomino::GridInfo>& picture, engine::Random& chance);

  int Answers() const override { return static_cast<int>(left_.size()); }
  State Now() const override;
  std::vector<std::unique_ptr<Riddle>> Tries(Effort& effort, engine::Random& chance) const override;

 private:
  using Ways = std::vector<std::unique_ptr<Packing>>;

  bool IsFree(polyomino::Dim cell) const;
  std::vector<polyomino::Dim> FreeCells() const;
  // How many of its four sides are closed.
  int Walls(polyomino::Dim cell) const;
  // A free part is smaller than the smallest piece.
  bool HasPocket() const;
  // With this piece there; null when it doesn't fit.
  std::unique_ptr<Packing> With(const polyomino::ItemModel& item, polyomino::Dim corner) const;
  // All that fits over a cell, and all places of a piece.
  Ways Covers(polyomino::Dim cell) const;
  Ways Places(const polyomino::ItemModel& item) const;
  // Of a few corners the one that the fewest pieces fit.
  Ways FillCorner(Effort& effort, engine::Random& chance) const;

  polyomino::Checker checker_;
  std::vector<polyomino::ItemModel> left_;
  float snug_ = 0;       // closed sides of each cell of the last piece
  bool isLargestFirst_;  // some people begin like that, others in the corners
};
