/*
 * Keeps the ids of fingers still down whose hit object lies inside the piece; whatever else is hit
 * hides it.
 */
#include "game/kit/RestingFingers.h"

#include "engine/input/Pointer.h"

std::vector<int> FingersOn(const SceneObject& piece) {
  std::vector<int> on;
  for (const Pointers::Finger& finger : Pointers::Fingers()) {
    if (finger.up) continue;
    const SceneObject* front = Pointers::Hit(finger.position);
    if (front && front->IsInside(piece)) on.push_back(finger.id);
  }
  return on;
}
