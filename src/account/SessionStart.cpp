/*
 * Leads from an accepted login through the server check and the socket connection to the first
 * page. Begin goes on to Connect and Connect to LoginSuccess, which sets up the listeners and then
 * requests the user. RefreshUserData fills the record and sends the first requests, and
 * RequestQuestions opens a page. Meanwhile WaitForReplies watches the time and the connection.
 * Failures of the check, the connection or the wait reach the login page through `failed`.
 */
#include "account/SessionStart.h"

#include <charconv>
#include <vector>

#include "account/FirstRequests.h"
#include "account/UserInfoModel.h"
#include "engine/services/Preferences.h"
#include "engine/services/SecureStore.h"
#include "foundation/ConstantUtils.h"
#include "foundation/DelegateManager.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MiscUtils.h"
#include "foundation/NetWorkConfigUtils.h"
#include "foundation/device/PushTool.h"
#include "foundation/device/ThirdPartySdkManager.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "net/SocketClient.h"
#include "net/protocol/accounts.pb.h"
#include "net/protocol/evaluation.pb.h"
#include "ui/LoadingPnl.h"
#include "ui/NodeManager.h"
#include "ui/PageManager.h"

EXPOSE(SessionStart, failed, Begin, Connect, LoginSuccess, WaitForReplies, GetLocation, SendAppInfo,
       SaveLoginData, RefreshUserData, RequestQuestions)

namespace {
constexpr const char* kQuestionnaire = "QuestionsAssessedPage";
// How long WaitForReplies lets the login take before it gives up, in the unit of Clock::RealTime.
constexpr double kLongestWait = 20;

constexpr const char *kServerSilent = "150500340", *kMaintenance = "150500050",
                     *kNotConnected = "100100026";

void SendLocation(const std::vector<std::string>& place) {
  // Expects longitude, latitude, province, city and city code, in this order. A shorter list is
  // dropped as a whole.
  if (place.size() < 5) return;
  wire::UserPosUpdate_C2S request;
  request.set_longitude(place[0]);
  request.set_latitude(place[1]);
  request.set_province(place[2]);
  request.set_city(place[3]);
  // from_chars leaves this 0 alone if the text doesn't start with a number or the number doesn't
  // fit an int. "0755" gives 755.
  int cityCode = 0;
  std::from_chars(place[4].data(), place[4].data() + place[4].size(), cityCode);
  request.set_city_code(cityCode);
  // A city that was chosen stays, also when the place is found after the user's record has come.
  UserInfoModel& user = UserInfoModel::Instance();
  // Looks at the server's record and not at user.city, since that starts out with a default text.
  if (user.userInfo.city().empty()) user.city = place[3];
  MessageProcessor::Send(request);
}
}  // namespace

void SessionStart::Begin(const JsonData& data) {
  HOTFIX(data);
  // The callback keeps its own JsonData for the server, because `data` is only a reference and the
  // answer may come after Begin has returned.
  const auto answered = [this, server = data["gateServerInfo"]](bool isMaintained) {
    isMaintained ? failed(TipType::AlertTip, kMaintenance) : Connect(server);
  };
  NetWorkConfigUtils::CheckServerStatus(
      Bind(this, answered), Bind(this, [this] { failed(TipType::AlertTip, kServerSilent); }));
}

void SessionStart::Connect(const JsonData& server) {
  HOTFIX(server);
  const auto opened = [this](bool isConnected) {
    isConnected ? LoginSuccess() : failed(TipType::SimpleTip, kNotConnected);
  };
  SocketClient::Instance().Init(server.TryGetString("address"), server.TryGetInt("port"),
                                Bind(this, opened));
}

void SessionStart::LoginSuccess() {
  HOTFIX();
  // Nothing measures the network from now on, so the last value would stay for ever.
  EternalGameObject::Instance().isCheckNetDelay = false;
  EternalGameObject::Instance().currentDelayTime = 0;
  UserInfoModel::logining = true;
  // A watch left over from an earlier attempt would cut the new connection when its own time is
  // up.
  waiting_.Stop();
  waiting_ = Start(WaitForReplies());
  GetLocation();
  SendAppInfo();
  SaveLoginData();
  // The server lets the token live on whenever it is used, and some never close the app.
  const auto save = [](bool isBack) {
    if (isBack && SocketClient::Instance().IsConnected()) SaveLoginData();
  };
  // Tied to the user's record instead of this component, because the saving has to go on after the
  // login page has gone.
  DelegateManager::AddDelegate(EternalGameObject::Instance().onApplicationFocusListener,
                               &UserInfoModel::Instance(), save);
  // Both listeners are in place before the request goes out, so that no reply can arrive unheard.
  Listen<wire::GetUserInfo_S2C>(this, &SessionStart::RefreshUserData);
  Listen<wire::RequestQuestions_S2C>(this, &SessionStart::RequestQuestions);
  MessageProcessor::Send(wire::GetUserInfo_C2S());
}

