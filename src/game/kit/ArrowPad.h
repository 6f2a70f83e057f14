#pragma once
#include <functional>
#include <vector>

#include "game/kit/GamePiece.h"

// An arrow of an `ArrowPad`: held as long as a finger lies on it, also one that slid there from
// another arrow.
class ArrowKey : public GamePiece {
  COMPONENT(ArrowKey, GamePiece)
 public:
  Vec2 way;              // x counts columns and y rows, downwards, as in `Run`
  Ref<SceneObject> lit;  // shown while it counts
  Ref<SceneObject> arrow, litArrow;
  std::function<void()> onHold, onLeave;

  void OnWake() override;
  unsigned Handles() const override { return kPress | kRelease | kEnter | kExit; }
  void OnPointer(PointerEvent& event) override;
  void OnDisable() override { Leave(); }
  // Fingers that lie on it count for nothing until they come again.
  void Leave();

 private:
  std::vector<int> fingers_;
};

// Four arrows that are held to keep something going. Of several the one pressed last counts, and
// only letting go of that one ends the way, so two thumbs may take turns. A touch while the game
// takes no input is lost.
//
//   <Use name="pad" template="Prefab/Game/ArrowPad" bottom="70"/>
//
//   pad->onHold = [this](Vec2 way) { … };                        // at once
//   co_await Run(hare, board, cell, step, 0.25f, [this](Vec2, Vec2) { return pad->Held(); });
//   return Gesture::Hold(pad->Arrow({0, -1}), [this] { … }, 0.4f);  // for `Answer`
class ArrowPad : public Component {
  COMPONENT(ArrowPad, Component)
 public:
  std::function<void(Vec2 way)> onHold;

  Vec2 Held() const { return held_ ? held_->way : Vec2{}; }
  // As if all fingers had been lifted.
  void Forget();
  // Throws when there is none that way.
  ArrowKey& Arrow(Vec2 way) const;
  void OnWake() override;

 private:
  void Hold(ArrowKey* key);
  Ref<ArrowKey> held_;
};
