#pragma once
#include "game/kit/GamePiece.h"
#include "games/game12/Game12Rules.h"

namespace game12 {

class Game12Node;

struct Game12FishModel {
  std::string sprite;
  float scale = 1;
  engine::Vec2 place;
  bool isTarget = true;
};

// Somebody in the bay. A fish that was fed looks like the others again a moment later.
class Game12Fish : public GamePiece {
  COMPONENT(Game12Fish, GamePiece)
 public:
  // What turns, and the mouth, which doesn't: marks stand upright on it.
  Ref<SceneObject> go, tail, Head, shade;
  // Goes along with the mouth, above all who swim across.
  Optional<SceneObject> badge;
  Ref<Image> Pic, tailPic;
  bool isTarget = true;
  // Has had a shrimp; so many more are on their way.
  bool IsHit = false;
  int coming = 0;
  Vec2 finger;  // where it was touched last

  void Show(const Game12FishModel& model);
  // A shrimp arrives: whether that was the first.
  bool Hit();
  // Shakes its head: it isn't hungry.
  void Refuse();
  // Swims a loop for joy.
  Routine Loop(float delay, float pitch);
  void OnFrame() override;
  void OnPointer(PointerEvent& event) override;

 private:
  // At the next goal, out of the way of all others.
  void Aim();
  void Turn();
  Swimmer swimmer_;
  float wagging_ = 0;  // how far the tail has gone on its way to and fro
  double hurriesUntil_ = 0;
  float turned_ = 0;  // away from where it swims, in degrees
};

}  // namespace game12
