#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game5/Game5CheckPointDataModel.h"
#include "games/game5/Game5Item.h"

namespace game5 {

// Remember which leaves bloom, and find them after the pond has turned.
class Game5Node : public GameOf<Game5CheckPointDataModel> {
  COMPONENT(Game5Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<SceneObject> counter;
  Ref<Text> surplusCountTxt;

  void LoadRoundScene() override;
  void RoundStart() override;
  void Tap(Game5Item& item);
  // What was missed is shown, then all blossoms close in a wave.
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  Gesture Answer(bool right) override;
  float GetDepthEvalEfficency() override;
  void RequestHelp() override;

 private:
  Routine CloseBlossoms();
  Routine Observe();
  void SetBlossoms(Game5Item::Face face);
  void RefreshCounter();
};

}  // namespace game5
