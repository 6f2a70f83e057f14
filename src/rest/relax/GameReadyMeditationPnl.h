#pragma once
#include <map>
#include <vector>

#include "game/ready/GameReadyInfoPnl.h"
#include "game/ready/LevelSelectPanl.h"
#include "ui/RowList.h"

// One kind of what a relax game offers.
class GameReadyMeditationItem : public Component {
  COMPONENT(GameReadyMeditationItem, Component)
 public:
  // It looks different while it is on.
  Ref<Text> offTxt, onTxt;
  void Init(const LevelSelectPanl::Group& kind);
};

// On the ready page of a relax game: its kinds, of which the play button starts any piece, and the
// way to the wheels on which one is chosen. All of it comes from two tables of the game:
// "Game{N}TypeConfig" (GameTypeId, GameTypeName, DateIds) and "Game{N}DataConfig" (MapId, MapName,
// and in Music the file that the game keeps on the device, if any).
class GameReadyMeditationPnl : public GameReadyInfoPnl {
  COMPONENT(GameReadyMeditationPnl, GameReadyInfoPnl)
 public:
  Ref<RowList> ItemParent;
  Ref<SceneObject> chooseDateBtn;

  void RefreshData(GameReadyDataModel& model) override;
  void PlayGame() override;

 private:
  void GetConfig(int gameId);
  void Choose();
  // After a question where music would come over the mobile network.
  void Play(int piece, WaitingButton& button);

  std::vector<LevelSelectPanl::Group> kinds_;
  std::map<int, std::string> music_;  // by piece
};
