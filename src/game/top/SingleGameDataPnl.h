#pragma once
#include <optional>

#include "engine/Engine.h"
#include "engine/motion/Tween.h"
#include "game/Scoreboard.h"

class SingleGameRootNode;
struct GameTopTemplate;

// The part of the top bar with score, target, mistakes, combo, and the bar of the time that is
// left, beside it what a right answer is worth now.
class SingleGameDataPnl : public Component {
  COMPONENT(SingleGameDataPnl, Component)
 public:
  Ref<SingleGameRootNode> currentGamePage;
  Ref<SceneObject> gameScore, targetScore, wrongCopmpare, timeSlider, combo;
  // The target, which fills with the score, and the sign in its place once it is reached.
  Ref<SceneObject> aim, aimFill, reached;
  Ref<Text> reachedTxt;
  Ref<Text> gameScoreTxt, wrongCopmpareTxt, maxScoreTxt, targetScoreTxt, comboBufferTxt, comboTxt,
      changeScoreTxt;
  Ref<Image> track, currentScoreFillImg;

  void InitTop(const GameTopTemplate* setting);
  // Each frame, and at once when something has happened.
  void Refresh();
  void RefreshTimeSlider();
  // While the time that is left runs down into the score.
  void ShowTime(float secondsLeft);
  void ChangeScore();
  // For texts that lie on the game's ground.
  void SetColors(const engine::Color& ink, const engine::Color& soft);
  // The last seconds: the bar turns red.
  void SetWarning(bool isOn);
  // One of the last seconds begins: a target that can still be reached beats with it.
  void Beat();

 private:
  void ShowScore(float score);
  static void Swell(SceneObject& object, float size);
  void ShowTarget();
  void Reach();
  void ShowFactor(float before);

  std::optional<Scoreboard> shown_;
  float rolled_ = 0;  // the score, on its way
  Tween rolling_, falling_, sign_;
  int change_ = 0;  // of the score, as it was flashed last
  double changedAt_ = -1;
  int celebrated_ = 0;  // the highest target that was reached; each is celebrated once
};
