#pragma once
#include "engine/Engine.h"
#include "engine/motion/Tween.h"

class SingleGameRootNode;
struct GameTopTemplate;

// The part of the top bar with score, target, mistakes, combo, and the bar of the time that is
// left, beside it what a right answer is worth now.
class SingleGameDataPnl : public Component {
  COMPONENT(SingleGameDataPnl, Component)
 public:
  Ref<SingleGameRootNode> currentGamePage;
  Ref<SceneObject> gameScore, targetScore, wrongCopmpare, timeSlider, combo;
  // In place of the target, once it is reached.
  Ref<SceneObject> reached;
  Ref<Text> reachedTxt;
  Ref<Text> gameScoreTxt, wrongCopmpareTxt, maxScoreTxt, targetScoreTxt, comboBufferTxt, comboTxt,
      changeScoreTxt;
  Ref<Image> track, currentScoreFillImg;

  void InitTop(const GameTopTemplate* setting);
  void Refresh();
  void RefreshTimeSlider();
  void ChangeScore();
  // For texts that lie on the game's ground.
  void SetColors(const engine::Color& ink, const engine::Color& soft);
  // The last seconds: the bar turns red.
  void SetWarning(bool isOn);

 private:
  void ShowScore(float score);
  static void Swell(Text& text, float size);
  void Reach();
  void ShowMultiple(float multiple);

  float shownScore_ = 0;
  int score_ = 0;  // to which the shown one rolls
  Tween rolling_, falling_;
  float multiple_ = 1;
};
