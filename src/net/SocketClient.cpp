#include "net/SocketClient.h"

#include <algorithm>
#include <utility>

#include "engine/services/Web.h"
#include "foundation/EternalGameObject.h"
#include "foundation/LogUtils.h"
#include "foundation/NetWorkConfigUtils.h"
#include "net/AwaitedReplies.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "ui/LoadingPnl.h"
#include "ui/NodeManager.h"
#include "ui/TipItem.h"

EXPOSE(SocketClient, ip, port, isReconnecting, reconnectCount, CloseSocket, DestroySocket,
       ActivationThread, CreateHeart, IsConnected, ToReconnect, OpenTipNetError, ConnectLose,
       Instance, GetSocketClient)

namespace {
constexpr double kHeartSeconds = 5;
constexpr int kSilentHearts = 3;
constexpr int kAttempts = 3, kNetworkChecks = 4;
constexpr double kBetweenAttempts = 5, kBetweenChecks = 3, kShortLife = 10;
constexpr double kLongestPause = 60, kLongestInPlay = 15, kByChance = 0.15;
constexpr double kLongestSleep = 20;

Ref<SocketClient> instance;

bool IsHeart(const SocketConnection::Request& request) {
  return request->proto_id() == wire::SYSTEM_HEART;
}

bool IsPlaying() { return MessageProcessor::isUserBusy && MessageProcessor::isUserBusy(); }

// Who plays, is measured or rests is left alone: no overlay, no alert, only one attempt after the
// other. What the server has to know waits.
bool IsUserBusy() { return IsPlaying() || NodeManager::GetNode("RestRootNode"); }

// Says, whenever it is asked, whether who is busy now has finished.
auto WhetherFree() {
  return [wasBusy = IsUserBusy()] { return wasBusy && !IsUserBusy(); };
}

double LongestPause() { return IsPlaying() ? kLongestInPlay : kLongestPause; }

// When to try again after such a pause. All phones wait for a server that is being mended, and must
// not come at the same moment.
double After(double pause) {
  return Clock::RealTime() + pause * (1 - kByChance * Random::Main().Value());
}

enum class Server { Asked, Runs, Maintained, Silent };

std::shared_ptr<const Server> AskServer(
    void (*ask)(Callback<bool>, Action) = NetWorkConfigUtils::CheckServerStatus) {
  const auto answer = std::make_shared<Server>(Server::Asked);
  const auto hear = [answer](bool isMaintained) {
    *answer = isMaintained ? Server::Maintained : Server::Runs;
  };
  SceneObject* lasting = &Stage::Lasting();
  ask(Bind(lasting, hear), Bind(lasting, [answer] { *answer = Server::Silent; }));
  return answer;
}

// Asks for it less and less often. Ends before that when who was busy no longer is.
Routine WaitForServer() {
  const std::string status = NetWorkConfigUtils::HttpGetServerStatusUrl();
  const auto isFree = WhetherFree();
  for (double pause = kBetweenChecks;; pause = std::min(2 * pause, LongestPause())) {
    double next = After(pause);
    do {
      co_await Until([=] { return isFree() || Clock::HasCome(next); });
      next = Clock::RealTime() + kBetweenChecks;
    } while (!isFree() && !Web::HasNetwork(status));
    if (isFree()) co_return;
    const auto server = AskServer(NetWorkConfigUtils::AskServerStatus);
    co_await Until([=] { return isFree() || *server != Server::Asked; });
    if (isFree() || *server == Server::Runs) co_return;
  }
}

// Runs on the alert, so that it ends when that is answered.
Routine ReturnWithServer(std::string ip, int port) {
  co_await WaitForServer();
  SocketClient& client = SocketClient::Instance();
  client.ip = ip;
  client.port = port;
  client.ActivationThread();
  TipManager::CloseTipByType(TipType::AlertTip);
}
}  // namespace

SocketClient& SocketClient::Instance() {
  return instance ? *instance : Stage::Manager<SocketClient>();
}

bool SocketClient::GetSocketClient() { return static_cast<bool>(instance); }

void SocketClient::OnWake() {
  instance = this;
  EternalGameObject::hasSocket = GetSocketClient;
  EternalGameObject::closeSocket = [] {
    if (instance) instance->CloseSocket();
  };
  EternalGameObject::wakeSocket = [] {
    if (!instance) return;
    instance->CreateHeart();
    instance->ActivationThread();
  };
}

void SocketClient::DestroySocket() { Host().Destroy(); }

