#pragma once
#include "engine/Engine.h"
#include "foundation/JsonData.h"
#include "ui/TipManager.h"

namespace wire {
class GetUserInfo_S2C;
class RequestQuestions_S2C;
}  // namespace wire

// The way from an accepted login to the main page: is the server up, connect to it, keep the token
// for the next start, fetch the user, and ask for what the first screens need. Belongs to the login
// page, which goes when the next page opens.
class SessionStart : public Component {
  COMPONENT(SessionStart, Component)
 public:
  // The login page is wanted again, and says why.
  Callback<TipType, const std::string&> failed;

  // With the data of the login's reply.
  void Begin(const JsonData& data);

 private:
  void Connect(const JsonData& server);
  void LoginSuccess();
  void GetLocation();
  void SendAppInfo();
  static void SaveLoginData();
  void BeginMarks();
  void RefreshUserData(const wire::GetUserInfo_S2C& reply);
  void RequestQuestions(const wire::RequestQuestions_S2C& reply);
  Routine WaitForReplies();

  Routine waiting_;
};
