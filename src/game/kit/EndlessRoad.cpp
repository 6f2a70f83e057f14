/*
 * Moves panels and load along `heading`, measured as the distance of a middle from the road's own.
 * `Slide` adds to `way_`, from which the panels are placed anew, while each piece of the load is
 * pushed on from where it lies. `OnStart` must come first, as it gives the panels and their home.
 */
#include "game/kit/EndlessRoad.h"

#include <cmath>

EXPOSE(EndlessRoad, panel, load, heading, Clear, Slide)

void EndlessRoad::OnStart() {
  home_ = panel->Position();
  panels_ = {panel};
  PlacePanels();
}

void EndlessRoad::Clear() {
  load->DestroyChildren();
  PlacePanels();
}

void EndlessRoad::Slide(float distance) {
  way_ += distance;
  PlacePanels();
  const float length = LengthOf(Host());
  for (SceneObject* piece : load->Children()) {
    const float middle = MiddleOf(*piece) + distance;
    PlaceAt(*piece, middle);
    if (middle - LengthOf(*piece) / 2 < length / 2) continue;
    if (onLeave) onLeave(*piece);
    piece->Destroy();
  }
}

void EndlessRoad::Lay(SceneObject& piece, double late) {
  piece.SetParent(&*load);
  // Late by 30 on a road of 1000, a piece of 200 gets its middle at -570, so 30 of it show.
  PlaceAt(piece, static_cast<float>(late) - (LengthOf(Host()) + LengthOf(piece)) / 2);
}

// ---- Places along the heading

float EndlessRoad::LengthOf(const SceneObject& object) const {
  return heading.x != 0 ? object.Width() : object.Height();
}

float EndlessRoad::MiddleOf(const SceneObject& object) const {
  const Vec2 away =
      (object.Position() + object.LocalRect().Center() - Host().LocalRect().Center()) * heading;
  return away.x + away.y;
}

void EndlessRoad::PlaceAt(SceneObject& object, float fromMiddle) const {
  object.SetPosition(object.Position() + heading * (fromMiddle - MiddleOf(object)));
}

// One is always on its way in.
void EndlessRoad::PlacePanels() {
  const float length = LengthOf(*panel), room = LengthOf(Host());
  if (panels_.empty() || length <= 0) return;
  const size_t count = static_cast<size_t>(std::ceil(room / length)) + 1;
  while (panels_.size() < count) {
    SceneObject* next = panel->Clone(&Host());
    next->SetSiblingIndex(panel->SiblingIndex());
    panels_.emplace_back(next);
  }
  // With a room of 1000 and panels of 544 there are three, at -772, -228 and 316 when `way_` is 0.
  float middle = static_cast<float>(std::fmod(way_, length)) - (room + length) / 2;
  for (const auto& each : panels_) {
    // `PlaceAt` moves along the heading only, so an older heading would leave its shift across.
    each->SetPosition(home_);
    PlaceAt(*each, middle);
    middle += length;
  }
}
