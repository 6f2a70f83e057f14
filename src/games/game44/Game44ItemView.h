#pragma once
#include "game/kit/GamePiece.h"
#include "games/game44/Game44Rules.h"

namespace game44 {

// A button with a number, a place for one, or the leather label of a result.
class Game44ItemView : public GamePiece {
  COMPONENT(Game44ItemView, GamePiece)
 public:
  Ref<Text> txtNumber, rowSign, columnSign;
  Ref<Image> button, label;
  Ref<SceneObject> slot, chosen, heart, stitches;

  void Show(const Game44ItemModel& model);
  void SetSelectState(bool isSelected);
  // A blank shows that it can be chosen.
  void Beckon();
  // The button drops onto its place and is sewn on.
  void ChangeNumber(int number);
  // Of a result: its line is true.
  void RightAnswer(bool isRight, bool isWrong);
  // The board is full, and this result doesn't fit.
  void Shake();

 private:
  bool isRight_ = false;
};

}  // namespace game44
