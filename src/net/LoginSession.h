#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/Event.h"
#include "engine/scene/Type.h"

// What this room has to know of the user. The account's room fills it in.
struct LoginSession {
  RECORD(LoginSession)

  // Goes with every request. Never logged.
  static std::string currentToken;
  // Empty until the server has said who it is.
  static std::string userId;
  // How many logins have ended here, and not only their lines.
  static int logouts;
  // From the connection after a login until the logout.
  static bool logining;
  // Logs out and opens the login page.
  static std::function<void()> exitLogin;
  // Opens the login page, where the stored login signs in again as soon as that is possible.
  static std::function<void()> signInAgain;

  // The server has deleted the user's account: what the device keeps of them goes, too. Comes
  // before the logout.
  static engine::Event<> accountDeleted;
  // Whose account it is, from the request on, else empty: when its answer is lost, the next thing
  // heard is that nobody has this token, perhaps at the next start.
  static std::string Deleting();
  static void SetDeleting(const std::string& user);

  // Both end the connection in any case.
  static void ExitLogin();
  static void SignInAgain();
  static void EndDeletedAccount();
  // A message whose button does one of these.
  static void Alert(std::string_view textId, void (*then)());
};
