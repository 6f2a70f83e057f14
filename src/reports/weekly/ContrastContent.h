#pragma once
#include "engine/Engine.h"

class GrowBar;

// The user beside the average of all: two numbers and their bars. `contrastType` says which of the
// report's pairs it shows.
class ContrastContent : public Component {
  COMPONENT(ContrastContent, Component)
 public:
  enum class ContrastType { TrainDay = 0, BrainGrouth = 1, GameTime = 2 };

  Ref<Text> SelfTxt, AverageTxt;
  Ref<GrowBar> selfProgressValue, averageProgressValue;
  ContrastType contrastType = ContrastType::TrainDay;
  // For a picture: the bars don't grow first.
  bool isStill = false;

  void ShowData(float userTraindays, float averageTraindays, float userBrainGrow,
                float averageBrainGrow);
  void WeeklyTrainDayNum(float user, float average);
  void WeeklyBrainGrowth(float user, float average);
  // In seconds.
  void WeeklyGameTime(float user, float average);

 private:
  void SetFillAmount(float user, float average, float full);
};
