#pragma once
#include <compare>
#include <vector>

// Something that lies in a grid, and what kind of thing it is.
struct Placed {
  int x = 0, y = 0, kind = 0;
  friend auto operator<=>(const Placed&, const Placed&) = default;
};

// Whether these lie to each other like those: moved together, but not turned or mirrored, none
// more and none less. Things of one kind may change places, and the order doesn't count.
bool IsOnlyMoved(std::vector<Placed> these, std::vector<Placed> those);

// Which of these don't belong to the shape, wherever it lies: as few as can be, and with the shape
// in its own place if that is one of the best.
std::vector<Placed> Strangers(const std::vector<Placed>& these, const std::vector<Placed>& shape);
