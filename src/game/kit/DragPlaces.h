#pragma once
#include "game/kit/DragTray.h"

// A place for one piece; its light shows while the held piece would fall in.
class DragPlace : public Component {
  COMPONENT(DragPlace, Component)
 public:
  Optional<SceneObject> light;
};

// Places that hold one piece of a `DragTray` each. A piece that falls into a taken place sends the
// one there to where it came from itself: to its own place, or back into the tray. The game passes
// on what its tray asks:
//
//   places_.Begin(*tray, niches);
//   std::optional<Vec2> Game29Node::Aim(Exhibit& exhibit) { return places_.Aim(exhibit); }
//   void Game29Node::Drop(Exhibit& exhibit, bool isPlaced) { places_.Drop(exhibit, isPlaced); }
//
// Whoever has further places of its own answers both for them when `Aim` found nothing here.
class DragPlaces {
 public:
  // All are empty.
  void Begin(DragTray& tray, const std::vector<DragPlace*>& places);
  int Count() const { return static_cast<int>(places_.size()); }
  DragPlace& PlaceAt(int place) const { return *places_.at(static_cast<size_t>(place)).place; }
  // What lies there; nothing while it is held.
  template <class Piece = DragPiece>
  Piece* At(int place) const {
    DragPiece* piece = places_.at(static_cast<size_t>(place)).piece.Get();
    return piece && piece->IsPlaced() ? static_cast<Piece*>(piece) : nullptr;
  }
  // -1: nowhere.
  int IndexOf(const DragPiece& piece) const;
  bool IsFull() const;

  std::optional<Vec2> Aim(const DragPiece& piece);
  void Drop(DragPiece& piece, bool isPlaced);
  // The same without a finger.
  void Put(DragPiece& piece, int place);

 private:
  struct Place {
    Ref<DragPlace> place;
    Ref<DragPiece> piece;
  };
  void Light(int place);
  // The piece has come to that place.
  void Take(DragPiece& piece, int place);

  Ref<DragTray> tray_;
  std::vector<Place> places_;
  int aimed_ = -1;
};
