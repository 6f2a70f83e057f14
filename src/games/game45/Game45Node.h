#pragma once
#include "game/kit/GameOf.h"
#include "game/kit/Keypad.h"
#include "games/game45/Game45CheckPointDataModel.h"
#include "games/game45/Game45Item.h"

namespace game45 {

// Fill the plate so that each ring and each sector adds up to the same sum.
class Game45Node : public GameOf<Game45CheckPointDataModel> {
  COMPONENT(Game45Node, SingleGameBase)
 public:
  Ref<Image> plate, gold;
  Ref<SceneObject> cells;
  Ref<Keypad> keypad;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  Gesture Answer(bool right) override;

  void Selet(Game45Item& item);
  void Type(char sign);
  Game45Item& ItemAt(int cell) const;
  // For the tutorial: the first open cell holds a number that stands elsewhere, too.
  void RepeatNum();
  bool HasRepetition() const;
  bool IsFull() const { return board_.IsFull(); }

 private:
  void CheckResult();
  Routine ShowWrongSums();
  void ShowTask();
  // The entry is complete.
  void Drop();
  Gesture Write(int cell, int num);

  Game45Board board_;
  Routine judging_;  // a full plate
  int selected_ = -1;
  int before_ = Game45Board::kEmpty;  // in the selected cell, when it was selected
};

}  // namespace game45
