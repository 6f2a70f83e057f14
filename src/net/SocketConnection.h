#pragma once
#include <atomic>
#include <chrono>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

#include "engine/services/LocalLink.h"
#include "net/FrameReader.h"
#include "net/protocol/Messages.h"

// One connection to the game server, from the attempt to its end. A thread of its own, the only one
// that touches the socket, connects, encodes, writes, reads and decodes; it sleeps when there is
// nothing to do. What it has to tell arrives on the main thread, in order, and never after `Close`.
// Into a line that has fallen silent it writes nothing more: requests wait here instead of getting
// lost on their way.
class SocketConnection : public std::enable_shared_from_this<SocketConnection> {
 public:
  using Request = std::shared_ptr<const wire::Msg_C2S>;
  struct Events {
    // The outcome of the attempt, at the latest after five seconds.
    std::function<void(bool connected)> opened;
    std::function<void(std::shared_ptr<const wire::Msg_S2C>)> received;
    // The other side has ended it, or the network has. Only after a good `opened`.
    std::function<void()> lost;
  };

  explicit SocketConnection(Events events);
  ~SocketConnection();
  void Open(const std::string& ip, int port);
  // They go out in this order.
  void Send(Request request);
  // False when it is on its way already.
  bool TakeBack(const Request& request);
  // Requests wait because earlier ones don't arrive.
  bool HasFallenSilent();
  // Gives back the requests that have not wholly gone out, oldest first. A request that has gone
  // out may have been carried out and must not be sent again.
  std::deque<Request> Close();

 private:
  struct Waiting;
  void Run(const std::string& ip, int port);
  int Connect(const std::string& ip, int port);
  // False when the connection is at its end. What is there is read, as a rule not all at once: a
  // server that never pauses must not keep the requests waiting.
  bool Read(int file, size_t most = 64 << 10);
  bool Write(int file);
  // Begins with the next request, if there is one and the way is free for it.
  bool BeginFrame(int file);
  // Whether what was written some time ago has still not arrived.
  bool IsSilent(int file);
  // With `lock_` held: nothing goes out for now, or any more, and the clock doesn't wait for it.
  void Halt(bool halts);
  // Waits for one of the events, or for `Close` and `Send`; gives what has happened to the file.
  short Wait(int file, short events, int milliseconds);
  void Tell(std::function<void(SocketConnection&)> what);
  void Ring();

  Events events_;
  const uint64_t place_;
  const int bell_;
  std::thread thread_;
  std::atomic<bool> closing_ = false;

  std::mutex lock_;
  std::deque<Waiting> waiting_;
  bool halts_ = false;

  // Of the thread.
  engine::LocalLink link_;
  FrameReader reader_;
  std::string frame_;  // of the first one that waits
  size_t written_ = 0;
  uint64_t all_ = 0;  // bytes in all frames so far
  struct OnTheWay {
    uint64_t end;  // of the frame's last byte
    std::chrono::steady_clock::time_point since;
  };
  std::deque<OnTheWay> onTheWay_;
  bool isLeft_ = false, isSilent_ = false;
};
