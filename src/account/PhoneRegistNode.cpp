/*
 * Runs one panel for two flows, told apart by `status`: registering a number and replacing a
 * forgotten password. The form checks the typed code and hands a token to CodeIsRight, which then
 * either logs in with number, code and password or has the form set the new password. Registering
 * calls HidOrNot on the login page's phone window once the panel has come in, and Close takes that
 * back.
 */
#include "account/PhoneRegistNode.h"

#include "account/LoginByPhoneNode.h"
#include "account/LoginPage.h"
#include "engine/controls/TextField.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"

EXPOSE(PhoneRegistNode, form, titleText, hintText, confirmText, bg, status, OpenNode,
       JudgeBtnStatus, CodeIsRight, PhoneByPasswardLogin)

PhoneRegistNode* PhoneRegistNode::OpenNode(Status status) {
  HOTFIX_STATIC_RESULT(status);
  auto* node = NodeManager::OpenNode<PhoneRegistNode>();
  if (!node) return nullptr;
  node->JudgeBtnStatus(status);
  // JudgeBtnStatus sets only the look, so the flow has to be stored here as well:
  // EnterAnimationEndAction and CodeIsRight branch on it.
  node->status = status;
  return node;
}

void PhoneRegistNode::Init() {
  HOTFIX();
  Node::Init();
  form->onGetCode.Add(this, [] { RuntimeTool::RecordTrack("发送验证码"); });
  form->onConfirm.Add(
      this, [this] { form->VerificationRegisterCode(Bind(this, &PhoneRegistNode::CodeIsRight)); });
}

void PhoneRegistNode::JudgeBtnStatus(Status look) {
  HOTFIX(look);
  const bool isNew = look == Status::phoneRegister;
  bg->SetActive(!isNew);
  form->isNewPhone = isNew;
  titleText->SetTextId(isNew ? "651000025" : "100300008");
  hintText->SetTextId(isNew ? "900600121" : "900600122");
  confirmText->SetTextId(isNew ? "601000015" : "450500001");
}

void PhoneRegistNode::EnterAnimationEndAction() {
  HOTFIX();
  Node::EnterAnimationEndAction();
  form->inputPhone->Focus();
  LoginPage* page = LoginPage::Current();
  if (page && status == Status::phoneRegister) page->loginByPhoneWin->HidOrNot(true);
}

void PhoneRegistNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  // Runs for both flows, also where HidOrNot(true) was not called before. The login page may be
  // gone by now, hence the check.
  if (LoginPage* page = LoginPage::Current()) page->loginByPhoneWin->HidOrNot(false);
  Node::Close(isActiveClose);
}

void PhoneRegistNode::CodeIsRight(const std::string& codeToken) {
  HOTFIX(codeToken);
  // Registering leaves the token unused, because its login request carries the typed code itself.
  if (status == Status::phoneRegister) return PhoneByPasswardLogin();
  form->SetPassword(codeToken, Bind(this, [this] {
                      // What stands there is the one that was forgotten.
                      if (auto* login = NodeManager::GetNode<LoginByPhoneNode>())
                        login->form->inputPass->SetText("");
                      Close(true);
                    }));
}

// The server makes the account at the first login.
void PhoneRegistNode::PhoneByPasswardLogin() {
  HOTFIX();
  LoginPage* page = LoginPage::Current();
  if (!page) return;
  JsonData document = LoginRequest::Document(LoginRequest::Way::Password);
  document.Set("phoneNumber", form->Phone());
  document.Set("verificationCode", form->Code());
  document.Set("password", form->Password());
  page->LoginHttpRequest(document, false);
}
