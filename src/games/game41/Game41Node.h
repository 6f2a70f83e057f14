#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game41/Game41CheckPointDataModel.h"
#include "games/game41/Game41ItemView.h"

namespace game41 {

// Turn the blocks until the marble's way is whole again.
class Game41Node : public GameOf<Game41CheckPointDataModel> {
  COMPONENT(Game41Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<SceneObject> marble, hole;
  Ref<SceneObject> TargetBack;  // behind the blocks while the target is shown
  Ref<GamePiece> BtnTarget;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void ItemClick(Game41ItemView& item);
  Gesture Answer(bool right) override;
  // For the tutorial, before the blocks turn out of place.
  void LeaveOneGroup() { map_.LeaveOneGroup(); }

 private:
  void ShowTarget(bool isShown, float seconds);
  Routine ExamineTarget();
  Routine Roll();
  Routine Explain();
  Game41ItemView& Item(int index) const {
    return board->All<Game41ItemView>()[static_cast<size_t>(index)];
  }

  Game41Map map_;
  int times_ = 0, leastTaps_ = 0;  // on this board
};

}  // namespace game41
