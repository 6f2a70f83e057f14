#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "backend/Listener.h"
#include "backend/Troubles.h"
#include "engine/Clock.h"
#include "engine/services/LocalLink.h"
#include "net/protocol/common.pb.h"

namespace wire {
class Msg_C2S;
class Msg_S2C;
}  // namespace wire

namespace backend {

// What says that a request has failed, whichever it was.
wire::Msg_S2C ErrorReply(wire::ErrorCode code);
// What ends the session of a device whose user has signed in on another one, and why.
inline constexpr const char* kElsewhere = "net.elsewhere";
wire::Msg_S2C ElsewhereReply();

// The socket half: frames of a length and a message, many connections, and every way to misbehave.
// What is answered is decided by the function that it gets.
class GameServer {
 public:
  using Replies = std::vector<wire::Msg_S2C>;
  // Gets each request, and adds its user to the connection.
  using Answers = std::function<Replies(const wire::Msg_C2S&, int64_t& user)>;
  GameServer(Loop& loop, Troubles& troubles, int port, Answers answer);
  ~GameServer();

  int Port() const { return listener_.Port(); }
  void SetReachable(bool reachable);
  bool IsInUse() const { return !connections_.empty(); }
  // To all connections of a user, or of every user when it is 0.
  void Push(const wire::Msg_S2C& message, int64_t user = 0);
  // Each has a number of its own; 0 when the user has none.
  uint64_t ConnectionOf(int64_t user) const;
  // When the newest one began, in Unix milliseconds; 0 when the user has none.
  int64_t ConnectedSince(int64_t user) const;

 private:
  struct Connection {
    int file;
    engine::LocalLink link;
    int64_t began = engine::Clock::UnixMillis();
    int64_t user = 0;
    double heldUntil = 0;
    std::string in, out;
    bool endsAfterOut = false;
  };
  void Take(int file);
  void Read(uint64_t number);
  void Request(uint64_t number, std::string_view bytes);
  void Answer(uint64_t number, const wire::Msg_C2S& request);
  void SendInTurn(uint64_t number, const Replies& replies, double delay = 0);
  void Send(uint64_t number, const Replies& replies, bool cut = false);
  void Flush(uint64_t number);
  void End(uint64_t number);

  Loop& loop_;
  Troubles& troubles_;
  Answers answer_;
  uint64_t lastNumber_ = 0;
  std::map<uint64_t, Connection> connections_;
  Listener listener_;
};

}  // namespace backend
