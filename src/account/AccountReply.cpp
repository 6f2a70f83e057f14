#include "account/AccountReply.h"

#include <map>
#include <utility>

#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "net/ServerErrors.h"
#include "net/protocol/common.pb.h"
#include "ui/LoadingPnl.h"
#include "ui/TipManager.h"
#include "ui/UIUtils.h"

namespace {
// How long an answer is still heard; who waits is told earlier that there is none.
constexpr int kLongest = 20;
constexpr const char* kNoAnswer = "100100026";

// The number of the last request to each service: once it is repeated, nobody waits for the first.
std::map<std::string, int, std::less<>> asked;
}  // namespace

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
  Pending answer(owner);
  const auto isTold = std::make_shared<bool>(false);
  const auto isWaitedFor = [url, number = ++asked[url]] { return asked[url] == number; };
  const auto arrived = [=](const Web::Reply& reply) mutable {
    answer.End();
    *isTold = true;
    if (isWaitedFor()) done(AccountReply(reply.body));
  };
  // It may have been carried out.
  const auto unanswered = [=] {
    if (std::exchange(*isTold, true) || !isWaitedFor()) return;
    AccountReply reply("");
    reply.message = kNoAnswer;
    done(reply);
  };
  const auto failed = [=, textId = std::string(failTextId)](const Web::Reply& reply) mutable {
    answer.End();
    if (reply.error != Web::Error::None && reply.wasSent) return unanswered();
    if (!std::exchange(*isTold, true)) TipManager::Toast(textId);
  };
  (void)UIUtils::DelayExecuteAction(Pending::kLongest, Bind(owner, unanswered));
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
