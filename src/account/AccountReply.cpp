#include "account/AccountReply.h"

#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "net/ServerErrors.h"
#include "net/protocol/common.pb.h"
#include "ui/LoadingPnl.h"
#include "ui/TipManager.h"

namespace {
constexpr int kLongest = 20;
}

AccountReply::AccountReply(const std::string& body) {
  const JsonData json = JsonData::Parse(body);
  // Two different defaults tell a missing one.
  if (json.TryGetInt("status", -1) == json.TryGetInt("status", -2))
    status = json.TryGetInt("status");
  message = json.TryGetString("message");
  data = json["data"];
}

void AccountReply::Post(const std::string& url, Web::Fields form, std::string_view failTextId,
                        const Callback<const AccountReply&>& done) {
  Object* owner = done.Owner();
  if (!owner) return;
  Pending answer(owner, kLongest);
  const auto arrived = [done, answer](const Web::Reply& reply) mutable {
    answer.End();
    done(AccountReply(reply.body));
  };
  const auto failed = [textId = std::string(failTextId), answer]() mutable {
    answer.End();
    TipManager::Toast(textId);
  };
  LoadingPnl::WaitFor(answer);
  MiscUtils::SendHttpPostRequest(url, std::move(form), Bind(owner, arrived), Bind(owner, failed),
                                 kLongest);
}

int AccountReply::ErrorCode() const {
  wire::ErrorCode code;
  return wire::ErrorCode_Parse(message, &code) ? code : 0;
}

bool AccountReply::IsKnown() const {
  return MultilingualManager::IsContainsLauguageId(message) || ErrorCode();
}

void AccountReply::ShowMessage() const {
  constexpr const char *kSomethingWrong = "900400001", *kSignInAgain = "900405000";
  std::string text = message;
  if (const int code = ErrorCode(); code == wire::ERROR_TOKEN) {
    text = kSignInAgain;  // the table has only what it says where no reason is given
  } else if (code) {
    text = ServerErrors::Describe(code, "");
    if (text.empty()) LogUtils::Log("解析message有误");
  }
  TipManager::Toast(text.empty() ? kSomethingWrong : text);
}
