/*
 * Keeps who is signed in and carries out the ways of leaving. Leave destroys the socket before it
 * calls the hook that opens what comes next, if one is set. An account's deletion is noted in the
 * preferences until EndDeletedAccount clears it.
 */
#include "net/LoginSession.h"

#include "engine/services/Preferences.h"
#include "net/SocketClient.h"
#include "ui/TipManager.h"

EXPOSE_RECORD(LoginSession, currentToken, logining)

std::string LoginSession::currentToken, LoginSession::userId;
int LoginSession::logouts = 0;
bool LoginSession::logining = false;
Event<> LoginSession::accountDeleted;
std::function<void()> LoginSession::exitLogin, LoginSession::signInAgain;

namespace {
constexpr const char* kDeleting = "deletingAccount";

void Leave(const std::function<void()>& open) {
  if (SocketClient::GetSocketClient()) SocketClient::Instance().DestroySocket();
  if (open) open();
}
}  // namespace

void LoginSession::ExitLogin() { Leave(exitLogin); }
void LoginSession::SignInAgain() { Leave(signInAgain); }

std::string LoginSession::Deleting() { return Preferences::GetText(kDeleting); }

void LoginSession::SetDeleting(const std::string& user) {
  user.empty() ? Preferences::Delete(kDeleting) : Preferences::SetText(kDeleting, user);
}

void LoginSession::EndDeletedAccount() {
  // Cleared first, so that a later token error isn't taken for the end of a deletion again.
  SetDeleting({});
  accountDeleted();
  ExitLogin();
  // Not before: it would go with the page.
  TipManager::Toast("150500420");
}

void LoginSession::Alert(std::string_view textId, void (*then)()) {
  TipManager::AlertThen(textId, Bind(&Stage::Lasting(), then));
  TipManager::NameSure("net.signIn");
}