void SocketClient::OnDestroy() {
  CloseSocket();
  tempSendList.clear();
  allPackages.clear();
  instance = nullptr;
  // No answer will take it away.
  LoadingPnl::CloseLoading();
  MessageProcessor::DropHeldNotices();
}

// ---- The connection

void SocketClient::Init(const std::string& newIp, int newPort, Callback<bool> result) {
  if (newIp.empty() || newPort == 0) return result(false);
  CloseSocket();
  ip = newIp;
  port = newPort;
  tempSendList.clear();
  allPackages.clear();
  result_ = std::move(result);
  Connect();
}

void SocketClient::Connect() {
  state_ = State::Connecting;
  mSocket = std::make_shared<SocketConnection>(
      SocketConnection::Events{.opened = [this](bool connected) { OnOpened(connected); },
                               .received =
                                   [this](std::shared_ptr<const wire::Msg_S2C> message) {
                                     reconnectCount = 0;
                                     lastHeard_ = Clock::RealTime();
                                     allPackages.push_back(std::move(message));
                                   },
                               .lost =
                                   [this] {
                                     Disconnect();
                                     state_ = State::Lost;
                                   }});
  mSocket->Open(ip, port);
}

void SocketClient::OnOpened(bool connected) {
  if (connected) {
    LogUtils::Log("建立连接成功!", true);
    state_ = State::Connected;
    lastAwake_ = Clock::BootTime();
    CreateHeart();
    AwaitedReplies::Instance().DropSent();
    SendWaiting();
  } else {
    Disconnect();
    // Nothing to come back to.
    if (!isReconnecting) ip.clear();
  }
  std::exchange(result_, nullptr)(connected);
}

void SocketClient::CloseSocket() {
  LogUtils::Log("关闭Socket", true);
  reconnect_.Stop();
  isReconnecting = false;
  reconnectCount = 0;
  result_ = nullptr;
  Disconnect();
}

void SocketClient::Disconnect() {
  state_ = State::Closed;
  const auto socket = std::exchange(mSocket, nullptr);
  if (!socket) return;
  auto unsent = socket->Close();
  tempSendList.insert(tempSendList.begin(), std::move_iterator(unsent.begin()),
                      std::move_iterator(unsent.end()));
  KeepOneHeart();
}

void SocketClient::ActivationThread() {
  if (state_ == State::Closed && !isReconnecting && !ip.empty()) state_ = State::Lost;
  SendWaiting();
}

// ---- Messages

void SocketClient::AddSendMessageQueue(SocketConnection::Request c2s, bool isPrevent,
                                       float delayLoadingTime) {
  if (isPrevent) LoadingPnl::OpenLoadingPnl({}, delayLoadingTime);
  LogUtils::Log("添加消息到发送队列：" + wire::ProtoId_Name(c2s->proto_id()));
  tempSendList.push_back(std::move(c2s));
  SendWaiting();
}

bool SocketClient::TakeBack(const SocketConnection::Request& request) {
  return std::erase(tempSendList, request) > 0 || (mSocket && mSocket->TakeBack(request));
}

void SocketClient::NoticeSleep() {
  const double now = Clock::BootTime(), before = std::exchange(lastAwake_, now);
  if (state_ != State::Connected || now - before < kLongestSleep) return;
  reconnectCount = 0;
  restsUntil_ = 0;
  Disconnect();
  state_ = State::Lost;
}

void SocketClient::SendWaiting() {
  NoticeSleep();
  if (state_ != State::Connected || EternalGameObject::runInBackground) return;
  for (auto& request : tempSendList) mSocket->Send(std::move(request));
  tempSendList.clear();
}

void SocketClient::KeepOneHeart() {
  bool found = false;
  std::erase_if(tempSendList, [&](const SocketConnection::Request& each) {
    return IsHeart(each) && std::exchange(found, true);
  });
}

void SocketClient::OnFrame() {
  NoticeSleep();
  if (EternalGameObject::runInBackground) return;
  if (allPackages.empty()) {
    // Not before: the last thing that the server said may be why it hung up.
    if (state_ == State::Lost && !isReconnecting) ToReconnect();
    return;
  }
  const auto message = std::move(allPackages.front());
  allPackages.pop_front();
  if (message->proto_id() != wire::SYSTEM_HEART) LoadingPnl::MessageCame();
  MessageProcessor::AnalysisMessage(*message);
}

void SocketClient::CreateHeart() {
  heart.Stop();
  heart = Start(AddHeartPackage());
}

