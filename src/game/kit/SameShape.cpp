/*
 * Compares things in a grid wherever they lie, by their offsets from the first in sorted order, or
 * by trying shifts of the shape.
 */
#include "game/kit/SameShape.h"

#include <algorithm>

bool IsOnlyMoved(std::vector<Placed> these, std::vector<Placed> those) {
  if (these.size() != those.size()) return false;
  // Moving all keeps this order.
  std::sort(these.begin(), these.end());
  std::sort(those.begin(), those.end());
  // {(1,1), (2,1)} and {(4,5), (5,5)} both have the offsets (0,0) and (1,0), so they match.
  for (size_t i = 0; i < these.size(); ++i) {
    const Placed &one = these[i], &other = those[i];
    if (one.kind != other.kind || one.x - these[0].x != other.x - those[0].x ||
        one.y - these[0].y != other.y - those[0].y)
      return false;
  }
  return true;
}

std::vector<Placed> Strangers(const std::vector<Placed>& these, const std::vector<Placed>& shape) {
  const auto without = [&](int right, int down) {
    std::vector<Placed> left = these;
    std::erase_if(left, [&](const Placed& each) {
      const Placed home{each.x - right, each.y - down, each.kind};
      return std::find(shape.begin(), shape.end(), home) != shape.end();
    });
    return left;
  };
  // Only a strictly smaller rest replaces this one, so on a tie the shape stays in its own place.
  std::vector<Placed> fewest = without(0, 0);
  for (const Placed& each : these)
    for (const Placed& part : shape)
      if (auto left = without(each.x - part.x, each.y - part.y); left.size() < fewest.size())
        fewest = std::move(left);
  return fewest;
}
