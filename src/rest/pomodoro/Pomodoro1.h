#pragma once
#include "rest/player/RestBase.h"
#include "ui/PopUp.h"

class Pomodoro1;
class RadioButton;
class ScrollRectChildCenter;

// How long to work, and whether with music.
class Pomodoro1SetPnl : public PopUp {
  COMPONENT(Pomodoro1SetPnl, PopUp)
 public:
  static constexpr int kUsual = 25;
  Ref<SceneObject> btnSet;
  Ref<ScrollRectChildCenter> minuteScroll;
  Ref<RadioButton> radioBtn;
  int minutes = kUsual;
  Event<> changed;

  void OnWake() override;
  void Open() override;
  void Close() override;

 private:
  void Take(const SceneObject& item);
  bool isCentred_ = false;
};

// The pomodoro: some minutes of work while a ring fills, then a break that lasts as long as one
// likes. Everything follows from the moment at which the work ends, however often the app is put
// aside meanwhile.
class Pomodoro1 : public RestBase {
  COMPONENT(Pomodoro1, RestBase)
 public:
  // The time, and what it is for; while nothing runs, the length and the name.
  Ref<Text> mapName, mapTime, btnText;
  Ref<Image> round;
  Ref<SceneObject> btnStart, btnSet, bgWava;
  Ref<Pomodoro1SetPnl> setPnl;

  void Init(wire::RestEnum type, int parentId, int childId) override;
  void OnStartClick();
  void OnFrame() override;

  const char* LeaveQuestion() const override { return IsPlay() ? "pomodoro.leave" : nullptr; }
  bool IsPlay() const { return finishTime_ > 0; }
  // The break.
  bool IsRexed() const;

 private:
  void Run();
  void Stop();
  void ShowIdle();
  void ShowRunning();
  void ShowTexts();
  void ShowTime(int seconds);
  // They shrink, say something else and grow.
  void SwapTexts();

  RestTrack track_;
  int64_t finishTime_ = 0;  // of the work, in milliseconds since 1970; 0: nothing runs
  int length_ = 0;          // of the work, in seconds
  int64_t shown_ = -1;  // seconds of the work that are left; below 0: of the break, from -1 down
  bool isShrinking_ = false;
  bool hasMusic_ = false;     // it should be heard now
  bool ringsItself_ = false;  // nothing plays that would end with the sound
};
