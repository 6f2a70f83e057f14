#include "net/LoginSession.h"

#include "net/SocketClient.h"
#include "ui/TipManager.h"

EXPOSE_RECORD(LoginSession, currentToken, logining)

std::string LoginSession::currentToken;
bool LoginSession::logining = false;
std::function<void()> LoginSession::exitLogin;

void LoginSession::ExitLogin() {
  if (SocketClient::GetSocketClient()) SocketClient::Instance().DestroySocket();
  if (exitLogin) exitLogin();
}

void LoginSession::AlertAndExit(std::string_view textId) {
  TipManager::OpenTip(TipType::AlertTip, textId, 0, Bind(&Stage::Lasting(), &ExitLogin));
}
