// The messages that matter wherever the user is. Each has a common handler, which does what nobody
// else could, and passes most of them on to all who listen.
#include "foundation/LogUtils.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/ServerMessages.h"
#include "net/SocketClient.h"
#include "net/protocol/wrappers.pb.h"
#include "ui/LoadingPnl.h"
#include "ui/NodeManager.h"
#include "ui/TipManager.h"
#include "ui/UIEvents.h"

// The minutes of a rest reminder that has come but hasn't been shown; empty when none is held.
std::optional<int> MessageProcessor::reminder_S2C;
// True after a notice of the annual report that came while nobody listened to annualReport.
bool MessageProcessor::reportData_S2C = false;
Event<> MessageProcessor::annualReport;
// May be unset, which counts as not busy, so it is tested before each call.
std::function<bool()> MessageProcessor::isUserBusy;

void MessageProcessor::DropHeldNotices() {
  reminder_S2C.reset();
  reportData_S2C = false;
}

namespace {
void PassOn(const wire::Msg_S2C& msg) { MessageEventPoolManager::ExecuteAllListeners(msg); }

template <class Record>
const Record& RecordOf(const wire::Msg_S2C& msg) {
  const Record* record = wire::Payload<Record>(msg);
  // The handlers that use this read their record first, so a message without it throws before
  // anything is shown or passed on.
  if (!record) throw std::runtime_error(Record::descriptor()->name() + " came without its record");
  return *record;
}

// Its common handler hears the answer. The overlay goes with the next message, or after ten
// seconds.
template <class Reply>
void AskUnderCover(const google::protobuf::Message& request) {
  // Checked before the overlay opens, so that nothing covers the screen when there is no socket to
  // ask through.
  if (!SocketClient::GetSocketClient()) return;
  LoadingPnl::OpenLoadingPnl();
  Request<Reply>(&Stage::Lasting(), request, [] {}, UntilAnswered());
}

void KickOffline(const wire::Msg_S2C& msg) {
  // Signing out comes first: it can change the page, and an alert opened earlier would go with the
  // old one.
  LoginSession::ExitLogin();
  const std::string& reason = msg.kick_offline_s2c().reason();
  TipManager::OpenTip(TipType::AlertTip, reason.empty() ? "net.elsewhere" : reason);
}

// Pages ask again and again while the server has trouble, and say it once.
bool IsKnownTrouble(wire::ErrorCode code) {
  constexpr double kSaid = 15;
  // Starts 15 seconds before zero, so that even an error at time 0 counts as new.
  static double last = -kSaid;
  if (code != wire::ERROR_SERVER) return false;
  // Each server error moves the time on, also one that isn't shown. Errors at 100, 110 and 120
  // seconds give one toast; the next needs a gap of at least 15 seconds. A clock that has gone
  // back counts as new trouble.
  const double now = Clock::RealTime(), before = std::exchange(last, now);
  return now >= before && now - before < kSaid;
}

void SystemErrorHandle(const wire::Msg_S2C& msg) {
  const wire::ErrorCode code = RecordOf<wire::SystemError_S2C>(msg).code();
  // While a deletion is noted, a token error is taken as its end. Otherwise the user reads an
  // alert and is then signed out. In neither case do the listeners hear the message.
  if (code == wire::ERROR_TOKEN && !LoginSession::Deleting().empty())
    return LoginSession::EndDeletedAccount();
  if (code == wire::ERROR_TOKEN) return LoginSession::Alert("450100056", LoginSession::ExitLogin);
  // AwaitedReplies::Take sets the quiet flag, so it has to see the message before this handler
  // does. The flag is tested first, so that a quiet error doesn't start the 15 seconds and swallow
  // the toast of a later one.
  if (!AwaitedReplies::Instance().IsErrorQuiet() && !IsKnownTrouble(code))
    TipManager::Toast(ServerErrors::Describe(code, wire::ErrorCode_Name(code)));
  PassOn(msg);
}

void ServerMaintainTip(const wire::Msg_S2C& msg) {
  if (SocketClient::GetSocketClient()) SocketClient::Instance().CloseSocket();
  const std::string& content = msg.server_maintain_tip_s2c().content();
  TipManager::AlertAndQuit(content.empty() ? "150500070" : content);
  TipManager::OnceRead(Bind(&Stage::Lasting(), &LoginSession::SignInAgain));
}

void GetOtherUserInfo(const wire::Msg_S2C& msg) {
  wire::GetBrainValue_C2S request;
  // Filled before the message is passed on, so that a missing record throws before any listener
  // has heard of it.
  request.set_user_id(RecordOf<wire::GetOtherUserInfo_S2C>(msg).user_info().user_id());
  PassOn(msg);
  // The answer has its own entry in the table below, whose handler passes it on to the listeners.
  AskUnderCover<wire::GetBrainValue_S2C>(request);
}

void ShareData(const wire::Msg_S2C& msg) {
  const wire::ShareType type = RecordOf<wire::GetShareData_S2C>(msg).share_type();
  LogUtils::Log("分享类型：" + wire::ShareType_Name(type), true);
  // Other types are logged and end here.
  if (type == wire::CHALLENGE_SHARE) PassOn(msg);
}

void ReserUserInfo(const wire::Msg_S2C& msg) {
  // A successful reset makes the user's data outdated, so it is asked for again. The listeners
  // hear the outcome either way.
  if (msg.reset_user_info_s2c().is_success())
    AskUnderCover<wire::GetUserInfo_S2C>(wire::GetUserInfo_C2S());
  PassOn(msg);
}

void RequestShieldOrNotS2C(const wire::Msg_S2C& msg) {
  if (!msg.has_request_im_message_user_option_s2c())
    return LogUtils::Log("RequestIMMessageUserOption_S2C收包错误", true);
  const auto& option = msg.request_im_message_user_option_s2c();
  // Success is a text here, and anything but "1" ends without a toast and without reaching the
  // listeners.
  if (option.is_success() != "1") return;
  if (!option.is_shield()) TipManager::Toast("462900040");
  PassOn(msg);
}

// ---- Rest reminders

void OpenRestReminder() {
  // Emptied in the same step as it is read, so that one reminder opens the node once.
  const auto reminder = std::exchange(MessageProcessor::reminder_S2C, std::nullopt);
  NodeManager::Open("UserRestReminderNode", reminder.value_or(0));
}

// Unless the user is in the middle of something.
void TryRestReminder(const Node* top) {
  // A top node such as TrainInfoNode can hold the reminder back. It then stays stored and gets
  // another chance when a panel is entered or the main panel is on top again.
  if (!MessageProcessor::reminder_S2C || (top && top->KeepsRestReminder())) return;
  if (const auto& isBusy = MessageProcessor::isUserBusy; isBusy && isBusy()) return;
  OpenRestReminder();
}

void OnBackAtPanel(Node& top) {
  // Being back at the main panel is enough: neither isUserBusy nor KeepsRestReminder is asked
  // here.
  if (MessageProcessor::reminder_S2C && top.IsMainPanel()) OpenRestReminder();
}

void RequestUserRestReminderS2C(const wire::Msg_S2C& msg) {
  if (!msg.has_request_user_rest_reminder_s2c()) return;
  // Stored before it is tried, so that it is kept if the user is busy. A newer reminder replaces
  // one that is still held.
  MessageProcessor::reminder_S2C = msg.request_user_rest_reminder_s2c().minutes();
  TryRestReminder(NodeManager::GetLastNode(true));
}

void RequestAnnualReportDataS2C(const wire::Msg_S2C& msg) {
  // An answer, which the open report waits for.
  if (msg.request_annual_report_data_s2c().send_type()) return PassOn(msg);
  // Set anew by each notice: with a listener it becomes false and the event does the work, without
  // one it stays true for whoever looks later.
  MessageProcessor::reportData_S2C = MessageProcessor::annualReport.IsEmpty();
  MessageProcessor::annualReport();
}
}  // namespace

