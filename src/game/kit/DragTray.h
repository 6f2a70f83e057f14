#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/Engine.h"
#include "engine/input/Pointer.h"

class SingleGameBase;

// Something that the player drags from its slot in a `DragTray` to a place. A game's items derive
// from it and have `void Show(const Model& model)`, which also gives the object its full size.
class DragPiece : public Component {
  COMPONENT(DragPiece, Component)
 public:
  // What its slot keeps of it while it is away, and what lies below it while it is held.
  Optional<SceneObject> print, shadow;

  SingleGameBase& Game() const;
  bool IsHeld() const { return state_ == State::Held; }
  bool IsPlaced() const { return state_ == State::Placed; }

 private:
  friend class DragTray;
  enum class State { Resting, Held, Placed };
  State state_ = State::Resting;
  Ref<SceneObject> slot_;
  Ref<DragPiece> source_;  // of a copy: what it was taken from
};

// Pieces that wait in slots until the player drags them to their places, and may be taken from
// there again. A touched piece grows to its full size under the finger; let go, it snaps into the
// place that the game names, or flies back. Slots whose pieces are placed close up when the next
// one is lifted. One piece is held at a time, by the finger that took it: all others do nothing
// meanwhile.
//
//   tray->Fill(MakeExhibits(…), &Game29Node::Aim, &Game29Node::Drop);
//
//   // Where would it lie? World place of its middle. Called at once and in every frame.
//   std::optional<Vec2> Game29Node::Aim(Exhibit& exhibit);
//   // Let go: it lies there now, or is on its way back.
//   void Game29Node::Drop(Exhibit& exhibit, bool isPlaced);
//
// A stock (`isStock`) is never empty: each touch takes a copy, and a copy that lies nowhere flies
// back and is gone. `DragPlaces` knows places that hold one piece each.
//
// In the template it stands behind the board, so that its pieces lie in front.
class DragTray : public Component {
  COMPONENT(DragTray, Component)
 public:
  // Between slots, and inside of them.
  float spacing = 24, padding = 20;
  // In a row. Fewer pieces leave room at the sides.
  int minColumns = 3, maxColumns = 4;
  float maxHeight = 340;
  // Resting pieces are at most this large, all by the same scale.
  float restScale = 0.66f;
  // Of a piece that is held or placed.
  float fullScale = 1;
  // How much larger a piece is while it is held.
  float lift = 1;
  // Whether slots have a plate below their piece.
  bool hasPlates = true;
  bool isStock = false;
  // Large pieces hang where the finger took them, others come under it.
  bool keepsGrip = false;

  template <class Model, class Game, class Piece>
  void Fill(const std::vector<Model>& models, std::optional<Vec2> (Game::*aim)(Piece&),
            void (Game::*drop)(Piece&, bool)) {
    Fill(models, &static_cast<Game&>(TheGame()), aim, drop);
  }
  // The same for a part of the game.
  template <class Model, class Owner, class Piece>
  void Fill(const std::vector<Model>& models, Owner* owner,
            std::optional<Vec2> (Owner::*aim)(Piece&), void (Owner::*drop)(Piece&, bool)) {
    Clear();
    aim_ = [owner, aim](DragPiece& piece) { return (owner->*aim)(static_cast<Piece&>(piece)); };
    drop_ = [owner, drop](DragPiece& piece, bool isPlaced) {
      (owner->*drop)(static_cast<Piece&>(piece), isPlaced);
    };
    for (const Model& model : models) static_cast<Piece&>(Make(Piece::typeInfo)).Show(model);
    copy_ = [this, models](size_t index) -> DragPiece& {
      auto& piece = static_cast<Piece&>(Make(Piece::typeInfo));
      piece.Show(models[index]);
      return piece;
    };
    Begin();
  }
  // Those that it was filled with, without copies.
  template <class Piece>
  std::vector<Piece*> All() const {
    std::vector<Piece*> all;
    for (const auto& piece : pieces_)
      if (piece && !piece->source_) all.push_back(static_cast<Piece*>(piece.Get()));
    return all;
  }

  // The same without a finger: into a place, and back to its slot.
  void Place(DragPiece& piece, Vec2 world);
  // There from the beginning.
  void Put(DragPiece& piece, Vec2 world);
  void Return(DragPiece& piece);
  // The held piece, if any, goes back.
  void Release();
  bool IsHolding() const { return static_cast<bool>(held_); }
  // From a stock, without a finger: to be placed at once.
  DragPiece& Copy(DragPiece& piece);
  // Gone at once.
  void Remove(DragPiece& copy);

  // Called by the session, as those of `CellBoard`.
  void Come();
  void Leave();
  void Clear();

  unsigned Handles() const override { return kPress | kRelease; }
  void OnPointer(PointerEvent& event) override;
  void OnFrame() override;
  void OnDisable() override { Release(); }

 private:
  SingleGameBase& TheGame() const;
  DragPiece& Make(const TypeInfo& type);
  void Begin();
  void Forget(const DragPiece& copy);
  void Arrange(float seconds);
  DragPiece* PieceAt(Vec2 world) const;
  void Take(DragPiece& piece, const PointerEvent& event);
  void Follow(Vec2 finger);
  void LetGo(bool isCancelled);
  void SetShadow(DragPiece& piece, bool isShown);

  Ref<SceneObject> slots_, layer_;
  std::vector<Ref<DragPiece>> pieces_;
  std::function<std::optional<Vec2>(DragPiece&)> aim_;
  std::function<void(DragPiece&, bool)> drop_;
  std::function<DragPiece&(size_t)> copy_;

  Ref<DragPiece> held_;
  int finger_ = -1;
  Vec2 pressed_, grip_;  // where it was taken, and the piece's middle as seen from there
  double moving_ = 0;    // since when it has been coming to the finger; 0: it still stays
};
