/*
 * Each ArrowKey tracks the fingers on it and reports every arrival and the leaving of the last;
 * ArrowPad makes of these reports one held arrow and lights it.
 */
#include "game/kit/ArrowPad.h"

#include <cmath>

#include "game/kit/SingleGameBase.h"

EXPOSE(ArrowKey, way, lit, arrow, litArrow, Leave)
EXPOSE(ArrowPad, Held, Forget)

void ArrowKey::OnWake() {
  const float angle = AngleOf({-way.y, -way.x});
  for (const auto& sign : {arrow, litArrow}) sign->SetAngle(angle);
}

void ArrowKey::OnPointer(PointerEvent& event) {
  if (event.kind == kEnter && Game().IsOpen()) {
    fingers_.push_back(event.finger);
    Sink(true);
    if (onHold) onHold();
  }
  // A finger that came while the game was closed was not listed, so its going changes nothing.
  if (event.kind == kExit && std::erase(fingers_, event.finger) && fingers_.empty()) Leave();
}

void ArrowKey::Leave() {
  fingers_.clear();
  Sink(false);
  if (onLeave) onLeave();
}

void ArrowPad::OnWake() {
  for (ArrowKey* key : Host().GetAllBelow<ArrowKey>()) {
    key->onHold = [this, key] {
      Hold(key);
      if (onHold) onHold(key->way);
    };
    key->onLeave = [this, key] {
      // An arrow let go after another took over must not end the newer hold.
      if (held_ == key) Hold(nullptr);
    };
  }
}

void ArrowPad::Hold(ArrowKey* key) {
  if (held_) held_->lit->SetActive(false);
  held_ = key;
  if (held_) held_->lit->SetActive(true);
}

void ArrowPad::Forget() {
  for (ArrowKey* key : Host().GetAllBelow<ArrowKey>()) key->Leave();
}

ArrowKey& ArrowPad::Arrow(Vec2 way) const {
  for (ArrowKey* key : Host().GetAllBelow<ArrowKey>())
    if (key->way == way) return *key;
  throw std::runtime_error("no arrow points that way");
}
