#pragma once
#include <vector>

#include "game/kit/GamePiece.h"
#include "games/game6/Game6Rules.h"

namespace game6 {

// A cell of the table, on which a cushion may rise, or a pocket beside it.
class DSContrl : public GamePiece {
  COMPONENT(DSContrl, GamePiece)
 public:
  Ref<SceneObject> dark, light, corner, pocket, start, glow, ball, cushion;
  std::vector<Ref<SceneObject>> bars;  // its foot, at rest, struck

  void Show(const Game6Cell& cell);
  void SetShade(bool isLight);
  void ShowEjection(bool isShown, float seconds);
  void ShowStart(bool isShown);
  // The ball bounces off the cushion.
  void Ejection();
  void SetChosen();
  // The ball drops into the pocket.
  void Drop();
  void Flash(float delay);
};

}  // namespace game6
