#pragma once
#include "game/kit/GamePiece.h"

namespace game45 {

struct Game45ItemModel {
  int size = 0;              // rings of the plate
  int ring = 0, sector = 0;  // from the middle, and clockwise from the top
  bool isPrompt = false;
};

// A cell of the plate: a part of a ring. It lies in the plate's middle, and its picture around it.
class Game45Item : public GamePiece {
  COMPONENT(Game45Item, GamePiece)
 public:
  Ref<Image> icon, vine, mark;
  Ref<Text> numText;

  void Show(const Game45ItemModel& model);
  void SetNum(int num, bool isRepetition);
  // Its ring or its sector is full and doesn't add up, until the number is set again.
  void ShowWrongSum();
  void SetSelet(bool isSelet);
  // The middle of the cell, seen from that of the plate.
  Vec2 Middle() const { return middle_; }

 private:
  Game45ItemModel model_;
  Vec2 middle_;
  bool isSelet_ = false, isRepetition_ = false, isWrongSum_ = false;
  void Paint();
};

}  // namespace game45
