/*
 * Counts down the time for a question against a fixed end on the real clock. Pauses push that end
 * back, so the frames only have to show what is left. RestartTimer begins, Stop ends and tells the
 * time used.
 */
#include "eval/deep/DeepEvalTimer.h"

#include <algorithm>
#include <cmath>

#include "engine/template/Styles.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MiscUtils.h"
#include "ui/TipManager.h"

EXPOSE(DeepEvalTimer, pill, icon, timer, RestartTimer)

void DeepEvalTimer::RestartTimer(int seconds) {
  HOTFIX(seconds);
  limit_ = seconds;
  // No second equals -1, so the first frame draws in any case.
  shown_ = -1;
  endAt_ = seconds > 0 ? Clock::RealTime() + seconds : 0;
  leftAt_ = -1;
  isAway_ = EternalGameObject::runInBackground;
  Host().SetActive(seconds > 0);
  OnFrame();
}

int DeepEvalTimer::Stop() {
  if (endAt_ <= 0) return 0;
  // With a limit of 30 and 12.4 left, 17.6 have passed, which gives 18. After the end it stays at
  // the limit.
  const double left = std::max(0.0, std::exchange(endAt_, 0) - Clock::RealTime());
  return static_cast<int>(std::ceil(limit_ - left));
}

void DeepEvalTimer::OnFocus(bool isFocus) {
  isAway_ = !isFocus;
  StandWhileUnseen();
}

void DeepEvalTimer::StandWhileUnseen() {
  if (isAway_ || TipManager::IsUserAsked()) {
    if (leftAt_ < 0) leftAt_ = Clock::RealTime();
  } else if (const double left = std::exchange(leftAt_, -1); endAt_ > 0 && left >= 0) {
    endAt_ += Clock::RealTime() - left;
  }
}

void DeepEvalTimer::OnFrame() {
  StandWhileUnseen();
  if (endAt_ <= 0 || leftAt_ >= 0) return;
  constexpr int kLast = 5;
  // Rounded up, so 0 appears only at the end: 2.6 left shows 3, and 2 follows when exactly 2 are
  // left.
  const int left = std::max(0, static_cast<int>(std::ceil(endAt_ - Clock::RealTime())));
  (void)Clock::HasCome(endAt_ - left + 1);  // the next second is shown in time
  if (std::exchange(shown_, left) == left) return;
  const bool isLast = left <= kLast;
  timer->SetText(MiscUtils::Format("{0}:{1:D2}", left / 60, left % 60));
  pill->SetColor(isLast ? Styles::ColorOf("wrong") : engine::Color());
  timer->SetColor(isLast ? engine::Color() : Styles::ColorOf("ink"));
  icon->SetColor(isLast ? engine::Color() : Styles::ColorOf("main"));
}
