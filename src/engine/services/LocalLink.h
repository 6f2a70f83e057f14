#pragma once
#include <memory>

namespace engine {

// A socket connection whose two ends may lie in one process, as the driver has it with its back
// end. In a stepped run no time passes while something that one end has sent is not yet dealt with
// at the other. Both ends make one for the same connection; when the server is elsewhere, nothing
// is counted.
//
//   link.Sent();    before a message is written
//   link.Taken();   after a received one is dealt with: what follows from it is posted or sent
//
// A server that answers only later takes the request at once and makes its answer an `Activity`
// when the moment has come. A client reads on while the app sleeps, and keeps what it got. Whoever
// sees or causes the end of the connection lets go of the link. Callable from every thread.
class LocalLink {
 public:
  enum Side { Client, Server };
  LocalLink() = default;
  // The ports are the one that the server listens at, and the client's own.
  LocalLink(Side side, int serverPort, int clientPort);
  LocalLink(LocalLink&&) = default;
  LocalLink& operator=(LocalLink&& other);
  ~LocalLink() { End(); }

  void Sent();
  void Taken();
  void End();

  // A server in this process says so before it listens, and when it is gone.
  static void Announce(int serverPort);
  static void Withdraw(int serverPort);

 private:
  struct Connection;
  Side side_ = Client;
  std::shared_ptr<Connection> connection_;
};

}  // namespace engine
