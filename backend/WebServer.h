#pragma once
#include <functional>
#include <optional>
#include <string>
#include <unordered_map>

#include "backend/Listener.h"
#include "backend/Troubles.h"
#include "backend/WebRequest.h"

struct MHD_Connection;
struct MHD_Daemon;

namespace backend {

// HTTP for programs on this machine: whole replies and byte ranges of them, and every way to
// misbehave. What is answered is decided by the function that it gets.
class WebServer {
 public:
  using Answer = std::function<WebReply(const WebRequest&)>;
  // All is answered at both ports; no second one when it is 0.
  WebServer(Loop& loop, Troubles& troubles, int port, int secondPort, Answer answer);
  ~WebServer();

  int Port() const { return listener_.Port(); }
  // While not reachable, it looks as if nothing ran here.
  void SetReachable(bool reachable);

 private:
  struct Exchange;
  void Accept(int file);
  int Take(Exchange& exchange, MHD_Connection* connection);
  int Reply(Exchange& exchange, MHD_Connection* connection);
  // Lets the clock go on while an answer is on hold, and takes it up again.
  void Hold(Exchange& exchange, MHD_Connection* connection);
  void Resume(uint64_t number);

  Loop& loop_;
  Troubles& troubles_;
  Answer answer_;
  bool reachable_ = true;
  uint64_t lastNumber_ = 0;
  std::unordered_map<uint64_t, std::pair<MHD_Connection*, std::string>> held_;  // and clock marks
  Listener listener_;
  std::optional<Listener> second_;
  MHD_Daemon* daemon_;
  int files_;  // all its connections as one file to wait for
};

}  // namespace backend
