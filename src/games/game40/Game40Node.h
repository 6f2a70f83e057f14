#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/ChoiceRow.h"
#include "game/kit/GameOf.h"
#include "games/game40/Game40CheckPointDataModel.h"
#include "games/game40/Game40Item.h"

namespace game40 {

// Choose stamps until each row and each column costs what its price says.
class Game40Node : public GameOf<Game40CheckPointDataModel> {
  COMPONENT(Game40Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<ChoiceRow> tools;  // choose, cross out
  // While held, prices show what is chosen, or all there is.
  Ref<GamePiece> addBtn, allAddBtn;
  Ref<SceneObject> bottom, van;
  Ref<SceneObject> tip;  // that they are to be held

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void OnFrame() override;
  void Tap(Game40Item& item);
  Gesture Answer(bool right) override;
  const Game40Model& Board() const { return model_; }

 private:
  Game40Item& ItemAt(int cell) const { return board->All<Game40Item>()[static_cast<size_t>(cell)]; }
  void SetTargetStute(int line);
  // Stamps that don't belong there, and crossed ones that do.
  bool ShowMistakes();
  void ShowSums(GamePiece* button);

  Game40Model model_;
  Ref<GamePiece> held_;
  double heldAt_ = 0;
  Vec2 home_;  // of the van
};

}  // namespace game40
