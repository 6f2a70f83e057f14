#pragma once
#include "engine/Engine.h"

// How long one may think about a question. Its last five seconds are red. It stands while the app
// is in the background, where nobody sees the question, and while something else is asked.
class DeepEvalTimer : public Component {
  COMPONENT(DeepEvalTimer, Component)
 public:
  Ref<Image> pill, icon;
  Ref<Text> timer;

  // Hidden without a limit.
  void RestartTimer(int seconds);
  // The seconds that have passed since, rounded up.
  int Stop();
  bool IsOver() const { return endAt_ > 0 && leftAt_ < 0 && Clock::HasCome(endAt_); }

  void OnFrame() override;
  void OnFocus(bool isFocus) override;

 private:
  void StandWhileUnseen();

  int limit_ = 0, shown_ = -1;
  double endAt_ = 0;    // 0: there is no limit
  double leftAt_ = -1;  // since when it stands
  bool isAway_ = false;
};
