#pragma once
#include "game/kit/FillTable.h"
#include "game/kit/GameOf.h"
#include "game/kit/RoundModel.h"
#include "games/game54/Game54Rules.h"

namespace game54 {

struct Game54CheckPointDataModel : RowModel<Game54RoundConfig> {
  OBJECT(Game54CheckPointDataModel, GameCheckPointDataModel)
};

// Put a crocheted blanket together. Its pieces are white until they lie in it.
class Game54Node : public GameOf<Game54CheckPointDataModel> {
  COMPONENT(Game54Node, SingleGameBase)
 public:
  Ref<FillTable> table;
  // She sleeps until the blanket is whole.
  Ref<SceneObject> head, asleep, awake;
  // Seen once the tray leaves room for it.
  Ref<SceneObject> basket;

  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RoundStart() override;
  Gesture Answer(bool right) override;
  void HelpResponse() override;
  void Drop(bool isPlaced);

 private:
  void ShowBasket();
  void Wave();
  void WakeCat();
};

}  // namespace game54
