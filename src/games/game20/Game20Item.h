#pragma once
#include "game/kit/GamePiece.h"

namespace game20 {

struct Game20ItemModel {
  int field = 0, num = 0;
};

// A cell of a field. Where no digit is given the ground is dug, and the player plants one.
class Game20Item : public GamePiece {
  COMPONENT(Game20Item, GamePiece)
 public:
  Ref<Image> ground, furrows, hole;
  Ref<Text> numTxt;
  bool isInnate = false;  // given: it can't be changed
  int chengeTime = 0;     // how often its digit has been set, changed or taken away

  void Show(const Game20ItemModel& model);
  int Num() const { return num_; }
  // 0 leaves it empty.
  void SetNum(int num);
  void ChangeItemStatu(bool isGiven);
  void ChangeClashStatu(bool isClashing);
  // It holds the digit that is looked for.
  void SetSameNumStatu(bool isSame);
  // Digits can't be read before the board is there.
  void NumFadeOut(float delay);
  // The time is up: this would have been right.
  void ShowAnswer(int num);
  // Something flies over it.
  void Wave(float delay);

 private:
  void Refresh();
  int field_ = 0, num_ = 0;
  bool isClashing_ = false, isSame_ = false;
};

}  // namespace game20
