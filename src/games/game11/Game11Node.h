#pragma once
#include "game/kit/GameOf.h"
#include "game/kit/OpenField.h"
#include "games/game11/Game11CheckPointDataModel.h"
#include "games/game11/Game11Item.h"

namespace game11 {

// A stall at the fair: burst the balloons, and keep your hands off the prizes.
class Game11Node : public GameOf<Game11CheckPointDataModel> {
  COMPONENT(Game11Node, SingleGameBase)
 public:
  Ref<OpenField> produceRegion;
  Ref<SceneObject> pegs;  // one for each place

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  int GetRightActionScore(int itemId) override;
  int GetWrongActionScore(int itemId) override;
  Gesture Answer(bool right) override;

  // In some free place, or in this one. Its time begins with the round.
  Game11Item& Place(int entityId, int place = -1);
  void Tap(Game11Item& item);

 private:
  Routine Playing();
  Routine Stay(Ref<Game11Item> item, float seconds);
  void GiveUp(Game11Item& item);
  const Entity& EntityOf(int id) const;
  std::vector<Entity> itemConfig;
};

}  // namespace game11
