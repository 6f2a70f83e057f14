#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game17/Game17CheckPointDataModel.h"
#include "games/game17/Game17Item.h"

namespace game17 {

// Take plates that together weigh exactly what the bar asks for. Any that still work out will do.
class Game17Node : public GameOf<Game17CheckPointDataModel> {
  COMPONENT(Game17Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<Image> bar;
  Ref<SceneObject> loaded;  // the plates on it
  Ref<Text> targetNumTxt;
  int numberSum = 0, currentTargetNum = 0;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void TimeUp() override;
  void HelpResponse() override;
  Gesture Answer(bool right) override;
  void Tap(Game17Item& item);

 private:
  // Plates that make up what is still missing.
  std::vector<Ref<Game17Item>> Completing() const;
  std::vector<Ref<Game17Item>> Left() const;
  void Lift();

  Vec2 rack_;  // where the bar lies
};

}  // namespace game17
