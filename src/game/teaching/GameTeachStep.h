// Only scripts use this; the app's own tutorials are a `BaseTeaching`.
#pragma once
#include "game/teaching/TeachingStep.h"

class BaseGameTeaching;
class GameTeachingNode;
class MultilingualText;

// A page that knows the one after it; the last one ends the tutorial. Clear `isDone` while the
// player has something to do here.
class GameTeachStep : public TeachingStep {
  COMPONENT(GameTeachStep, TeachingStep)
 public:
  Optional<GameTeachStep> nextStep;
  Optional<SceneObject> nextTips;  // invites to go on
  Optional<CommonAnimation> FristTipsAnim, tipsShakeAnim;
  bool isDone = true;
  Optional<BaseGameTeaching> Main;

  virtual void NextStep();
  void SetDoneState();
  void ShowNextTips();
  // A second call leaves the first one running; only the last can be stopped.
  void DelayCallBack(float time, Action callBack);
  void StopDelayAction() { delayed_.Stop(); }

  void OnWake() override;
  void Changed() override;  // a script has written `isDone`

 private:
  Routine delayed_;
  bool isAwake_ = false;
};

// The last page: the closing words, then the buttons.
class GameTeachEnd : public GameTeachStep {
  COMPONENT(GameTeachEnd, GameTeachStep)
 public:
  Optional<MultilingualText> text_Content;
  Ref<CommonAnimation> tipsAnim;
  Optional<CommonAnimation> rePlayAnim, teachEndAnim;
  Optional<SceneObject> Go;  // the tutorial
  Optional<GameTeachingNode> teachingNode;

  void SetContent();
  void ShowOption();
  void OnTeachEnd() { NextStep(); }
  void OnRePlay();

  void OnWake() override;
  void OnEnable() override;
};
