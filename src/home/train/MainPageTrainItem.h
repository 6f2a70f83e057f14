#pragma once
#include "engine/Engine.h"
#include "engine/motion/Tween.h"

namespace wire {
class TrainingListItem;
}

// The large card of the train tab: how far today's plan has got, and the way into it.
class MainPageTrainItem : public Component {
  COMPONENT(MainPageTrainItem, Component)
 public:
  Ref<Text> StateTxt, startBtnText, countTxt;
  Ref<Image> ring;
  // In the ring: the figures while the plan isn't done, then a mark.
  Ref<SceneObject> HeadCa, finishAnim;
  Ref<SceneObject> btnOpenTrainInfo;

  // With `isNew` the ring grows from what it shows, and the end of the plan is celebrated.
  void Init(const wire::TrainingListItem& item, bool isNew = true);
  bool IsFinished() const { return isFinished_; }

 private:
  bool isFinished_ = false;
  Tween growing_;
};
