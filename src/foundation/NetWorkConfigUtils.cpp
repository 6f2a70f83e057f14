/*
 * Builds HTTP addresses from settings and asks the status service whether the server is under
 * maintenance. Addresses are put together anew at each call, so a changed setting or release
 * channel shows in the next one; the only state kept here is the login address chosen at run time.
 * Both status checks go through AskStatus, which reads the reply as a boolean. CheckServerStatus
 * puts a second try around it within one time budget, AskServerStatus does not.
 */
#include "foundation/NetWorkConfigUtils.h"

#include <cctype>
#include <optional>

#include "engine/Words.h"
#include "foundation/EternalGameObject.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/Settings.h"

EXPOSE_RECORD(NetWorkConfigUtils, IP, DefaultLoginUrl, DefaultServerStatusUrl, ipAndPort,
              SetIpAndPort, HttpGetServerStatusUrl, HttpGetNoticeUrl, HttpLoginUrl, HttpRegisterUrl,
              HttpUpdateUserInfoUrl, HttpSendCodeUrl, HttpverificationRegisterCodeUrl,
              HttpResetPasswordUrl, HttpInvitationCodeCodeUrl, HttpInvitationCodeIsHaveCodeUrl,
              HttpCheckIsVisitor, HttpCheckVersion, HttpUploadLogError, HttpUploadDeviceOrAppInfo,
              HttpUploadReportTrack, HttpNetDelayCheck, APKDownloadUrl, BundleDownLoadUrl,
              BundleDownLoadCommonUrl, InviteFriendQRcodeUrl, DayArticleUrl, DailyTopicUrl,
              InviteRewardsUrl, HelpActiveUrl, NewYearActiveUrl, CheckServerStatus, AskServerStatus)

namespace {
// Empty means that nobody has chosen: ipAndPort then falls back to the default, and setting an
// empty address goes back to it.
std::string chosenLogin;

// IP() already ends in ":", so the port follows it directly.
std::string Page(const char* path) {
  return (MiscUtils::IsTestChannel() ? NetWorkConfigUtils::IP() + "8020"
                                     : Settings::Get("pageServer")) +
         path;
}

// Without a branch for the test channel: there, too, the setting decides.
std::string GamePage(const char* path) { return Settings::Get("gamePageServer") + path; }

std::string Bundles(const std::string& channel) {
  // The channel plays no part here, so the channel's bundles and the common ones come from the
  // same folder.
  if (EternalGameObject::isLocalVersion)
    return "file://" + GlobalVariableUtils::StreamingAssetBundleFolderPath();
  return Settings::Get("storage") + "/ryka/client_source/" + MiscUtils::GetCurrentPlatform() + "/" +
         MiscUtils::GetBigVersionName() + "/" + channel + "/";
}

// "true" or "false", however it is written.
std::optional<bool> AsBool(std::string_view text) {
  const std::string word = engine::LowerCase(engine::Trimmed(text));
  // " True" with a line break behind it counts as true; "1" or a page of HTML gives no value,
  // which AskStatus takes for a failure.
  if (word != "true" && word != "false") return {};
  return word == "true";
}

// Serves both as the timeout of a single request and as the whole budget of CheckServerStatus.
constexpr int kStatusSeconds = 20;

void AskStatus(const engine::Callback<bool>& success, const engine::Action& failure, int timeout) {
  const auto answered = [success, failure](const engine::Web::Reply& reply) {
    const auto isMaintained = AsBool(reply.body);
    if (!isMaintained) return failure();
    const std::string channel = MiscUtils::GetChannel();
    // On these two channels a reply of "true" is passed on as false, so maintenance does not show
    // there.
    success(*isMaintained && channel != "Test" && channel != "TestOnline");
  };
  engine::SceneObject* host = &engine::Stage::Lasting();
  MiscUtils::SendHttpGetRequest(NetWorkConfigUtils::HttpGetServerStatusUrl(), Bind(host, answered),
                                Bind(host, [failure] { failure(); }), timeout);
}

// A server that fails once may be there again a moment later.
engine::Routine Later(engine::Action run) {
  // `run` is taken by value so that the coroutine's frame owns it during the wait; a reference
  // could dangle by then. The second is part of the caller's time budget.
  co_await engine::RealSeconds(1);
  run();
}
}  // namespace

