#pragma once
#include "engine/controls/Toggle.h"
#include "ui/PopUp.h"

// What leads through a meditation, a deep bowl or a bright one, and whether tracks begin after
// their first bells. Another voice plays the same meditation at once.
class MeditationSetPanl : public PopUp {
  COMPONENT(MeditationSetPanl, PopUp)
 public:
  Ref<Toggle> normalVoiceTog, corvelVoiceTog, skipBeginTog;
  Ref<SceneObject> confirmBtn;

  void Open() override;
  void OnStart() override;
  void ConfirmBtnClick();

 private:
  // The same item with that voice: the catalogue knows which belong together.
  static int ChildOf(int parentId, int childId, int voice);
};
