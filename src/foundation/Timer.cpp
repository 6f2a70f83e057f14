/*
 * Counts time up or down, shows it in a text and runs actions on the way and at the end. StartTime
 * sets the count going; OnFrame moves it on, runs what has come due and refreshes the text at each
 * step of refreshSpace. ResetTimer closes the current run and leaves the new one to a routine at
 * the end of the frame. The count runs only while both isTiming and isEnable are set, and
 * StartTime does nothing while isBegin is.
 */
#include "foundation/Timer.h"

#include "foundation/MiscUtils.h"

EXPOSE(Timer, isAutoPlay, allLength, refreshSpace, timeFormat, isOnce, isByClock, endAction,
       currentTime, timeTxtFormat, isTiming, timerText, isEnable, isBegin, hours, minutes, seconds,
       StartTime, ResetTimer, InitTimer, PauseTime, ContinueTime, CloseTimer, DestroyTimer,
       InsertActionFromTime, SetTimeText, SetTimeTextColor, GetTimerText, GetTimeText,
       (CreateTimer, SceneObject*, float, TimeFormat, float, bool, Action),
       (CreateTimer, SceneObject*, bool, Action))

void Timer::OnWake() {
  if (!timerText) timerText = Get<Text>();
}

void Timer::OnEnable() {
  isEnable = true;
  if (isAutoPlay) ResetTimer(true);
}

void Timer::OnDisable() { Stop(); }

void Timer::InitTimer(float length) {
  // A length of 0 keeps the earlier one.
  if (length != 0) allLength = length;
  allLength = std::max(0.f, allLength);  // what is over already ends at once
  // A step longer than the whole is cut to it and keeps its direction: length 3 with step -5 gives
  // -3.
  if (allLength < std::abs(refreshSpace)) refreshSpace = CountsUp() ? allLength : -allLength;
  currentTime = CountsUp() ? 0 : allLength;
  nextTime_ = currentTime + refreshSpace;
  SetTimeText(GetTimerText(currentTime, timeFormat));
}

void Timer::StartTime(float length) {
  if (isBegin) return;
  // With -1 the count goes on from where it stands.
  if (length != -1) InitTimer(length);
  // RunActions erases what it has run, so it works on a copy and allUA_ stays complete for the
  // next round.
  tempAllUA_ = allUA_;
  seenAt_ = Clock::BootTime();
  if (IsAlive() && IsActive()) isEnable = isTiming = isBegin = true;
}

void Timer::ResetTimer(bool isStartTime, float length) {
  if (!IsActive()) SetActive(true);
  CloseTimer();  // also what it has begun by itself on being shown
  restart_ = Start(Restart(isStartTime, length));
}

Routine Timer::Restart(bool isStartTime, float length) {
  co_await EndOfFrame();
  if (isStartTime)
    StartTime(length);
  else
    InitTimer(length);
}

void Timer::CloseTimer() {
  // A restart still waiting for the end of the frame would otherwise set the closed timer going
  // again.
  restart_.Stop();
  Stop();
}

void Timer::DestroyTimer() {
  CloseTimer();
  Destroy();
}

// Replaces an action at the same time. A running count does not see it before the next StartTime,
// which makes the copy.
void Timer::InsertActionFromTime(float time, Action ua) { allUA_[time] = std::move(ua); }

void Timer::RunActions(float before) {
  // Searched anew after each action, as an action may change the map or the count. Counting up
  // from 2 to 2.5, times above 2 and up to 2.5 are due; counting down from 2.5 to 2, those below
  // 2.5 and down to 2. An action at the very start of the count is thus not met.
  const auto next = [&] {
    // The first one behind the count as it was, in the counting direction.
    auto at = CountsUp() ? tempAllUA_.upper_bound(before) : tempAllUA_.lower_bound(before);
    if (!CountsUp()) at = at == tempAllUA_.begin() ? tempAllUA_.end() : std::prev(at);
    const bool met = at != tempAllUA_.end() &&
                     (CountsUp() ? at->first <= currentTime : at->first >= currentTime);
    return met ? at : tempAllUA_.end();
  };
  for (auto at = next(); at != tempAllUA_.end() && isEnable; at = next()) {
    // Taken out of the map before the call, since the action may restart the timer and so replace
    // the map.
    const Action action = std::move(at->second);
    tempAllUA_.erase(at);
    action();
  }
}