std::string NetWorkConfigUtils::IP() { return "http://" + Settings::Get("testServer") + ":"; }

std::string NetWorkConfigUtils::DefaultLoginUrl() {
  // The service paths begin with "/", so an address given here must not end in one.
  return MiscUtils::IsTestChannel() ? IP() + LoginPort : Settings::Get("server");
}

std::string NetWorkConfigUtils::DefaultServerStatusUrl() {
  // Does not follow SetIpAndPort: status and notice stay on their own server when another login
  // host is chosen.
  return MiscUtils::IsTestChannel() ? IP() + ServerStatusPort : Settings::Get("statusServer");
}

std::string NetWorkConfigUtils::ipAndPort() {
  return chosenLogin.empty() ? DefaultLoginUrl() : chosenLogin;
}

void NetWorkConfigUtils::SetIpAndPort(std::string address) { chosenLogin = std::move(address); }

std::string NetWorkConfigUtils::HttpGetServerStatusUrl() {
  return DefaultServerStatusUrl() + "/serverStatus/server/status";
}

std::string NetWorkConfigUtils::HttpGetNoticeUrl() {
  return DefaultServerStatusUrl() + "/serverStatus/server/getNotice";
}

std::string NetWorkConfigUtils::APKDownloadUrl() { return Settings::Get("storage") + "/ryka/apk/"; }

std::string NetWorkConfigUtils::BundleDownLoadUrl() { return Bundles(MiscUtils::GetChannel()); }

std::string NetWorkConfigUtils::BundleDownLoadCommonUrl() { return Bundles("Common"); }

std::string NetWorkConfigUtils::InviteFriendQRcodeUrl() { return Page("/h5/Invite?d={0}"); }
std::string NetWorkConfigUtils::DayArticleUrl() { return Page("/h5/ar?d={0}"); }
// The numbers are out of order: with the arguments a, b and c the query ends in a|c+b.
std::string NetWorkConfigUtils::DailyTopicUrl() { return Page("/h5/dq?d={0}|{2}+{1}"); }
// This page and the next two mark the place with "{d}", not with a number, so the caller has to
// replace that very text.
std::string NetWorkConfigUtils::InviteRewardsUrl() { return GamePage("/h5/?p=ivt&d={d}"); }
std::string NetWorkConfigUtils::HelpActiveUrl() { return GamePage("/h5/?p=tug&d={d}"); }
std::string NetWorkConfigUtils::NewYearActiveUrl() { return GamePage("/h5/?p=20xc&d={d}"); }

// Makes two requests at most. If the first fails after 5 seconds, the second starts a second later
// with the 14 that are left; if the first uses up all 20, no second one is sent. When the second
// fails, failAction is called directly.
void NetWorkConfigUtils::CheckServerStatus(engine::Callback<bool> successAction,
                                           engine::Action failAction) {
  const double end = engine::Clock::RealTime() + kStatusSeconds;
  const auto again = [successAction, failAction, end] {
    const int left = static_cast<int>(end - engine::Clock::RealTime());
    // The cast cuts off fractions, so with 0.9 seconds left this reports failure and does not ask
    // with a timeout of 0.
    left > 0 ? AskStatus(successAction, failAction, left) : failAction();
  };
  AskStatus(successAction,
            Bind(&engine::Stage::Lasting(),
                 [again, failAction] {
                   // Without a network a second try has no prospect, so the failure is reported at
                   // once.
                   if (!engine::Web::HasNetwork(HttpGetServerStatusUrl())) return failAction();
                   StartOn(engine::Stage::Lasting(), Later(Bind(&engine::Stage::Lasting(), again)));
                 }),
            kStatusSeconds);
}

void NetWorkConfigUtils::AskServerStatus(engine::Callback<bool> successAction,
                                         engine::Action failAction) {
  AskStatus(successAction, failAction, kStatusSeconds);
}
