/*
 * Projects points in space onto the screen and finds how large a stack may be drawn between two
 * walls and a floor. See turns and tilts a point, and Middle, Angles and FitIn build on it. FitIn
 * tries edge lengths from the largest down and takes the first that leaves room in both turns.
 */
#include "games/game50/BlockView.h"

namespace game50 {

namespace {
constexpr float kDegree = 0.0174532925f;
}

engine::Vec3 BlockView::See(engine::Vec3 place) const {
  const float ct = std::cos(turn * kDegree), st = std::sin(turn * kDegree);
  const float cu = std::cos(tilt * kDegree), su = std::sin(tilt * kDegree);
  const float right = place.x * ct - place.z * st, forward = place.x * st + place.z * ct;
  return {right, place.y * cu - forward * su, place.y * su + forward * cu};
}

float BlockView::Middle(const std::vector<engine::Vec3>& blocks) const {
  float left = 1e5f, right = -1e5f;
  for (const engine::Vec3& block : blocks) {
    left = std::min(left, Place(block).x);
    right = std::max(right, Place(block).x);
  }
  return (left + right) / 2;
}

engine::Vec3 BlockView::Angles(engine::Vec3 right, engine::Vec3 up) const {
  const engine::Vec3 e = See(right), f = See(up);
  const engine::Vec3 normal{e.y * f.z - e.z * f.y, e.z * f.x - e.x * f.z, e.x * f.y - e.y * f.x};
  // Rounding may push the value just past 1, for which asin has no result.
  const float x = std::asin(std::clamp(-normal.y, -1.f, 1.f));
  return engine::Vec3{x, std::atan2(normal.x, normal.z), std::atan2(e.y, f.y)} * (1 / kDegree);
}

Hollow::Fit Hollow::FitIn(const std::vector<engine::Vec3>& blocks, float most) const {
  constexpr float kTurns[]{45, 135}, kStep = 1;
  std::vector<engine::Vec2> corners;
  for (const float turn : kTurns) {
    const BlockView view{turn};
    const engine::Vec2 middle{view.Middle(blocks), 0};
    for (const engine::Vec3& block : blocks)
      for (const float x : {-0.5f, 0.5f})
        for (const float y : {-0.5f, 0.5f})
          for (const float z : {-0.5f, 0.5f})
            corners.push_back(view.Place(block + engine::Vec3{x, y, z}) - middle);
  }
  // Edges of blocks run as those of the boards do, so that corners are all that can touch.
  const engine::Vec2 along = BlockView{}.Place({1, 0, 0});
  // In the first view an edge along x falls by about 0.577 for each step to the right.
  const float slope = -along.y / along.x;
  for (float edge = most; edge > kStep; edge -= kStep) {
    float lowest = -1e5f, highest = 1e5f;
    for (const engine::Vec2& corner : corners) {
      const float aside = std::abs(corner.x) * edge, high = corner.y * edge;
      // Near the middle only the top limits the stack; further out the walls' falling lower edges
      // do.
      const float roof = aside < beside - apart ? top : wall - (aside - beside) * slope;
      lowest = std::max(lowest, floor - aside * slope + apart - high);
      highest = std::min(highest, roof - apart - high);
    }
    // If the bounds don't cross, one height suits all corners; half-way between them leaves equal
    // room.
    if (lowest <= highest) return {edge, (lowest + highest) / 2};
  }
  return {};
}

}  // namespace game50
