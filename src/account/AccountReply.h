#pragma once
#include <optional>
#include <string>

#include "engine/Engine.h"
#include "engine/services/Web.h"
#include "foundation/JsonData.h"

// What the account's web services answer: a status, a message for the user and perhaps data. The
// message is a text id, the name of an error code, or a text.
class AccountReply {
 public:
  explicit AccountReply(const std::string& body);
  // Posts a form to one of these services and covers the screen until it has answered. `failTextId`
  // is shown when no answer comes.
  static void Post(const std::string& url, Web::Fields form, std::string_view failTextId,
                   const Callback<const AccountReply&>& done);

  std::optional<int> status;
  std::string message;
  JsonData data;

  bool IsGood() const { return status == 1; }
  // The message is a text id or the name of an error code.
  bool IsKnown() const;
  // As a toast; a reply without a message leaves the user with a general one.
  void ShowMessage() const;

 private:
  // 0 when it names none.
  int ErrorCode() const;
};
