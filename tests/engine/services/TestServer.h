/*
 * Runs a small HTTP or HTTPS server inside the test process. One thread accepts connections and
 * starts another for each, which gathers a request, hands it to the test's answer function and
 * sends what that function gives it. The answer runs on these threads, so whatever it shares with
 * the test needs a lock or an atomic. The destructor waits for all of them, so an answer must not
 * block for good.
 */
#pragma once
#include <netinet/in.h>
#include <openssl/ssl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A web server on this machine that answers as a test tells it, also wrongly. Every connection has
// a thread; when the answer returns, the connection is closed, unless it is to be kept.
class TestServer {
 public:
  struct Request {
    std::string head, body;
    std::function<void(std::string_view)> send;

    std::string Header(const std::string& name) const {
      // The line break before the name keeps the request line and the middles of other names from
      // matching. Upper and lower case count.
      const size_t at = head.find("\r\n" + name + ": ");
      if (at == head.npos) return "";
      const size_t from = at + name.size() + 4;
      // For the last header no line break is found; the count is then huge and substr takes all
      // that is left.
      return head.substr(from, head.find("\r\n", from) - from);
    }
    // Each line in headers must bring its own line break at the end, as in "Location: /x\r\n".
    void Reply(const std::string& status, const std::string& body,
               const std::string& headers = "") const {
      send("HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" +
           headers + "\r\n" + body);
    }
  };
  using Answer = std::function<void(const Request&)>;

  explicit TestServer(Answer answer, SSL_CTX* tls = nullptr)
      : answer_(std::move(answer)), tls_(tls), socket_(::socket(AF_INET, SOCK_STREAM, 0)) {
    // Port 0 lets the system choose a free one, which getsockname reports afterwards.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    ::bind(socket_, reinterpret_cast<sockaddr*>(&address), size);
    ::listen(socket_, 16);
    ::getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    // Started in the constructor's body, when the members declared after it exist already.
    accepting_ = std::thread([this] {
      for (int peer; (peer = ::accept(socket_, nullptr, nullptr)) >= 0;) {
        std::lock_guard hold(lock_);
        peers_.push_back(peer);
        connections_.emplace_back([this, peer] { Serve(peer); });
      }
    });
  }

  ~TestServer() {
    ::shutdown(socket_, SHUT_RDWR);
    // The shutdown above makes accept fail, which ends the thread. After this join nobody adds to
    // the lists, so they are read without the lock.
    accepting_.join();
    for (const int peer : peers_) ::shutdown(peer, SHUT_RDWR);
    for (std::thread& connection : connections_) connection.join();
    // Closed only after the threads have ended, since the system could give the number of a closed
    // socket to another one.
    for (const int peer : peers_) ::close(peer);
    ::close(socket_);
  }

  std::string Url(const std::string& path) const {
    return (tls_ ? "https://localhost:" : "http://localhost:") + std::to_string(port_) + path;
  }

  std::atomic<bool> keepsConnections = false;

 private:
  void Serve(int peer) {
    SSL* secure = tls_ ? SSL_new(tls_) : nullptr;
    if (secure) SSL_set_fd(secure, peer);
    if (!secure || SSL_accept(secure) > 0)
      while (Talk(peer, secure) && keepsConnections) {
      }
    if (secure) SSL_free(secure);
    ::shutdown(peer, SHUT_RDWR);
  }

  // False at the end of the connection.
  bool Talk(int peer, SSL* secure) {
    std::string text;
    size_t head = text.npos, size = 0;
    // Reads on until the head, its blank line of 4 bytes and the announced body are there: a head
    // of 50 bytes with Content-Length 10 needs 64.
    while (head == text.npos || text.size() < head + 4 + size) {
      char part[4096];
      const auto got = secure ? SSL_read(secure, part, sizeof part)
                              : static_cast<int>(::recv(peer, part, sizeof part, 0));
      if (got <= 0) return false;
      text.append(part, static_cast<size_t>(got));
      if (head == text.npos && (head = text.find("\r\n\r\n")) != text.npos) {
        const std::string length = Request{text.substr(0, head)}.Header("Content-Length");
        size = length.empty() ? 0 : std::stoul(length);
      }
    }
    answer_({text.substr(0, head), text.substr(head + 4), [&](std::string_view bytes) {
               if (secure)
                 SSL_write(secure, bytes.data(), static_cast<int>(bytes.size()));
               else
                 ::send(peer, bytes.data(), bytes.size(), MSG_NOSIGNAL);
             }});
    return true;
  }

  const Answer answer_;
  SSL_CTX* const tls_;
  const int socket_;
  int port_ = 0;
  std::thread accepting_;
  std::mutex lock_;
  std::vector<int> peers_;
  std::vector<std::thread> connections_;
};
