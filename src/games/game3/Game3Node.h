#pragma once
#include <vector>

#include "game/kit/GameOf.h"
#include "game/kit/GamePiece.h"
#include "games/game3/Game3CheckPointDataModel.h"
#include "games/game3/Game3Item.h"
#include "games/game3/Game3Timer.h"

namespace game3 {

// In which locker is the twin of the thing that has just come out of its bag?
class Game3Node : public GameOf<Game3CheckPointDataModel> {
  COMPONENT(Game3Node, SingleGameBase)
 public:
  static constexpr float kShownTrade = 0.6f;  // slower, for who sees it for the first time
  Ref<Image> leftGroup, rightGroup;           // the lockers
  Ref<GamePiece> btnLeft, btnRight;
  Ref<SceneObject> things;  // holds all of them, so that they can move from locker to locker
  Ref<SceneObject> bag0, bag1, bag2;
  Ref<Game3Timer> game3Timer;
  Optional<Game3Item> centerItem;
  Lockers lockers;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void TimeUp() override;
  void RoundStart() override;
  Gesture Answer(bool right) override;
  float GetDepthEvalEfficency() override;
  void HelpResponse() override;

  void Operation(bool isLeftGroup);
  void ExchangeElement();
  // The clock counts so many seconds down.
  Routine RunOut(int seconds);

 private:
  // Few things are large and lie one below the other.
  bool IsRoomy() const;
  float Small() const;  // beside the one that is asked for
  Vec2 PlaceOf(bool isLeft, int slot) const;
  Game3Item& Add(int item);
  Game3Item& Twin() const { return *items_[static_cast<size_t>(center_)]; }
  void CreateNewItem();
  void FlyToTwin();
  void Arrange(float seconds);
  Routine Trade();
  Routine DropWrong();
  Routine Help();
  // No answer counts for so long.
  Routine Rest(float seconds);

  std::vector<Ref<Game3Item>> items_;
  int center_ = 0;   // which of them is asked for
  int resting_ = 0;  // reasons to take no answer
};

}  // namespace game3
