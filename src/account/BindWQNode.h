#pragma once
#include <string>

#include "account/PhoneCodeForm.h"
#include "net/protocol/accounts.pb.h"
#include "ui/Node.h"
#include "ui/PopUp.h"
#include "ui/WaitingButton.h"

class UserInfoModel;

// The last step before the account is deleted: the user types a phrase, and is asked once more.
class ConfirmLogoutContent : public PopUp {
  COMPONENT(ConfirmLogoutContent, PopUp)
 public:
  Ref<TextField> inputField;
  Ref<Button> confirmBtn;
  // Says what to type.
  Ref<Text> phraseTxt;

  void OnStart() override;
  void OnDisable() override;

 private:
  void ConfirmLogoutBtnStatus(const std::string& text);
  void ConfirmBtnClick();
  void ConfirmLogoutId();
};

// Links the user's WeChat or QQ account, or deletes the account. Who has a phone number proves it
// first.
//
//   BindWQNode::OpenNode(BindWQNode::UseType::LogOutID);
class BindWQNode : public Node {
  COMPONENT(BindWQNode, Node)
 public:
  enum class UseType { BindWQ = 0, LogOutID = 1 };

  Ref<Text> title, tipDescribe, phoneTxt;
  Ref<SceneObject> verifyPhoneObj, directBindObj, logoutStatumentObj;
  Ref<PhoneCodeForm> form;
  Ref<WaitingButton> wechatBtn, QQBtn;
  // In place of the buttons once that account is linked.
  Ref<SceneObject> wechatBtnBind, QQBtnBind;
  Ref<SceneObject> confirmLogoutBtn;
  Ref<ConfirmLogoutContent> confirmLogoutContent;
  UseType curUseType = UseType::BindWQ;

  static BindWQNode* OpenNode(UseType useType);
  // `callBack` is what the messenger says of its user.
  static void RequestUserBindC2S(wire::UserBindType bindType, const std::string& callBack);

  void Init() override;

 private:
  void DefaultStatus(UserInfoModel& user);
  void ObjShowStatus(bool isUnBindOrPass);
  void SendVerCodeClick();
  void BindBtnClick();

  bool isProven_ = false;
};
