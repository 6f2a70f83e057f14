#pragma once
#include <vector>

#include "engine/Geometry.h"

namespace game50 {

// How blocks are seen from far away: turned about their upright axis, then tilted towards the
// viewer, in degrees. A square in space is a parallelogram then, and that is what an image shows
// that is turned by three angles.
struct BlockView {
  float turn = 45, tilt = 35.264f;

  // x runs to the right, y up, z towards the viewer. In space y is up, too; in the first view x
  // comes forward to the right and z to the left.
  engine::Vec3 See(engine::Vec3 place) const;
  engine::Vec2 Place(engine::Vec3 place) const {
    const engine::Vec3 seen = See(place);
    return {seen.x, seen.y};
  }
  // Half-way between the outermost blocks, to the right.
  float Middle(const std::vector<engine::Vec3>& blocks) const;
  // For an image whose edges run there; it looks to where a screw would go from `right` to `up`.
  engine::Vec3 Angles(engine::Vec3 right, engine::Vec3 up) const;
};

// The place that two walls and a floor leave for a stack of blocks, seen from the boards' middle.
struct Hollow {
  float top = 0;               // between the walls nothing else ends it
  float wall = 0, beside = 0;  // the lower inner corners of the walls, so far from the middle
  float floor = 0;             // its corner below the walls
  float apart = 8;

  // As large as `most` allows, also when the stack is turned. Blocks are seen from their middle.
  struct Fit {
    float edge = 0, middle = 0;
  };
  Fit FitIn(const std::vector<engine::Vec3>& blocks, float most) const;
};

}  // namespace game50
