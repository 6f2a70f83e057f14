/*
 * Runs one TCP connection on a thread of its own, with a non-blocking socket and `poll`. The main
 * thread puts requests into `waiting_` under `lock_` and rings an eventfd; the loop in `Run`
 * wakes, writes them one frame at a time, reads and decodes what has come, and posts each event
 * back through `Tell`. A request stays at the front of `waiting_` until its last byte is written,
 * so `Close` can give back whatever has not wholly gone out. The object must be held by a
 * `shared_ptr`, or `Tell` reaches nobody.
 */
#include "net/SocketConnection.h"

#include <arpa/inet.h>
#include <linux/sockios.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstring>

#include "engine/services/Activity.h"
#include "engine/services/Jobs.h"
#include "foundation/LogUtils.h"
#include "net/ProtobufSerilizer.h"
#include "net/protocol/wrappers.pb.h"

namespace {
constexpr int kConnectMilliseconds = 5000;
// Nothing more is written while earlier bytes have been on their way for this long. That delays
// nothing: the other side can't read on before they have arrived.
constexpr std::chrono::milliseconds kLongestWay{500};
// While the line is silent `POLLOUT` isn't asked for, so a late confirmation wakes nobody; the
// thread looks for it this often.
constexpr int kBetweenLooks = 100;  // milliseconds
constexpr size_t kPackageMaxLength = 1024;

// The length counts the message without itself: 10 bytes of message make a frame of 14.
std::string BuildPackage(std::string_view message) {
  const int length = static_cast<int>(message.size());
  auto buffer = ProtobufByteBuffer::Allocate(4 + length);
  buffer.WriteInt(length);
  buffer.WriteBytes(message);
  return buffer.GetBytes();
}
}  // namespace

struct SocketConnection::Waiting {
  Request request;
  // Until it has gone out, or can't any more.
  std::unique_ptr<engine::Activity> inHand;
  // Set under `lock_` when the thread takes the request up. `TakeBack` then leaves it in place,
  // because `Write` removes the front entry once the frame is out.
  bool hasBegun = false;
};

