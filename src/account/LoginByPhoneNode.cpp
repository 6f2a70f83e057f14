/*
 * Logs in with a phone number and a password through the current login page, and opens the
 * registration panel in its password status for those who forgot theirs.
 */
#include "account/LoginByPhoneNode.h"

#include "account/LoginPage.h"
#include "account/PhoneRegistNode.h"
#include "share/RuntimeTool.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(LoginByPhoneNode, form, forgetPasswordBtn, PhoneByPasswardLogin)

void LoginByPhoneNode::Init() {
  HOTFIX();
  Node::Init();
  form->onConfirm.Add(this, &LoginByPhoneNode::PhoneByPasswardLogin);
  PointerListener::Get(forgetPasswordBtn)->onClick.Add(this, [] {
    PhoneRegistNode::OpenNode(PhoneRegistNode::Status::passwardCallBack);
  });
}

void LoginByPhoneNode::PhoneByPasswardLogin() {
  HOTFIX();
  // A true result means that the password is not acceptable, so no request is made.
  if (RuntimeTool::InputPassOnEndEdit(form->Password())) return TipManager::Toast("100200016");
  // The page owns the request; if another page is current, nothing is sent.
  LoginPage* page = LoginPage::Current();
  if (!page) return;
  JsonData document = LoginRequest::Document(LoginRequest::Way::Password);
  document.Set("phoneNumber", form->Phone());
  document.Set("password", form->Password());
  page->LoginHttpRequest(document, false);
}
