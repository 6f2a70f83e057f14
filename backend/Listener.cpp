/*
 * Listens on the loopback address and passes each accepted connection's file to the callback,
 * which owns it from then on. Opening and closing change the loop's watches, so both belong on its
 * thread.
 */
#include "backend/Listener.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>

namespace backend {

Listener::Listener(Loop& loop, int port, std::function<void(int)> taken)
    : loop_(loop), port_(port), taken_(std::move(taken)) {
  Open();
}

void Listener::Open() {
  if (file_ >= 0) return;
  const int file = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
  const int yes = 1;
  ::setsockopt(file, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port_))};
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  if (::bind(file, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(file, 64) != 0 ||
      ::getsockname(file, reinterpret_cast<sockaddr*>(&address), &size) != 0) {
    // Kept first, since `close` may overwrite `errno`.
    const int reason = errno;
    ::close(file);
    throw std::system_error(reason, std::system_category(), "port " + std::to_string(port_));
  }
  file_ = file;
  // Replaces port 0 by the one the system chose, so that a later `Open()` asks for the same one
  // again.
  port_ = ntohs(address.sin_port);
  loop_.Watch(file_, POLLIN, [this](short) {
    const int taken = ::accept4(file_, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK);
    if (taken >= 0) taken_(taken);
  });
}

void Listener::Close() {
  if (file_ < 0) return;
  // Ends the watch before the system can give the same number to another file.
  loop_.Unwatch(file_);
  ::close(file_);
  file_ = -1;
}

}  // namespace backend
