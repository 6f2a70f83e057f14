/*
 * Logs in with a phone number and a code by handing the form's content to the login page. It also
 * leads to the password login and the invitation code.
 */
#include "account/LoginByCodePanl.h"

#include "account/LoginByPhoneNode.h"
#include "account/LoginPage.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(LoginByCodePanl, mark, form, loginByPasswordBtn, activeCodeBtn, hidSomething, HidOrNot,
       PhoneByPasswardLogin)

void LoginByCodePanl::OnStart() {
  HOTFIX();
  form->onGetCode.Add(this, [] { RuntimeTool::RecordTrack("发送验证码"); });
  form->onConfirm.Add(this, &LoginByCodePanl::PhoneByPasswardLogin);
  PointerListener::Get(loginByPasswordBtn)->onClick.Add(this, [] {
    NodeManager::OpenNode<LoginByPhoneNode>();
  });
  // The class is looked up by name, so this code builds without it and then hides the button.
  activeCodeBtn->SetActive(TypeInfo::ByName("InviteCodeNode") != nullptr);
  PointerListener::Get(activeCodeBtn)->onClick.Add(this, [] {
    NodeManager::OpenFloatNode("InviteCodeNode");
  });
}

void LoginByCodePanl::HidOrNot(bool isHide) {
  HOTFIX(isHide);
  hidSomething->SetActive(!isHide);
}

void LoginByCodePanl::PhoneByPasswardLogin() {
  HOTFIX();
  LoginPage* page = LoginPage::Current();
  if (!page) return;
  JsonData document = LoginRequest::Document(LoginRequest::Way::Code);
  // The document carries no password, because LoginHttpRequest takes a code together with a
  // password for a registration.
  document.Set("phoneNumber", form->Phone());
  document.Set("verificationCode", form->Code());
  page->LoginHttpRequest(document, false);
}
