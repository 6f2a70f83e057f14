#pragma once
#include <string>

#include "account/LoginAddresses.h"
#include "engine/Engine.h"
#include "foundation/JsonData.h"

// The login itself, the same for all ways: a sealed document, sent to one address after the other
// until one answers, and what the answer says. The page that it belongs to decides what follows.
class LoginRequest : public Component {
  COMPONENT(LoginRequest, Component)
 public:
  // How a user logs in, as the server counts it.
  enum class Way { Messenger = 1, Token = 2, Visitor = 3, Password = 4, Code = 5 };
  // What is sent for it, with the members of that way still to come.
  static JsonData Document(Way way);
  // The data of an accepted login; otherwise nothing, and the user has been told why.
  static JsonData Read(const std::string& reply);

  // The reply as it came.
  Callback<const std::string&> answered;
  // There is none, and whether the server may have got the document all the same.
  Callback<bool> unanswered;
  LoginAddresses addresses;
  int reLoginCount = 0;

  void Send(const JsonData& document);

 private:
  void Try(JsonData document);
  void Failed(const JsonData& document, const std::string& address, bool wasSent);
};