Routine SocketClient::AddHeartPackage() {
  for (int silent = 0;;) {
    co_await RealSeconds(kHeartSeconds);
    // One that never goes out must not have a place in the line.
    if (std::ranges::none_of(tempSendList, IsHeart))
      MessageProcessor::SendMessage(wire::SYSTEM_HEART, false, 0.5f);
    silent = IsConnected() && mSocket->HasFallenSilent() ? silent + 1 : 0;
    if (silent < kSilentHearts) continue;
    // In a tunnel the user keeps what is open. The line is given up for a new one as soon as there
    // can be one.
    const auto server = AskServer();
    co_await Until([server] { return *server != Server::Asked; });
    if (*server == Server::Silent || !IsConnected() || !mSocket->HasFallenSilent()) continue;
    Disconnect();
    state_ = State::Lost;
  }
}

// ---- Coming back

void SocketClient::ToReconnect() {
  LogUtils::Log("正在尝试发起重连", true);
  if (std::exchange(isReconnecting, true)) return;
  reconnect_ = Start(Reconnect());
}

Routine SocketClient::Reconnect() {
  // The count begins anew once the server has said something: one that takes each connection and
  // hangs up at once is not there. One that answers first gets the same rests.
  while (reconnectCount < kAttempts) {
    if (reconnectCount > 0 || Clock::RealTime() < restsUntil_) co_await RestBetweenAttempts();
    reconnectCount = IsUserBusy() ? 1 : reconnectCount + 1;
    LogUtils::Log("正在尝试重连", true);
    if (!IsUserBusy()) LoadingPnl::OpenLoadingPnl({}, 0.5f);
    Disconnect();
    co_await CheckReconnectEnvironment();
    if (!IsAlive()) co_return;
    restsUntil_ = Clock::RealTime() + kShortLife;
    Connect();
    co_await Until([this] { return state_ != State::Connecting; });
    if (state_ == State::Closed) continue;
    isReconnecting = false;
    LoadingPnl::CloseLoading();
    // Open panels fetch their data again.
    EternalGameObject::Instance().onApplicationFocusListener(true);
    co_return;
  }
  isReconnecting = false;
  reconnectCount = 0;
  OpenTipNetError();
}

// Who is busy needs no line at once: the longer it has been gone, the longer the server is left
// alone, which may run and take nobody.
Routine SocketClient::RestBetweenAttempts() {
  const double gone = Clock::RealTime() - lastHeard_;
  const double next = IsUserBusy() ? After(std::min(gone, LongestPause())) : 0;
  const auto isFree = WhetherFree();
  co_await RealSeconds(kBetweenAttempts);
  co_await Until([=] { return isFree() || Clock::HasCome(next); });
}

Routine SocketClient::CheckReconnectEnvironment() {
  const std::string status = NetWorkConfigUtils::HttpGetServerStatusUrl();
  for (int failed = 0;;) {
    bool isOffline = !Web::HasNetwork(status);
    Server answer = Server::Silent;
    if (!isOffline) {
      const auto server = AskServer();
      co_await Until([server] { return *server != Server::Asked; });
      answer = *server;
      // The network may have gone meanwhile.
      isOffline = answer == Server::Silent && !Web::HasNetwork(status);
    }
    if (answer == Server::Runs) co_return;
    if (IsUserBusy()) {
      co_await WaitForServer();
      if (IsUserBusy()) co_return;
      continue;
    }
    if (!isOffline || ++failed == kNetworkChecks) {
      GiveUp(isOffline ? "100100027" : answer == Server::Maintained ? "150500050" : "150500340");
      co_return;
    }
    co_await RealSeconds(kBetweenChecks);
  }
}

// Whoever can't be connected keeps what is open: the alert goes by itself when the server is there
// again, and says so where the text alone would ask to come back later.
void SocketClient::GiveUp(std::string_view textId) {
  const std::string address = ip;
  const int gate = port;
  DestroySocket();
  LoginSession::Alert(std::string(textId) + ".goesOn", [] {
    if (!instance || instance->ip.empty()) LoginSession::SignInAgain();
  });
  if (TipItem* alert = TipManager::GetCurrentShowTip())
    (void)Routines::Start(ReturnWithServer(address, gate), alert->Host());
}

void SocketClient::OpenTipNetError() {
  LoginSession::Alert("450100056", LoginSession::SignInAgain);
}

void SocketClient::ConnectLose(bool isReconnect) {
  if (isReconnect) return;
  OpenTipNetError();
  CloseSocket();
}
