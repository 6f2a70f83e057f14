#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/ChoiceRow.h"
#include "game/kit/GameOf.h"
#include "games/game20/Game20CheckPointDataModel.h"
#include "games/game20/Game20Item.h"

namespace game20 {

// What a touched cell is given: the chosen digit, nothing, or, as help, its answer.
enum class Game20Statu { Input, Delete, Tip };

// Plant the missing digits: each one makes the next certain.
class Game20Node : public GameOf<Game20CheckPointDataModel> {
  COMPONENT(Game20Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<SceneObject> hedges, balloon, operation;
  Ref<ChoiceRow> tools, numsTf;
  Ref<Text> surplusCountTxt;
  Game20Statu currentStatu = Game20Statu::Input;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RequestHelp() override;
  Gesture Answer(bool right) override;
  void Tap(Game20Item& item);
  // For the tutorial: the others are pale. -1 brings all of them back.
  void ShowField(int field);
  bool HasClash() const;
  bool HasBlank() const { return puzzle_.board.EmptyCount() > 0; }
  // For the tutorial: one digit too many, which the finger then shows how to erase.
  void PlantClash();

 private:
  Game20Item& ItemAt(int cell) const;
  int ChosenNum() const { return numsTf->Chosen() + 1; }
  void DrawHedges();
  void InputNum(Game20Item& item, int num);
  void SetSelectStatu(int num);
  void CheckClash();
  void ChangeSurplusCount();
  void PaleDigits();
  bool IsPlaced(int digit) const;  // everywhere
  void WaveField(int field);
  Routine Cross();
  Gesture Plant(int cell, int num);

  Game20Puzzle puzzle_;
  Vec2 home_;             // of the balloon
  bool isFresh_ = false;  // a digit has just been chosen
  int toErase_ = -1;      // the cell of `PlantClash`
};

}  // namespace game20
