#include "game/kit/SameShape.h"

#include <algorithm>

bool IsOnlyMoved(std::vector<Placed> these, std::vector<Placed> those) {
  if (these.size() != those.size()) return false;
  // Moving all keeps this order.
  std::sort(these.begin(), these.end());
  std::sort(those.begin(), those.end());
  for (size_t i = 0; i < these.size(); ++i) {
    const Placed &one = these[i], &other = those[i];
    if (one.kind != other.kind || one.x - these[0].x != other.x - those[0].x ||
        one.y - these[0].y != other.y - those[0].y)
      return false;
  }
  return true;
}
