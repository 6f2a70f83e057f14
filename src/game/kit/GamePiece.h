#pragma once
#include <functional>

#include "engine/Engine.h"
#include "engine/input/Pointer.h"

class SingleGameBase;

// Something that the player touches in a game: it sinks onto its foot under the finger and tells of
// the touch at once, but only while the game takes input. A game's items derive from it:
//
//   class Game2Item : public GamePiece {
//     COMPONENT(Game2Item, GamePiece)
//    public:
//     void Show(const Game2ItemModel& model);  // called by the board for each new item
//   };
class GamePiece : public Component {
  COMPONENT(GamePiece, Component)
 public:
  // What sinks, seen from its own place; without one nothing does. It sinks onto the foot.
  Optional<SceneObject> face, foot;
  float depth = 10;
  // It takes several touches: those of each finger count, also while another one is down.
  bool takesEachFinger = false;
  // Filled in by what holds it.
  std::function<void(GamePiece&)> onTap;

  // From the game's template that is named like the class.
  static GamePiece& Make(const TypeInfo& item, SceneObject& parent);
  SingleGameBase& Game() const;
  // Of no use now: pale as a whole, without its foot, which would shine through.
  void SetPale(bool isPale);
  // A finger is on it.
  bool IsPressed() const { return finger_ >= 0; }

  unsigned Handles() const override { return kPress | kRelease; }
  void OnPointer(PointerEvent& event) override;
  void OnDisable() override;

 protected:
  void Sink(bool isDown);

 private:
  int finger_ = -1;
};