void MessageProcessor::CommonMessageEventBind() {
  const std::pair<wire::ProtoId, void (*)(const wire::Msg_S2C&)> handlers[] = {
      {wire::KICK_OFFLINE_S2C, KickOffline},
      {wire::SYSTEM_ERROR_S2C, SystemErrorHandle},
      {wire::SERVER_MAINTAIN_TIP_S2C, ServerMaintainTip},
      {wire::GET_BRAIN_VALUE_S2C, PassOn},
      {wire::SIGN_INFO_S2C, PassOn},
      {wire::NOTICE_S2C, PassOn},
      {wire::GET_TRAINING_REMINDER_S2C, PassOn},
      {wire::GET_OTHER_USER_INFO_S2C, GetOtherUserInfo},
      {wire::SHARE_SUCCESS_S2C, PassOn},
      {wire::GET_SHARE_DATA_S2C, ShareData},
      {wire::RESET_USER_INFO_S2C, ReserUserInfo},
      {wire::REQUEST_UN_LOOK_SYSTEM_MESSAGE_COUNT_S2C, PassOn},
      {wire::REQUEST_WEEKLY_PUBLICATION_S2C, PassOn},
      {wire::REQUEST_IMMESSAGE_USER_OPTION_S2C, RequestShieldOrNotS2C},
      {wire::REQUEST_USER_REST_REMINDER_S2C, RequestUserRestReminderS2C},
      {wire::REQUEST_ANNUAL_REPORT_DATA_S2C, RequestAnnualReportDataS2C},
      {wire::REQUEST_ADDRESS_DETAIL_S2C, PassOn},
      {wire::REQUEST_TRAIN_INFO_S2C, PassOn},
      {wire::REQUEST_GALLERY_S2C, PassOn},
      {wire::ADD_GALLERY_IMAGE_S2C, PassOn},
      {wire::DELETE_GALLERY_IMAGE_S2C, PassOn},
      {wire::GAME_COMMENT_LIKE_S2C, PassOn},
      {wire::COMMENT_REPLY_LIKE_S2C, PassOn},
      {wire::COMMON_RESULT_S2C, PassOn},
  };
  // Bound to the lasting stage and not to a page, so the handlers don't end with one.
  for (const auto& [id, handler] : handlers)
    MessageEventPoolManager::AddMessageListener(id, Bind(&Stage::Lasting(), handler));
  ServerMessages::ServeScripts();
  // Entering a panel offers a held reminder only if the panel and the user's activity allow it.
  UIEvents::panelEntered.Add(&Stage::Lasting(), [](Node& panel) { TryRestReminder(&panel); });
  UIEvents::panelOnTopAgain.Add(&Stage::Lasting(), OnBackAtPanel);
}
