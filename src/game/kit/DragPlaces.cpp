/*
 * Keeps the record of which piece belongs to which place, while the tray does the moving. `Aim`
 * lights the nearest place in reach and remembers it; `Drop` then uses what the last `Aim` found.
 * A held piece stays in the record until it is dropped, so that the place it came from is known
 * when two pieces have to change places.
 */
#include "game/kit/DragPlaces.h"

#include <algorithm>

EXPOSE(DragPlace, light)

namespace {
// Beside a place, as far as to the middle of a gap.
constexpr float kBeside = 14;
}  // namespace

void DragPlaces::Begin(DragTray& tray, const std::vector<DragPlace*>& places) {
  tray_ = &tray;
  aimed_ = -1;
  places_.clear();
  for (DragPlace* place : places) {
    places_.push_back({place, {}});
    if (place->light) place->light->SetActive(false);
  }
}

int DragPlaces::IndexOf(const DragPiece& piece) const {
  for (size_t i = 0; i < places_.size(); ++i)
    if (places_[i].piece.Get() == &piece) return static_cast<int>(i);
  return -1;
}

bool DragPlaces::IsFull() const {
  for (int i = 0; i < Count(); ++i)
    if (!At(i)) return false;
  return true;
}

std::optional<Vec2> DragPlaces::Aim(const DragPiece& piece) {
  const Vec2 middle = piece.Host().WorldRect().Center();
  int nearest = -1;
  float distance = 0;
  for (int i = 0; i < Count(); ++i) {
    const Rect place = PlaceAt(i).Host().WorldRect();
    const Vec2 away = middle - place.Center();
    if (std::abs(away.x) > place.width / 2 + kBeside ||
        std::abs(away.y) > place.height / 2 + kBeside)
      continue;
    const float far = Distance(middle, place.Center());
    // At equal distance the earlier place wins.
    if (nearest >= 0 && far >= distance) continue;
    nearest = i;
    distance = far;
  }
  Light(nearest);
  if (nearest < 0) return {};
  return PlaceAt(nearest).Host().WorldRect().Center();
}

void DragPlaces::Drop(DragPiece& piece, bool isPlaced) {
  // Read before `Light(-1)` resets it. It is -1 too when the piece was placed somewhere that isn't
  // one of these places; then it only leaves its old one.
  const int place = isPlaced ? aimed_ : -1;
  Light(-1);
  Take(piece, place);
}

void DragPlaces::Put(DragPiece& piece, int place) {
  tray_->Place(piece, PlaceAt(place).Host().WorldRect().Center());
  Take(piece, place);
}

void DragPlaces::Take(DragPiece& piece, int place) {
  const int from = IndexOf(piece);
  if (from == place) return;
  Ref<DragPiece> other;
  // If A comes from place 2 to place 0 where B lies, 0 now holds A and 2 holds B. If A comes from
  // the tray, B goes back there. If A goes nowhere, `other` is empty and so place 2 becomes free.
  if (place >= 0) other = std::exchange(places_[static_cast<size_t>(place)].piece, &piece);
  if (from >= 0) places_[static_cast<size_t>(from)].piece = other;
  if (!other) return;
  if (from >= 0)
    tray_->Place(*other, PlaceAt(from).Host().WorldRect().Center());
  else
    tray_->Return(*other);
}

void DragPlaces::Light(int place) {
  if (place == aimed_) return;
  for (const int at : {aimed_, place})
    if (at >= 0 && PlaceAt(at).light) PlaceAt(at).light->SetActive(at == place);
  aimed_ = place;
}
