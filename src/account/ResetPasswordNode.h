#pragma once
#include <string>

#include "account/PhoneCodeForm.h"
#include "ui/Node.h"

class UserInfoModel;

// Sets or changes the password of the signed-in user, who then logs in with it.
class ResetPasswordNode : public Node {
  COMPONENT(ResetPasswordNode, Node)
 public:
  Ref<PhoneCodeForm> form;
  Ref<Text> title;

  void Init() override;
  void Close(bool isActiveClose) override;
  void Refresh(UserInfoModel& user);

 private:
  void PasswordCallBack(const std::string& codeToken);
  Routine LateExitLogin();
  bool isChanged_ = false;
};
