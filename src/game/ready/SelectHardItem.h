#pragma once
#include "engine/Engine.h"
#include "engine/motion/Tween.h"
#include "net/protocol/games.pb.h"

class GameReadySingleInfoPnl;

// A grade on the line of a challenge: passed, chosen or still closed. A tap begins the next play
// there.
class SelectHardItem : public Component {
  COMPONENT(SelectHardItem, Component)
 public:
  Ref<GameReadySingleInfoPnl> SinglePnl;
  Ref<Image> disc, icon;
  Ref<Text> txt_hardName, txt_Level;
  wire::GameHardLevel hardInfo;

  void OnWake() override;
  void SetProperty(const wire::GameHardLevel& _hardInfo);
  void SetState(bool isChosen, bool hasLevels);
  void SelectHard();

 private:
  Tween growing_;
};