SocketConnection::SocketConnection(Events events)
    : events_(std::move(events)),
      place_(engine::Jobs::TakePlace()),
      bell_(::eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {}

SocketConnection::~SocketConnection() {
  // The thread must have ended before its bell is closed, since it polls it.
  Close();
  ::close(bell_);
}

// Rings are counted until `Wait` reads them, so one that comes before `poll` still wakes it.
void SocketConnection::Ring() { ::eventfd_write(bell_, 1); }

void SocketConnection::Open(const std::string& ip, int port) {
  engine::Activity::Begin();
  thread_ = std::thread([this, ip, port] { Run(ip, port); });
}

void SocketConnection::Send(Request request) {
  std::lock_guard hold(lock_);
  waiting_.push_back({std::move(request), halts_ ? nullptr : std::make_unique<engine::Activity>()});
  // The thread goes on by itself while something is left.
  if (waiting_.size() == 1) Ring();
}

bool SocketConnection::TakeBack(const Request& request) {
  std::lock_guard hold(lock_);
  return std::erase_if(
      waiting_, [&](const Waiting& each) { return each.request == request && !each.hasBegun; });
}

bool SocketConnection::HasFallenSilent() {
  std::lock_guard hold(lock_);
  return halts_;
}

// The order matters: without events, calls already posted find nothing to run; `closing_` is set
// before the ring, so the woken thread sees it; and after the join `waiting_` needs no lock. A
// second call finds nothing left to do.
std::deque<SocketConnection::Request> SocketConnection::Close() {
  events_ = {};
  closing_ = true;
  Ring();
  if (thread_.joinable()) thread_.join();
  std::deque<Request> left;
  for (Waiting& each : waiting_) left.push_back(std::move(each.request));
  waiting_.clear();
  return left;
}

void SocketConnection::Tell(std::function<void(SocketConnection&)> what) {
  engine::Jobs::Post(
      [self = weak_from_this(), what = std::move(what)] {
        // The lock also keeps the connection alive while a handler lets go of the last other
        // reference to it.
        if (const auto connection = self.lock()) what(*connection);
      },
      place_);
}

// ---- On the thread

void SocketConnection::Run(const std::string& ip, int port) {
  const int file = Connect(ip, port);
  Tell([opened = file >= 0](SocketConnection& self) {
    // It may be replaced while it runs.
    if (const auto event = self.events_.opened) event(opened);
  });
  engine::Activity::End();

  // Requests may have been queued during `Connect`, whose `Wait` used up their ring, so the line
  // is looked at before the first sleep.
  bool stands = file >= 0 && Write(file);
  while (stands && !closing_) {
    const short happened =
        Wait(file, isLeft_ && !isSilent_ ? POLLIN | POLLOUT : POLLIN, isLeft_ ? kBetweenLooks : -1);
    // Anything but `POLLOUT` goes to `Read`, hang-ups and errors too, since `recv` tells what they
    // are. After a timeout or a ring only `Write` has work.
    stands = (!(happened & ~POLLOUT) || Read(file)) && Write(file);
  }
  if (file >= 0 && !closing_) {
    Tell([](SocketConnection& self) {
      if (const auto event = self.events_.lost) event();
    });
  }

  link_.End();
  if (file >= 0) ::close(file);
  std::lock_guard hold(lock_);
  // Requests that are left, or still come, hold no `Activity` from here on.
  Halt(true);
}

void SocketConnection::Halt(bool halts) {
  halts_ = halts;
  for (Waiting& each : waiting_)
    if (halts) each.inHand = nullptr;
}

short SocketConnection::Wait(int file, short events, int milliseconds) {
  pollfd files[] = {{file, events, 0}, {bell_, POLLIN, 0}};
  ::poll(files, 2, milliseconds);
  // One read takes all rings at once, and without a ring it returns immediately, as the bell
  // doesn't block.
  eventfd_t rings;
  ::eventfd_read(bell_, &rings);
  return files[0].revents;
}

int SocketConnection::Connect(const std::string& ip, int port) {
  sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port))};
  const int file = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
  const auto fail = [&](const char* reason) {
    LogUtils::Log(std::string("Connecting failed: ") + reason, true);
    if (file >= 0) ::close(file);
    return -1;
  };
  if (file < 0) return fail(std::strerror(errno));
  // The range is checked because the cast above would turn port 70000 into 4464. Only a numeric
  // IPv4 address is accepted, not a host name.
  if (port <= 0 || port > UINT16_MAX || ::inet_pton(AF_INET, ip.c_str(), &address.sin_addr) != 1)
    return fail("no valid address");
  const int yes = 1;
  ::setsockopt(file, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
  ::setsockopt(file, IPPROTO_TCP, TCP_NOTSENT_LOWAT, &yes, sizeof yes);  // see `BeginFrame`

  if (::connect(file, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0) {
    if (errno != EINPROGRESS) return fail(std::strerror(errno));
    using namespace std::chrono;
    const auto end = steady_clock::now() + milliseconds(kConnectMilliseconds);
    for (auto left = end - steady_clock::now(); !closing_; left = end - steady_clock::now()) {
      if (left <= left.zero()) return fail("no answer");
      // A ring returns 0 here and the rest of the time is waited for again. Rounding up keeps a
      // last 0.4 ms from becoming 0, which would spin.
      if (Wait(file, POLLOUT, static_cast<int>(ceil<milliseconds>(left).count()))) break;
    }
    // Being writable only means that the attempt is over; how it ended is in `SO_ERROR`.
    int reason = 0;
    socklen_t size = sizeof reason;
    ::getsockopt(file, SOL_SOCKET, SO_ERROR, &reason, &size);
    if (closing_ || reason) return fail(closing_ ? "given up" : std::strerror(reason));
  }
  socklen_t size = sizeof address;
  ::getsockname(file, reinterpret_cast<sockaddr*>(&address), &size);
  link_ = engine::LocalLink(engine::LocalLink::Client, port, ntohs(address.sin_port));
  return file;
}

bool SocketConnection::Read(int file, size_t most) {
  char piece[kPackageMaxLength];
  // Stopping at `most` loses nothing: `poll` reports the socket again while bytes remain.
  for (size_t all = 0; all < most && !closing_;) {
    const ssize_t got = ::recv(file, piece, sizeof piece, 0);
    if (got < 0 && errno == EINTR) continue;
    if (got < 0 && errno == EAGAIN) return true;
    if (got <= 0) {
      LogUtils::Log(std::string("The connection has ended: ") +
                        (got == 0 ? "closed by the server" : std::strerror(errno)),
                    true);
      return false;
    }
    all += static_cast<size_t>(got);
    reader_.Add({piece, static_cast<size_t>(got)});
    try {
      // One piece may complete several frames, or none.
      while (const auto bytes = reader_.Next()) {
        const auto message = std::make_shared<wire::Msg_S2C>();
        if (ProtobufSerilizer::DeSerialize(*bytes, *message)) {
          LogUtils::Log("收到消息：" + wire::ProtoId_Name(message->proto_id()));
          Tell([message](SocketConnection& self) {
            if (const auto event = self.events_.received) event(message);
          });
        }
        link_.Taken();
      }
    } catch (const std::exception& failure) {
      LogUtils::LogError(std::string("The server sends nonsense: ") + failure.what());
      return false;
    }
  }
  return true;
}

bool SocketConnection::Write(int file) {
  while (!closing_ && (!frame_.empty() || BeginFrame(file))) {
    // With `MSG_NOSIGNAL` a broken line is an error here, not a signal that ends the process.
    const ssize_t sent =
        ::send(file, frame_.data() + written_, frame_.size() - written_, MSG_NOSIGNAL);
    if (sent < 0 && errno == EINTR) continue;
    if (sent < 0 && errno == EAGAIN) break;
    if (sent < 0) {
      LogUtils::Log(std::string("Sending failed: ") + std::strerror(errno), true);
      Read(file, SIZE_MAX);  // what the server still had to say
      return false;
    }
    written_ += static_cast<size_t>(sent);
    // Of a frame of 14 bytes 5 may go out; the next `send` then starts at byte 5 with 9 left.
    if (written_ < frame_.size()) continue;
    frame_.clear();
    written_ = 0;
    std::lock_guard hold(lock_);
    LogUtils::Log("发送消息成功：" + wire::ProtoId_Name(waiting_.front().request->proto_id()));
    waiting_.pop_front();
  }
  std::lock_guard hold(lock_);
  isLeft_ = !waiting_.empty();
  // Both flags steer the next `Wait` in `Run`.
  isSilent_ = isLeft_ && IsSilent(file);
  Halt(isSilent_);
  return true;
}

bool SocketConnection::BeginFrame(int file) {
  int unsent = 0;  // still with the system, where it would be lost with the connection
  ::ioctl(file, SIOCOUTQNSD, &unsent);
  // While the system holds unsent bytes the next request stays here, where `Close` can still give
  // it back.
  if (unsent > 0 || IsSilent(file)) return false;
  while (frame_.empty()) {
    Request request;
    {
      std::lock_guard hold(lock_);
      if (waiting_.empty()) return false;
      waiting_.front().hasBegun = true;
      // A shared reference is taken so that encoding runs without the lock. A request that can't
      // be encoded is dropped and the next one tried.
      request = waiting_.front().request;
    }
    if (const auto bytes = ProtobufSerilizer::Serialize(*request)) {
      frame_ = BuildPackage(*bytes);
    } else {
      std::lock_guard hold(lock_);
      waiting_.pop_front();
    }
  }
  link_.Sent();
  all_ += frame_.size();
  onTheWay_.push_back({all_, std::chrono::steady_clock::now()});
  return true;
}

bool SocketConnection::IsSilent(int file) {
  int left = 0;  // that the other side has not confirmed
  ::ioctl(file, SIOCOUTQ, &left);
  // With frames of 14 and 20 bytes `all_` is 34. If 5 bytes of the second are written and 3
  // unconfirmed, 34 - 15 - 3 = 16 have arrived: the first frame is done, and the age of the second
  // decides.
  const uint64_t arrived = all_ - (frame_.size() - written_) - static_cast<uint64_t>(left);
  while (!onTheWay_.empty() && onTheWay_.front().end <= arrived) onTheWay_.pop_front();
  return !onTheWay_.empty() &&
         std::chrono::steady_clock::now() - onTheWay_.front().since >= kLongestWay;
}