// A connection that breaks now is not worth repairing: the user can simply log in again.
Routine SessionStart::WaitForReplies() {
  HOTFIX_ROUTINE();
  const double end = Clock::RealTime() + kLongestWait;
  // Ends when the time is up, the socket is gone or it tries to reconnect. Success isn't tested
  // here: the watch counts on going away with this component when the next page opens.
  co_await Until([end] {
    return Clock::RealTime() >= end || !SocketClient::GetSocketClient() ||
           SocketClient::Instance().isReconnecting;
  });
  // A missing socket is one of the ways to get here, so there may be nothing left to destroy.
  if (SocketClient::GetSocketClient()) SocketClient::Instance().DestroySocket();
  // Comes before `failed`, so that the login page returns to a state without user, token or the
  // `logining` flag.
  UserInfoModel::Forget();
  failed(TipType::SimpleTip, kNotConnected);
}

void SessionStart::GetLocation() {
  HOTFIX();
  // The place may be found long after this page has gone, but not after the logout.
  auto* user = &UserInfoModel::Instance();
  const auto found = [user](const std::vector<std::string>& place) {
    // If GPS gives an empty list, the place is looked up by IP address. If that list is empty too,
    // SendLocation drops it.
    if (!place.empty()) return SendLocation(place);
    MiscUtils::GetLocationByIP(Bind(user, &SendLocation));
  };
  MiscUtils::GetLocationByGPS(Bind(user, found));
}

void SessionStart::SendAppInfo() {
  HOTFIX();
  wire::ReportAppInfo_C2S report;
  report.set_machine_code(MiscUtils::GetDeviceId());
  report.set_channel(MiscUtils::GetChannel());
  report.set_version(MiscUtils::GetVersionName());
  report.set_phone_model(MiscUtils::GetPhoneModel());
  report.set_system_version(MiscUtils::GetSystemVersion());
  report.set_mac(MiscUtils::GetDeviceMacAddress());
  report.set_imei(MiscUtils::GetDeviceIMEI_IDFA());
  report.set_idfa(MiscUtils::GetDeviceIMEI_IDFA());
  report.set_oaid(ThirdPartySdkManager::Instance().GetDeviceOAID());
  report.set_android_id(MiscUtils::GetAndroidId());
  MessageProcessor::Send(report);
}

// Static, so that the focus listener can call it without this component. Token and time are
// written together, so each save also renews the time.
void SessionStart::SaveLoginData() {
  HOTFIX_STATIC();
  SecureStore::Set(ConstantUtils::TokenKey, UserInfoModel::currentToken);
  Preferences::SetText(ConstantUtils::TokenTimeKey, DateTime::Now().ToString());
  Preferences::SetText(ConstantUtils::LastLoginUrl, NetWorkConfigUtils::ipAndPort());
}

// Those that this user doesn't have yet.
void SessionStart::BeginMarks() {
  // A mark that reads 1 stays, and one that reads anything else, such as 2, is written as 0.
  for (const char* mark :
       {ConstantUtils::isClickSetting, ConstantUtils::isClickWeeklyReport,
        ConstantUtils::isClickTrainTarget, ConstantUtils::isClickSelfData,
        ConstantUtils::isClickFriendInvite, ConstantUtils::isFirstShowSpeenTrainView,
        ConstantUtils::isShowApplyGuide, ConstantUtils::isShowHelpActivity,
        ConstantUtils::isSkipBegin})
    if (Preferences::GetInt(mark) != 1) Preferences::SetInt(mark, 0);
  // Unlike the marks, a stored voice type is kept whatever its number is. Only a missing one
  // becomes 0.
  if (!Preferences::Has(ConstantUtils::voiceType)) Preferences::SetInt(ConstantUtils::voiceType, 0);
}

void SessionStart::RefreshUserData(const wire::GetUserInfo_S2C& reply) {
  HOTFIX(reply);
  UserInfoModel& user = UserInfoModel::Instance();
  // Must be first: it sets the userId that the push tags take below, and runs OwnMarks::GiveTo
  // before BeginMarks fills in what is lacking.
  user.RefreshUserData(reply.user_info());
  BeginMarks();
  FirstRequests::Send();
  PushTool::Instance().SetUserPushTagsAndAlia(user.userId);
}

void SessionStart::RequestQuestions(const wire::RequestQuestions_S2C& reply) {
  HOTFIX(reply);
  // The questionnaire needs both a reply without is_survey and a page type of that name in the
  // program. If either fails, the main page opens, so a program without the questionnaire still
  // gets past the login.
  if (!reply.is_survey() && TypeInfo::ByName(kQuestionnaire))
    PageManager::Instance().OpenPage(kQuestionnaire);
  else
    NodeManager::Open("MainPage.OpenMainPage", 1);
  LoadingPnl::CloseLoading();
}
