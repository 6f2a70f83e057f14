#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/Type.h"

// What this room has to know of the user. The account's room fills it in.
struct LoginSession {
  RECORD(LoginSession)

  // Goes with every request. Never logged.
  static std::string currentToken;
  // From the connection after a login until the logout.
  static bool logining;
  // Logs out and opens the login page.
  static std::function<void()> exitLogin;

  // Ends the connection in any case.
  static void ExitLogin();
  // A message whose button leads to the login page.
  static void AlertAndExit(std::string_view textId);
};
