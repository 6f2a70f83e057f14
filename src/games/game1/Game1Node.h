#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game1/BaseGrid.h"
#include "games/game1/Game1CheckPointDataModel.h"
#include "games/game1/ItemActor.h"

namespace game1 {

// Engines leave the tunnel one after the other; discs turn the track, so that each gets home to the
// station in its colour.
class Game1Node : public GameOf<Game1CheckPointDataModel> {
  COMPONENT(Game1Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  // For practice: engines wait in the tunnel until the track leads home, and then it stays so.
  bool waitsForWay = false;
  JsonData mapConfig;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  // Neither points nor a run of mistakes end a round, only its last engine or the limit.
  bool IsRoundOver(bool isRightAction) override;
  // All stations take in every engine for three seconds.
  void HelpResponse() override;
  Gesture Answer(bool right) override;
  void OnAnimate() override;

  const Game1Map& Map() const { return map_; }
  // The engine that waits at the beginning of a round, its way, and its station.
  std::vector<Ref<Component>> WayHome() const;

 private:
  Routine Release(Ref<ItemActor> actor);
  ItemActor& GenActor(int start);
  Routine Drive(Ref<ItemActor> actor);
  Vec2 Arrive(ItemActor& actor, Vec2 at);
  void ChangeResult(ItemActor& actor);
  void Tap(SwitchGrid& disc);
  Routine Help();

  BaseGrid& Grid(int cell) const { return board->All<BaseGrid>()[static_cast<size_t>(cell)]; }
  std::vector<ItemActor*> Actors() const;
  Game1Engine EngineOf(const ItemActor& actor) const;
  std::vector<Game1Engine> Engines() const;
  Gesture LeadAstray();

  Game1Map map_;
  Ref<SceneObject> actors_;
  Routine helping_;
};

}  // namespace game1
