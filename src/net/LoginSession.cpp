#include "net/LoginSession.h"

#include "net/SocketClient.h"
#include "ui/TipManager.h"

EXPOSE_RECORD(LoginSession, currentToken, logining)

std::string LoginSession::currentToken, LoginSession::userId;
bool LoginSession::logining = false, LoginSession::isDeleting = false;
Event<> LoginSession::accountDeleted;
std::function<void()> LoginSession::exitLogin, LoginSession::signInAgain;

namespace {
void Leave(const std::function<void()>& open) {
  if (SocketClient::GetSocketClient()) SocketClient::Instance().DestroySocket();
  if (open) open();
}
}  // namespace

void LoginSession::ExitLogin() { Leave(exitLogin); }
void LoginSession::SignInAgain() { Leave(signInAgain); }

void LoginSession::EndDeletedAccount() {
  isDeleting = false;
  accountDeleted();
  ExitLogin();
  // Not before: it would go with the page.
  TipManager::Toast("150500420");
}

void LoginSession::Alert(std::string_view textId, void (*then)()) {
  TipManager::AlertThen(textId, Bind(&Stage::Lasting(), then));
}
