/*
 * Seals a login document, posts it and, when no reply comes, repeats it at another address. Send
 * resets the count of repeats, Try makes one attempt, and Failed either asks for the next address
 * and calls Try again or gives up through unanswered. The document is copied from attempt to
 * attempt, so nothing of it has to be kept in the component. A reply ends this chain in answered
 * as raw text; Read is a separate step that turns such a text into data or into a message to the
 * user.
 */
#include "account/LoginRequest.h"

#include "account/AccountReply.h"
#include "account/UserInfoModel.h"
#include "engine/services/Web.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/NetWorkConfigUtils.h"
#include "net/LoginSession.h"
#include "net/protocol/common.pb.h"
#include "share/RuntimeTool.h"
#include "ui/TipManager.h"

EXPOSE(LoginRequest, answered, unanswered, reLoginCount, Document, Read, Send, Try, Failed)

namespace {
// Seconds for the reply, and for one that can't be asked for again: a code is good for one login.
constexpr int kForReply = 5, kForOnlyReply = 20;

bool HasCode(const JsonData& document) { return document.Has("verificationCode"); }
}  // namespace

JsonData LoginRequest::Document(Way way) {
  JsonData document = JsonData::NewObject();
  document.Set("loginType", static_cast<int>(way));
  return document;
}

void LoginRequest::Send(const JsonData& document) {
  HOTFIX(document);
  reLoginCount = 0;
  Try(document);
}

void LoginRequest::Try(JsonData document) {
  HOTFIX(document);
  document.Set("machineCode", MiscUtils::GetDeviceId());
  document.Set("version", MiscUtils::GetVersionName());
  // Each attempt gets a new key: it encrypts the document and goes along itself under RSA.
  const std::string key = MiscUtils::NewGuid();
  Web::Fields form;
  try {
    form = {{"data", MiscUtils::AesEncrypt(document.ToJson(), key)},
            {"param", MiscUtils::RSAEncrypt(key)}};
  } catch (const std::exception& error) {  // no key of the server, or a bad one
    LogUtils::LogError(error.what());
    // This takes the way of a reply, not of a failure, so no other address is tried.
    return answered("");
  }
  LogUtils::Log("当前登录地址：" + NetWorkConfigUtils::HttpLoginUrl());
  // The address is read now, because by the time the failure arrives another one may have been
  // chosen.
  const auto failed = [this, document, address = NetWorkConfigUtils::ipAndPort()](
                          const Web::Reply& reply) { Failed(document, address, reply.wasSent); };
  MiscUtils::SendHttpPostRequest(
      NetWorkConfigUtils::HttpLoginUrl(), std::move(form),
      Bind(this, [this](const Web::Reply& reply) { answered(reply.body); }), Bind(this, failed),
      HasCode(document) ? kForOnlyReply : kForReply, kForReply);
}

void LoginRequest::Failed(const JsonData& document, const std::string& address, bool wasSent) {
  HOTFIX(document, address, wasSent);
  // A code that may have reached the server ends the attempts; one that was not sent is tried
  // again. For other ways kRetries repeats are allowed, which makes kRetries + 1 attempts for one
  // Send.
  const bool isSpent = HasCode(document) && wasSent;
  if (isSpent || RuntimeTool::IsTestChannel() || reLoginCount >= LoginAddresses::kRetries)
    return unanswered(isSpent);
  ++reLoginCount;
  addresses.RefreshRandomLoginUrl(address);
  Try(document);
}

JsonData LoginRequest::Read(const std::string& text) {
  HOTFIX_STATIC_RESULT(text);
  const AccountReply reply(text);
  if (reply.IsGood() && reply.data.IsObject()) return reply.data;
  const bool isElsewhere = reply.message == "net.elsewhere";
  if (isElsewhere) UserInfoModel::ForgetToken();
  // A refused token while a deletion is noted means that the account is gone. The note is cleared
  // first; without one, the refusal goes on to the messages below.
  if (reply.message == wire::ErrorCode_Name(wire::ERROR_TOKEN)) {
    UserInfoModel::ForgetToken();
    if (const std::string gone = LoginSession::Deleting(); !gone.empty()) {
      LoginSession::SetDeleting({});
      // What the device keeps of somebody is found by their number.
      UserInfoModel::Instance().userId = gone;
      LoginSession::accountDeleted();
      UserInfoModel::Forget();
      TipManager::Toast("150500420");
      return {};
    }
  }
  if (!reply.IsGood())
    LogUtils::Log("请求失败，错误码：" + std::to_string(reply.status.value_or(-1)) + " :" +
                  reply.message + "  " + MultilingualManager::GetTextDescribeFromId(reply.message));
  // A good reply gets this far only if its data is no object.
  if (reply.IsGood() || !reply.IsKnown())
    TipManager::OpenTip(TipType::AlertTip, "100100043");
  else if (isElsewhere)
    TipManager::OpenTip(TipType::AlertTip, reply.message);
  else
    reply.ShowMessage();
  return {};
}
