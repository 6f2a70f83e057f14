#pragma once
#include "game/kit/GamePiece.h"

namespace game35 {

// A card with a word that may have been on stage.
class Game35Item : public GamePiece {
  COMPONENT(Game35Item, GamePiece)
 public:
  Ref<Image> itemImage;
  Ref<Text> itemText;
  bool IsWrong = false;
  bool isTried = false;  // and it was

  void Init(const std::string& text, float fontSize, bool isWrong);
  void SetTried();
};

}  // namespace game35
