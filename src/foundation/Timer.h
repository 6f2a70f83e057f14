#pragma once
#include <map>
#include <string>
#include <string_view>

#include "engine/Engine.h"

enum class TimeFormat { HHMMSS = 1, MMSS = 2, SS = 3, S = 4 };

// Counts seconds of game time up or down, shows them on a text, and runs actions at chosen moments
// and at the end. There is one for each scene object:
//
//   Timer* timer = Timer::CreateTimer(clock, 60, TimeFormat::MMSS, -1, true, Bind(this,
//   &Quiz::End)); timer->StartTime(60);
class Timer : public Component {
  COMPONENT(Timer, Component)
 public:
  // Starts whenever the component is enabled.
  bool isAutoPlay = false;
  float allLength = 10;
  // How often the text is renewed; above 0 the timer counts up, else down.
  float refreshSpace = -1;
  TimeFormat timeFormat = TimeFormat::SS;
  // Stops at the end instead of starting over.
  bool isOnce = false;
  // The count goes by the clock on the wall, also while the app sleeps.
  bool isByClock = false;
  Action endAction;
  float currentTime = 0;
  // "{0}" stands for the time; empty: the time alone.
  std::string timeTxtFormat;
  bool isTiming = false;
  Optional<Text> timerText;
  bool isEnable = false, isBegin = false;
  int hours = 0, minutes = 0, seconds = 0;

  // Does nothing while it runs; -1 goes on from the current count.
  void StartTime(float allLength = -1);
  // Stops now and starts anew at the end of the frame, or only shows the start; 0 keeps the length.
  void ResetTimer(bool isStartTime, float allLength = 0);
  void InitTimer(float length = 0);
  void PauseTime() { isTiming = false; }
  void ContinueTime() { isTiming = true; }
  // Stops, also from starting over when called in the end action.
  void CloseTimer();
  void DestroyTimer();
  // When the count reaches that time, from the next start on.
  void InsertActionFromTime(float time, Action ua);
  void SetTimeText(std::string_view time);
  void SetTimeTextColor(const Color& color);
  std::string GetTimerText(float time, TimeFormat timeFormat);
  static std::string GetTimeText(float time, bool isFill);

  static Timer* CreateTimer(SceneObject* target, float allLength, TimeFormat timeFormat,
                            float refreshSpace, bool isOnce, Action action);
  static Timer* CreateTimer(SceneObject* target, bool isOnce, Action action);

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

 private:
  Routine Restart(bool isStartTime, float length);
  bool CountsUp() const { return refreshSpace > 0; }
  void RunActions(float before);
  float StepReached() const;
  void Stop() { isEnable = isBegin = isTiming = false; }

  std::map<float, Action> allUA_, tempAllUA_;
  float nextTime_ = 0;
  double seenAt_ = 0;
  Routine restart_;
};
