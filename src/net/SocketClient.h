#pragma once
#include <deque>
#include <memory>
#include <string>

#include "engine/Engine.h"
#include "net/SocketConnection.h"

// The app's one line to the game server, there from the login to the logout. It keeps alive, comes
// back by itself after a failure, and hands received messages to the handlers, one a frame.
// Requests wait here while there is no connection; those that have not gone out are the first on
// the next one, in their order, and none is ever sent twice.
//
//   SocketClient::Instance().Init(address, port, Bind(this, &LoginPage::OnConnected));
class SocketClient : public Component {
  COMPONENT(SocketClient, Component)
 public:
  // Made at first use.
  static SocketClient& Instance();
  static bool GetSocketClient();

  // Begins anew at this address and reports whether the connection stands, without a word to the
  // user. No report comes when it is closed before.
  void Init(const std::string& ip, int port, Callback<bool> result);
  // Only for `MessageProcessor`.
  void AddSendMessageQueue(SocketConnection::Request c2s, bool isPrevent, float delayLoadingTime);
  // False when it has gone out, or begun to.
  bool TakeBack(const SocketConnection::Request& request);
  // Received, but not yet handed over.
  bool HasMessages() const { return !allPackages.empty(); }
  // Stays closed until the app is woken or `Init` is called.
  void CloseSocket();
  // The end of the client; requests that wait are dropped.
  void DestroySocket();
  void ActivationThread();
  void CreateHeart();
  bool IsConnected() const { return state_ == State::Connected; }
  // Begins to reconnect, unless that is under way.
  void ToReconnect();
  void OpenTipNetError();
  void ConnectLose(bool isReconnect);

  void OnWake() override;
  void OnFrame() override;
  void OnDestroy() override;

  std::string ip;
  int port = 0;
  bool isReconnecting = false;
  int reconnectCount = 0;

 private:
  enum class State { Closed, Connecting, Connected, Lost };
  void Connect();
  void OnOpened(bool connected);
  void SendWaiting();
  // A device that slept has a connection of which only this end is left. What is written to it is
  // lost, so it is given up before.
  void NoticeSleep();
  // Keeps the requests that have not gone out.
  void Disconnect();
  // Heartbeats must not pile up while nothing goes out.
  void KeepOneHeart();
  void GiveUp(std::string_view textId);
  Routine AddHeartPackage();
  Routine Reconnect();
  Routine RestBetweenAttempts();
  Routine CheckReconnectEnvironment();

  State state_ = State::Closed;
  double lastAwake_ = 0;
  double lastHeard_ = Clock::RealTime();
  double restsUntil_ = 0;  // a line that breaks before isn't replaced at once
  std::shared_ptr<SocketConnection> mSocket;
  std::deque<SocketConnection::Request> tempSendList;
  std::deque<std::shared_ptr<const wire::Msg_S2C>> allPackages;
  Callback<bool> result_;
  Routine heart, reconnect_;
};
