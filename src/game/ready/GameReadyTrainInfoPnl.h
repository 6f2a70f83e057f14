#pragma once
#include "game/ready/GameReadyInfoPnl.h"

class RowList;

// Trainings: the best score, the highest grade, and which grade the next play belongs to.
class GameReadyTrainInfoPnl : public GameReadyInfoPnl {
  COMPONENT(GameReadyTrainInfoPnl, GameReadyInfoPnl)
 public:
  Ref<Text> maxScore, curGameBattleLevel;
  Ref<RowList> hardNode;

  void RefreshData(GameReadyDataModel& model) override;
};

// One grade of a training: behind the user, the one with the flag, or ahead.
class TrainHardItem : public Component {
  COMPONENT(TrainHardItem, Component)
 public:
  Ref<Text> txt_hardName;
  Ref<Image> img_line, img_Flag;

  void SetProperty(const wire::GameHardLevel& _hardInfo);
};
