#pragma once
#include "engine/Engine.h"

// How long one may think about a question. Its last five seconds are red.
class DeepEvalTimer : public Component {
  COMPONENT(DeepEvalTimer, Component)
 public:
  Ref<Image> pill, icon;
  Ref<Text> timer;

  // Hidden without a limit.
  void RestartTimer(int seconds);
  // The seconds that have passed since, rounded up.
  int Stop();
  bool IsOver() const { return endAt_ > 0 && Clock::HasCome(endAt_); }

  void OnFrame() override;

 private:
  int limit_ = 0, shown_ = -1;
  double endAt_ = 0;  // 0: it stands
};
