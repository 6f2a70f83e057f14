#pragma once
#include "account/PhoneCodeForm.h"
#include "engine/Engine.h"

// The part of the login page for a phone number and a code by text message.
class LoginByCodePanl : public Component {
  COMPONENT(LoginByCodePanl, Component)
 public:
  Ref<SceneObject> mark;
  Ref<PhoneCodeForm> form;
  Ref<SceneObject> loginByPasswordBtn;
  // Opens the invitation code's panel, where there is one.
  Ref<SceneObject> activeCodeBtn;
  // What the registration covers.
  Ref<SceneObject> hidSomething;

  void OnStart() override;
  void HidOrNot(bool isHide);
  void PhoneByPasswardLogin();
};
