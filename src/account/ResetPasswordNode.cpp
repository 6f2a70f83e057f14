/*
 * Sets a new password by way of the phone form and then logs the user out. The form checks the
 * code, PasswordCallBack passes the token on, and LateExitLogin ends the connection and waits two
 * seconds before the logout. Closing the panel during that wait logs out at once.
 */
#include "account/ResetPasswordNode.h"

#include "account/UserInfoModel.h"
#include "engine/controls/TextField.h"
#include "foundation/DelegateManager.h"
#include "net/SocketClient.h"
#include "share/RuntimeTool.h"
#include "ui/WaitingButton.h"

EXPOSE(ResetPasswordNode, form, title, Refresh, PasswordCallBack, LateExitLogin)

void ResetPasswordNode::Init() {
  HOTFIX();
  Node::Init();
  UserInfoModel& user = UserInfoModel::Instance();
  // A known number is filled in and locked. Without one the field stays open for typing.
  if (!user.phone.empty()) {
    form->inputPhone->SetText(user.phone);
    form->inputPhone->SetInteractable(false);
    form->Refresh();
  }
  form->onConfirm.Add(this, [this] {
    form->VerificationRegisterCode(Bind(this, &ResetPasswordNode::PasswordCallBack));
  });
  // The delegate reports only later changes, so the first title is set directly.
  Refresh(user);
  DelegateManager::AddDelegate(user.userInfoChange, this, &ResetPasswordNode::Refresh);
}

void ResetPasswordNode::Refresh(UserInfoModel& user) {
  HOTFIX(user);
  title->SetTextId(user.isSetPassWord ? "100300008" : "450900006");
}

// The token allows this one change. The session keeps its own.
void ResetPasswordNode::PasswordCallBack(const std::string& codeToken) {
  HOTFIX(codeToken);
  form->SetPassword(codeToken, Bind(this, &ResetPasswordNode::LateExitLogin));
}

Routine ResetPasswordNode::LateExitLogin() {
  HOTFIX_ROUTINE();
  // Set before the wait, so that Close knows during these two seconds that a logout is due.
  isChanged_ = true;
  form->yesBtn->SetInteractable(false);
  // The server has ended the session, and would say so.
  if (SocketClient::GetSocketClient()) SocketClient::Instance().DestroySocket();
  co_await RealSeconds(2);
  RuntimeTool::ExitLogin();
}

void ResetPasswordNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  Node::Close(isActiveClose);
  // The flag is cleared before the logout starts, so a Close that comes again from there doesn't
  // begin another.
  if (std::exchange(isChanged_, false)) RuntimeTool::ExitLogin();
}
