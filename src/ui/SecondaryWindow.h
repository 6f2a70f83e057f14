#pragma once
#include "ui/PopUp.h"

class UISwitchAnimation;

// A window inside a panel that slides or grows in whenever it is shown.
class SecondaryWindow : public PopUp {
  COMPONENT(SecondaryWindow, PopUp)
 public:
  Optional<SceneObject> btnClose;
  Optional<UISwitchAnimation> switchAnimation;
  bool isRespondDeviceKeyboard = true;

  bool AnswersBackKey() const override { return isRespondDeviceKeyboard; }
  void OnStart() override;
  void OnEnable() override;

 protected:
  void PlayEnter() override;
  void PlayExit(Action end) override;
};
