#pragma once
#include "engine/Engine.h"

class PopUp;
class ScrollRectChildCenter;

// Ends the music after a while: two wheels for hours and minutes in a window of its own, and the
// time that is left. The service stops by itself, also while the app is put aside. Another track
// changes nothing.
class RestClock : public Component {
  COMPONENT(RestClock, Component)
 public:
  // Opens the window; shows the time that is left.
  Ref<SceneObject> btnSwich;
  Ref<Text> clockText;
  Ref<PopUp> window;
  Ref<ScrollRectChildCenter> hoursScroll, minuteScroll;
  // Over the wheels while the clock runs.
  Ref<SceneObject> btnSetClock, cover;
  Ref<Text> btnText;
  int maxHours = 4, maxMinutes = 60;

  Event<> finished;

  bool IsStartClock() const { return finishTime_ > 0; }
  // For another player: nothing runs, and the wheels stand at their first values.
  void Refhresh();
  void OnSwich();
  void OnSetClock();

  void OnStart() override;
  void OnFrame() override;

 private:
  void CreatItem(ScrollRectChildCenter& wheel, int first, int count);
  static int ValueOf(const ScrollRectChildCenter& wheel);
  void Run(int64_t finishTime);

  int64_t finishTime_ = 0;  // milliseconds since 1970; 0: it doesn't run
  int64_t shown_ = -1;      // seconds
  bool isReset_ = true;
};
