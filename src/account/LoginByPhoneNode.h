#pragma once
#include "account/PhoneCodeForm.h"
#include "ui/Node.h"

// Login with a phone number and a password, and the way out for who has forgotten it.
class LoginByPhoneNode : public Node {
  COMPONENT(LoginByPhoneNode, Node)
 public:
  Ref<PhoneCodeForm> form;
  Ref<SceneObject> forgetPasswordBtn;

  void Init() override;
  void PhoneByPasswardLogin();
};
