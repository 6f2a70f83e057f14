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

engine::Vec3 BlockView::Angles(engine::Vec3 right, engine::Vec3 up) const {
  const engine::Vec3 e = See(right), f = See(up);
  const engine::Vec3 normal{e.y * f.z - e.z * f.y, e.z * f.x - e.x * f.z, e.x * f.y - e.y * f.x};
  const float x = std::asin(std::clamp(-normal.y, -1.f, 1.f));
  return engine::Vec3{x, std::atan2(normal.x, normal.z), std::atan2(e.y, f.y)} * (1 / kDegree);
}

}  // namespace game50
