#pragma once
#include "game/kit/GamePiece.h"
#include "games/game40/Game40Rules.h"

namespace game40 {

struct Game40ItemModel {
  enum Kind { Playing, Price, Corner };
  Kind kind = Playing;
  int num = 0, picture = 0;
};

// A stamp, a price, or the letter in the corner.
class Game40Item : public GamePiece {
  COMPONENT(Game40Item, GamePiece)
 public:
  Ref<SceneObject> stamp, price, corner, post, crossed, tick;
  Ref<Image> icon, plate;
  Ref<Text> numText, priceText;
  Game40ItemModel::Kind kind = Game40ItemModel::Playing;
  int num = 0;

  void Show(const Game40ItemModel& model);
  void SetState(Stamp state);
  // Of a price; true when it has just become right.
  bool SetTargetRight(bool isRight, bool isTooMuch);
  // Another number in another colour, until there is none.
  void Preview(std::optional<int> sum);
  // Turns round and shows what it is worth.
  Routine Flip(float delay);

 private:
  void SetPicture(bool isSelected);
  void ShowNumber();
  int picture_ = 0;
  std::optional<int> sum_;
  bool isRight_ = false, isTooMuch_ = false;
};

}  // namespace game40
