// Logging in, registering, codes and passwords. A message in a reply is a text id of the app or the
// name of an error code.
#include <nlohmann/json.hpp>

#include "backend/GameServer.h"
#include "backend/WebAnswers.h"

namespace backend {
namespace {
using Json = nlohmann::ordered_json;

// Lets users in by token, device, phone or messenger account, and looks after codes and passwords.
// The ways in end in LoggedIn, which makes the reply with the token and the address of the game
// server. LogInWithCode serves both logging in and registering, since it adds an account when the
// number has none. Resetting a password takes two requests: CheckCode trades a right code for a
// codeToken, and ResetPassword asks for that token.
constexpr std::string_view kWrongCode = "100100038", kWrongPassword = "100200016",
                           kNoPhone = "100200017", kNoSuchPassword = "150500140",
                           kCodeSent = "150500510", kPhoneIsTaken = "150500520",
                           kPasswordIsSet = "150500530";

// A user is signed in on one device at a time. Who comes with a token keeps it, since this answer
// may be lost.
WebReply LoggedIn(Server& server, int64_t user, const std::string& token = {}) {
  // Pushed before the reply is made, so that a device still connected for this user hears of the
  // new login.
  server.game->Push(ElsewhereReply(), user);
  return {
      .body =
          Json{{"status", 1},
               {"message", ""},
               {"data",
                {{"token", token.empty() ? server.accounts.NewToken(user) : token},
                 {"isMaintain", server.maintenance.has_value()},
                 {"gateServerInfo", {{"address", "127.0.0.1"}, {"port", server.SocketPort()}}}}}}
              .dump()};
}

// A token that was replaced by a later login gets a different message from one that is simply
// unknown, so the app can tell the user why.
WebReply LoggedInWith(Server& server, const std::string& token) {
  if (const int64_t user = server.accounts.UserOf(token)) return LoggedIn(server, user, token);
  return StatusReply(0, server.accounts.IsReplaced(token) ? kElsewhere : "ERROR_TOKEN");
}

// With the right code a phone number is as good as an account.
WebReply LogInWithCode(Server& server, const std::string& phone, const std::string& code,
                       const std::string& newPassword) {
  Accounts& accounts = server.accounts;
  if (!Accounts::IsPhone(phone)) return StatusReply(0, kNoPhone);
  // Number and password are looked at before the code, so that a mistake in either is answered
  // without using the code up.
  if (!newPassword.empty() && !Accounts::IsPassword(newPassword))
    return StatusReply(0, kNoSuchPassword);
  if (!accounts.IsCode(phone, code, Accounts::Code::Use)) return StatusReply(0, kWrongCode);
  int64_t user = accounts.FindPhone(phone);
  // A number without an account gets one here, which is why registering needs no path of its own.
  if (!user) user = accounts.AddWithPhone(phone);
  // An empty password means that none was asked for, and the one already set stays.
  if (!newPassword.empty()) accounts.SetPassword(user, newPassword);
  return LoggedIn(server, user);
}

WebReply Login(Server& server, const WebRequest& request) {
  const auto text = server.key.Open(request["data"], request["param"]);
  // Parsing is told not to throw. Data that cannot be opened, text that is not JSON and JSON that
  // is not an object all fail the one check below.
  const Json document = text ? Json::parse(*text, nullptr, false) : Json();
  if (!document.is_object()) return StatusReply(0, "ERROR_PARAM");
  // A field that is missing or is not a string reads as empty, so the cases below need to check
  // only for that.
  const auto field = [&](const char* name) {
    const auto found = document.find(name);
    return found != document.end() && found->is_string() ? found->get<std::string>() : "";
  };
  const auto type = document.find("loginType");
  // A type that is missing or not a whole number becomes 0, which no case takes, and so ends in
  // ERROR_PARAM.
  switch (type != document.end() && type->is_number_integer() ? type->get<int>() : 0) {
    case 2:
      return LoggedInWith(server, field("token"));
    case 3: {
      const std::string machine = field("machineCode");
      // Without this, devices that send no code would all be looked up under the same empty one.
      if (machine.empty()) break;
      const int64_t user = server.accounts.FindVisitor(machine);
      return LoggedIn(server, user ? user : server.accounts.AddVisitor(machine));
    }
    case 4: {
      const std::string phone = field("phoneNumber"), password = field("password");
      // That the field is there decides, not what is in it: with it this is a login that sets a
      // new password, without it the password is compared.
      if (document.contains("verificationCode")) {
        // LogInWithCode would take an empty password as a wish to keep the old one, so it is
        // refused here.
        if (password.empty()) return StatusReply(0, kNoSuchPassword);
        return LogInWithCode(server, phone, field("verificationCode"), password);
      }
      const int64_t user = server.accounts.FindPhone(phone);
      // An unknown number and a wrong password get the same answer.
      if (!user || !server.accounts.IsPasswordOf(user, password))
        return StatusReply(0, kWrongPassword);
      return LoggedIn(server, user);
    }
    case 5:
      return LogInWithCode(server, field("phoneNumber"), field("verificationCode"), "");
    case 1: {
      // The field is JSON inside a string and is parsed a second time. When that fails, find gives
      // the end and the id stays empty.
      const Json messenger = Json::parse(field("userInfoJson"), nullptr, false);
      const auto id = messenger.find("openid");
      const std::string uid =
          id != messenger.end() && id->is_string() ? id->get<std::string>() : "";
      const std::string channel = field("loginChannel");
      if (uid.empty() || (channel != "qq" && channel != "wx")) break;
      // Only two channels get past the check above, so whatever is not qq is wx here.
      const auto link = channel == "qq" ? wire::USER_QQ_BIND : wire::USER_WX_BIND;
      const int64_t user = server.accounts.FindMessenger(uid, link);
      return LoggedIn(server, user ? user : server.accounts.AddWithMessenger(uid, link));
    }
  }
  return StatusReply(0, "ERROR_PARAM");
}

// The fields come straight from the request here and not from a document that the key has opened.
WebReply Register(Server& server, const WebRequest& request) {
  return LogInWithCode(server, request["phoneNumber"], request["verificationCode"],
                       request["password"]);
}

// Status 2 says that no code was sent.
WebReply SendCode(Server& server, const WebRequest& request) {
  const std::string& phone = request["mobile"];
  if (!Accounts::IsPhone(phone)) return StatusReply(2, kNoPhone);
  // Sent when the number is meant for a new account. Without the exact word True, a known number
  // is sent a code as well.
  if (request["verifyPhoneNum"] == "True" && server.accounts.FindPhone(phone))
    return StatusReply(2, kPhoneIsTaken);
  server.accounts.SendCode(phone);
  return StatusReply(1, kCodeSent);
}

WebReply CheckCode(Server& server, const WebRequest& request) {
  const std::string& phone = request["mobile"];
  // Keep only looks at the code, where logging in uses it. What allows the new password is the
  // codeToken returned below.
  if (!server.accounts.IsCode(phone, request["verificationCode"], Accounts::Code::Keep))
    return StatusReply(0, kWrongCode);
  return {.body = Json{{"status", 1},
                       {"message", ""},
                       {"data", {{"codeToken", server.accounts.AllowReset(phone)}}}}
                      .dump()};
}

WebReply ResetPassword(Server& server, const WebRequest& request) {
  const std::string& phone = request["phoneNumber"];
  const int64_t user = server.accounts.FindPhone(phone);
  if (!user) return StatusReply(0, "account.unknownPhone");
  if (!Accounts::IsPassword(request["newPassword"])) return StatusReply(0, kNoSuchPassword);
  // Asked last, after the number and the form of the password, so those mistakes are answered
  // first.
  if (!server.accounts.MayReset(phone, request["codeToken"])) return StatusReply(0, kWrongCode);
  server.accounts.SetPassword(user, request["newPassword"]);
  // After the new password is set, tokens given out under the old one are replaced too.
  server.accounts.ReplaceTokens(user);
  return StatusReply(1, kPasswordIsSet);
}

WebReply UpdateUserInfo(Server& server, const WebRequest& request) {
  // With an unknown token nothing is changed, and LoggedInWith below makes the error reply.
  if (const int64_t user = server.accounts.UserOf(request["token"])) {
    wire::UserInfo info = server.accounts.Info(user);
    // An empty name and any sex but 0 or 1 leave what is there.
    if (!request["nickName"].empty()) info.set_nick(request["nickName"]);
    if (request["sex"] == "0") info.set_sex(wire::MALE);
    if (request["sex"] == "1") info.set_sex(wire::FEMALE);
    server.accounts.SaveInfo(user, info);
  }
  return LoggedInWith(server, request["token"]);
}

WebReply IsOldUser(Server& server, const WebRequest& request) {
  const bool isKnown = server.accounts.FindVisitor(request["machineCode"]) != 0;
  return {.body = Json{{"status", 1},
                       {"message", ""},
                       {"data", {{"isOldUser", isKnown}, {"isGuestUser", true}}}}
                      .dump()};
}

const WebAnswers loginAnswers{
    {"/quellan/user/login", Login},
    {"/quellan/user/register", Register},
    {"/quellan/user/sendCode", SendCode},
    {"/quellan/user/verificationRegisterCode", CheckCode},
    {"/quellan/user/resetPassword", ResetPassword},
    {"/quellan/user/updateUserInfo", UpdateUserInfo},
    {"/quellan/user/isOldUser", IsOldUser},
};
}  // namespace
}  // namespace backend
