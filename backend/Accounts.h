#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "backend/Store.h"
#include "net/protocol/accounts.pb.h"

namespace backend {

// Who there is and how they prove it: phone numbers with codes and passwords, visitors by their
// machine, and the tokens that logged-in users carry. A user is a number; 0 is nobody.
class Accounts {
 public:
  // `sent` gets what a text message would carry: the phone number and the code. With a seed the
  // codes are the same in every run.
  using Sent = std::function<void(const std::string& phone, const std::string& code)>;
  Accounts(Store& store, std::optional<uint64_t> seed, Sent sent);

  static bool IsPhone(const std::string& text);
  static bool IsPassword(const std::string& text);

  void SendCode(const std::string& phone);
  // A code lasts ten minutes and five wrong guesses; a used one is gone.
  enum class Code { Keep, Use };
  bool IsCode(const std::string& phone, const std::string& code, Code then);
  const std::string& LastCode() const { return lastCode_; }
  // After a code was right: allows one new password for that phone number.
  std::string AllowReset(const std::string& phone);
  bool MayReset(const std::string& phone, const std::string& allowance);

  int64_t FindPhone(const std::string& phone);
  int64_t FindVisitor(const std::string& machine);
  int64_t AddWithPhone(const std::string& phone);
  int64_t AddVisitor(const std::string& machine);
  // By what the messenger calls its user; 0 when nobody is linked with that one.
  int64_t FindMessenger(const std::string& uid, wire::UserBindType type);
  int64_t AddWithMessenger(const std::string& uid, wire::UserBindType type);
  void LinkMessenger(int64_t user, const std::string& uid, wire::UserBindType type);
  // False when the number belongs to somebody else. An empty one unbinds.
  bool SetPhone(int64_t user, const std::string& phone);
  void SetPassword(int64_t user, const std::string& password);
  bool IsPasswordOf(int64_t user, const std::string& password);

  // The user's only one from now on.
  std::string NewToken(int64_t user);
  // It lives on for as long as it is used.
  int64_t UserOf(const std::string& token);
  // Whoever comes with one of these is signed in elsewhere by now.
  void ReplaceTokens(int64_t user);
  bool IsReplaced(const std::string& token);
  // With all that is kept of them; the phone number is free again.
  void Remove(int64_t user);

  // Also of the invented ones, who are otherwise not here. See `People`.
  wire::UserInfo Info(int64_t user);
  void SaveInfo(int64_t user, const wire::UserInfo& info);
  // By the number that is shown, or by the inner one; 0 when there is none.
  int64_t FindUser(const std::string& userId, const std::string& displayId);
  std::vector<int64_t> All();

  std::string heads;  // the address below which the invented ones have their pictures

 private:
  struct SentCode {
    std::string code;
    int64_t until;
    int guesses = 0;
  };
  int64_t Add(const Store::Value& phone, const Store::Value& machine,
              wire::LoginChannelEnum channel);
  int64_t FindOne(const std::string& where, const Store::Value& value);

  Store& store_;
  Sent sent_;
  std::function<uint64_t()> drawSeeded_;  // empty without a seed
  std::string lastCode_;
  std::map<std::string, SentCode> codes_;
  std::map<std::string, std::string> allowances_;
};

}  // namespace backend
