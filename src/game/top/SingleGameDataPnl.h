#pragma once
#include "engine/Engine.h"

class SingleGameRootNode;
struct GameTopTemplate;

// The part of the top bar with score, target, mistakes, combo, and the bar of what a right answer
// is worth now.
class SingleGameDataPnl : public Component {
  COMPONENT(SingleGameDataPnl, Component)
 public:
  Ref<SingleGameRootNode> currentGamePage;
  Ref<SceneObject> gameScore, targetScore, wrongCopmpare, timeSlider, combo;
  Ref<Text> gameScoreTxt, wrongCopmpareTxt, maxScoreTxt, targetScoreTxt, comboBufferTxt, comboTxt,
      changeScoreTxt;
  Ref<Image> currentScoreFillImg;

  void InitTop(const GameTopTemplate* setting);
  void Refresh();
  void RefreshTimeSlider();
  void ChangeScore();
};
