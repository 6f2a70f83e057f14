#pragma once
#include "engine/Geometry.h"

// One cell on in a direction of a game's own enumeration: columns to the right and rows down. None
// for whatever else that has.
template <class Direction>
constexpr engine::Vec2 StepOf(Direction direction) {
  if (direction == Direction::UP) return {0, -1};
  if (direction == Direction::DOWN) return {0, 1};
  if (direction == Direction::LEFT) return {-1, 0};
  if (direction == Direction::RIGHT) return {1, 0};
  return {};
}