void Timer::OnFrame() {
  // seenAt_ moves on even while the timer is paused, so that a pause is not added to a count by
  // the clock.
  const double now = Clock::BootTime(), since = now - std::exchange(seenAt_, now);
  if (!isTiming || !isEnable) return;
  const float before = currentTime, passed = isByClock ? static_cast<float>(since) : Clock::Delta();
  currentTime += CountsUp() ? passed : -passed;
  RunActions(before);
  if (!isEnable || !IsAlive()) return;  // an action has stopped it
  currentTime = std::clamp(currentTime, 0.f, allLength);
  // Until the next step only pending actions need attention; as one may fall due earlier, the wait
  // is then 0.
  if (const float left = CountsUp() ? nextTime_ - currentTime : currentTime - nextTime_; left > 0)
    return Clock::WakeIn(tempAllUA_.empty() ? left : 0);

  const float reached = StepReached();
  SetTimeText(GetTimerText(reached, timeFormat));
  if (CountsUp() ? currentTime < allLength : currentTime > 0) {
    // Goes on from the step and not from the count, so lateness does not add up. With length 10
    // and step 3 the steps are 3, 6, 9 and, clamped, 10.
    nextTime_ = std::clamp(reached + refreshSpace, 0.f, allLength);
    return;
  }
  if (isOnce)
    Stop();
  else
    ResetTimer(true);
  // Comes after the restart, so that CloseTimer called in the action also cancels the new round.
  if (IsActive()) endAction();
}

// The count is always a little past the step that people are to see.
float Timer::StepReached() const {
  // Rounds back to the last step passed: with step -1 and nextTime_ 9, a count of 8.98 shows 9,
  // and 6.7 after a long frame shows 7. Step 0 must leave here, before the division.
  if (refreshSpace == 0 || currentTime <= 0 || currentTime >= allLength) return currentTime;
  return nextTime_ + std::floor((currentTime - nextTime_) / refreshSpace) * refreshSpace;
}

void Timer::SetTimeText(std::string_view time) {
  if (!timerText) return;
  timerText->SetText(timeTxtFormat.empty() ? std::string(time)
                                           : MiscUtils::Format(timeTxtFormat, time));
}

void Timer::SetTimeTextColor(const Color& color) {
  if (timerText) timerText->SetColor(color);
}

std::string Timer::GetTimerText(float time, TimeFormat format) {
  const int whole = static_cast<int>(time);
  if (format == TimeFormat::SS || format == TimeFormat::S)
    return GetTimeText(time, format == TimeFormat::SS);
  if (format != TimeFormat::HHMMSS && format != TimeFormat::MMSS) return {};
  seconds = whole % 60;
  // Without hours the minutes run past 59: 3725 seconds give "62:05", or "01:02:05" with hours.
  hours = format == TimeFormat::HHMMSS ? whole / 3600 : 0;
  minutes = (whole - hours * 3600) / 60;
  return MiscUtils::Format(format == TimeFormat::HHMMSS ? "{0:D2}:{1:D2}:{2:D2}" : "{1:D2}:{2:D2}",
                           hours, minutes, seconds);
}

std::string Timer::GetTimeText(float time, bool isFill) {
  // Rounds, whereas the formats with minutes cut off: 59.9 gives "60" here and "00:59" there.
  const long whole = std::lround(time);
  return (isFill && whole < 10 ? "0" : "") + std::to_string(whole);
}

Timer* Timer::CreateTimer(SceneObject* target, bool isOnce, Action action) {
  // An object that already has a timer gets that one set up anew, not a second.
  auto* timer = target->GetOrAdd<Timer>();
  timer->isOnce = isOnce;
  timer->endAction = std::move(action);
  return timer;
}

Timer* Timer::CreateTimer(SceneObject* target, float allLength, TimeFormat timeFormat,
                          float refreshSpace, bool isOnce, Action action) {
  Timer* timer = CreateTimer(target, isOnce, std::move(action));
  timer->timeFormat = timeFormat;
  timer->allLength = allLength;
  timer->refreshSpace = refreshSpace;
  timer->currentTime = refreshSpace < 1 ? allLength : 0;
  timer->nextTime_ = timer->currentTime + refreshSpace;
  timer->timerText = target->Get<Text>();
  if (timer->timerText)
    timer->timerText->SetText(timer->GetTimerText(timer->currentTime, timeFormat));
  return timer;
}
