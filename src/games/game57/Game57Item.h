/*
 * One well of the board: Show fills it from its model, SetStute gives it a look, and Select and
 * ShowResult choose that look by taps and targets.
 */
#pragma once
#include "game/kit/GamePiece.h"

namespace game57 {

enum class Well { Open = 0, Lit = 1, Found = 2, Missed = 3, Plain = 4 };

struct Game57ItemModel {
  int posId = 0;
  bool IsTarget = false;
};

class Game57Item : public GamePiece {
  COMPONENT(Game57Item, GamePiece)
 public:
  Ref<SceneObject> glass, light, missed, ripple;
  bool IsSelet = false, IsTarget = false;
  int posId = 0;

  void Show(const Game57ItemModel& model);
  void SetStute(Well state);
  // Tapped: it glows, and a ripple runs off.
  void Select();
  void ShowResult();
};

}  // namespace game57
