#pragma once
#include "game/kit/DragTray.h"
#include "games/game52/Game52Rules.h"

namespace game52 {

inline constexpr float kCell = 50;  // of the board, as wide as its dots are apart

// A biscuit on the board. Around its pictures a finger reaches what lies below.
class Game52Item : public DragPiece {
  COMPONENT(Game52Item, DragPiece)
 public:
  Ref<SceneObject> pictures;

  void Show(const Biscuit& biscuit);
  // Its windows, if it has any.
  void Light();

  // The same on any object, with cells of another size.
  static void Bake(SceneObject& on, const Biscuit& biscuit, float cell, SingleGameBase& game);
};

}  // namespace game52
