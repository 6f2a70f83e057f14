#pragma once
#include "game/kit/FillGame.h"
#include "game/kit/RoundModel.h"
#include "games/game54/Game54Rules.h"

namespace game54 {

struct Game54CheckPointDataModel : RowModel<Game54RoundConfig> {
  OBJECT(Game54CheckPointDataModel, GameCheckPointDataModel)
};

// Put a crocheted blanket together. Its pieces are white until they lie in it.
class Game54Node : public FillGame<Game54CheckPointDataModel> {
  COMPONENT(Game54Node, SingleGameBase)
 public:
  // She sleeps until the blanket is whole.
  Ref<SceneObject> head, asleep, awake;
  // Seen once the tray leaves room for it.
  Ref<SceneObject> basket;

  void LoadRoundScene() override;
  Gesture Answer(bool right) override;
  void HelpResponse() override;
  void Drop(bool isPlaced);

 private:
  float ShowWhole() override;
  Routine ShowUnfinished() override { return MistakesSeen(table->ShowMistakes()); }
  void ShowBasket();
  void WakeCat();
};

}  // namespace game54
