#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "game/kit/GamePiece.h"
#include "games/game5/Game5Rules.h"

namespace game5 {

// A leaf on the pond, on which a blossom may open.
class Game5Item : public GamePiece {
  COMPONENT(Game5Item, GamePiece)
 public:
  enum class Face { Normal, Right, Wrong, Answer };

  Ref<Image> leaf;
  std::vector<Ref<SceneObject>> petals;  // from the outer ones inwards
  bool isTarget = false;

  void Show(const Game5ItemModel& model);
  // At once; what opens and closes is only the look.
  void SetFace(Face face, float delay = 0);
  Face ShownFace() const { return shown_; }
  // Only the look: it still takes a tap.
  void Look(Face face, float delay = 0);

  static constexpr float kTurning = 0.3f;  // seconds until a blossom is open or gone

 private:
  Face shown_ = Face::Normal;
  std::vector<Tween> turning_;  // the petals, also those that wait for their turn
};

}  // namespace game5
