#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/ChoiceRow.h"
#include "game/kit/GameOf.h"
#include "games/game44/Game44CheckPointDataModel.h"
#include "games/game44/Game44ItemView.h"

namespace game44 {

// Sew the right buttons onto a piece of denim, until each row and each column adds up.
class Game44Node : public GameOf<Game44CheckPointDataModel> {
  COMPONENT(Game44Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<ChoiceRow> choices;
  Ref<SceneObject> seam;  // the stitches along the board's edge

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  // A solved board's seam runs round once.
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  Gesture Answer(bool right) override;
  void ItemClick(Game44ItemView& item);
  void ChooseNumberClick(int index);

 private:
  void MakeSeam();
  void Judge();
  // Of a full board.
  void ShakeWrongs();
  Game44ItemView& Item(int index) const {
    return board->All<Game44ItemView>()[static_cast<size_t>(index)];
  }

  Game44Map map_;
  int selected_ = -1, fills_ = 0;
};

}  // namespace game44
