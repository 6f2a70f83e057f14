#pragma once
#include <string>

#include "account/PhoneCodeForm.h"
#include "ui/Node.h"

// A new account, or a new password for who has forgotten theirs: both prove the phone number by a
// code and set a password.
class PhoneRegistNode : public Node {
  COMPONENT(PhoneRegistNode, Node)
 public:
  enum class Status { phoneRegister = 0, passwardCallBack = 1 };

  Ref<PhoneCodeForm> form;
  Ref<Text> titleText, hintText, confirmText;
  // Covers the agreement of the login page, which only new users have to see.
  Ref<SceneObject> bg;
  Status status = Status::phoneRegister;

  static PhoneRegistNode* OpenNode(Status status);
  // The look of a flow.
  void JudgeBtnStatus(Status status);

  void Init() override;
  void EnterAnimationEndAction() override;
  void Close(bool isActiveClose) override;

 private:
  void CodeIsRight(const std::string& codeToken);
  void PhoneByPasswardLogin();
};
