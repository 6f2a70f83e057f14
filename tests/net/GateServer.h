#pragma once
#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <unistd.h>

#include <atomic>
#include <functional>
#include <string>
#include <thread>
#include <vector>

#include "net/protocol/Codec.h"
#include "net/protocol/Messages.h"
#include "net/protocol/wrappers.pb.h"

// A game server that does what a test tells it, step by step, on a thread of its own.
class GateServer {
 public:
  // The app's end of one connection. Nothing waits longer than ten seconds.
  class Line {
   public:
    explicit Line(int file) : file_(file) {
      const timeval patience{.tv_sec = 10};
      ::setsockopt(file, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    }
    Line(Line&& other) : file_(std::exchange(other.file_, -1)) {}
    ~Line() {
      if (file_ >= 0) ::close(file_);
    }

    // False at the end of the connection.
    bool ReadBytes(char* to, size_t size) {
      while (size > 0) {
        const ssize_t got = ::recv(file_, to, size, 0);
        if (got <= 0) return false;
        to += got;
        size -= static_cast<size_t>(got);
      }
      return true;
    }
    // The page of the next `RankList_C2S`, heartbeats passed over; -1 at the end.
    int ReadPage() {
      while (true) {
        uint32_t length;
        if (!ReadBytes(reinterpret_cast<char*>(&length), sizeof length)) return -1;
        std::string bytes(ntohl(length), '\0');
        if (!ReadBytes(bytes.data(), bytes.size())) return -1;
        const auto request = wire::Decode<wire::Msg_C2S>(bytes);
        ids.push_back(request.proto_id());
        if (request.has_rank_list_c2s()) return request.rank_list_c2s().page();
      }
    }
    void Write(std::string_view bytes) { ::send(file_, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
    void Write(const google::protobuf::Message& record) { Write(Frame(wire::WrapReply(record))); }
    bool HasInput() const {
      pollfd file{file_, POLLIN, 0};
      return ::poll(&file, 1, 0) > 0;
    }
    // Says that nothing more comes, and still reads.
    void HangUp() { ::shutdown(file_, SHUT_WR); }

    std::vector<int> ids;  // of all that was read

   private:
    int file_;
  };

  // `room`: how many bytes the system keeps for the script while it doesn't read.
  explicit GateServer(std::function<void(GateServer&)> script, int room = 0) {
    listener_ = ::socket(AF_INET, SOCK_STREAM, 0);
    if (room) ::setsockopt(listener_, SOL_SOCKET, SO_RCVBUF, &room, sizeof room);
    sockaddr_in address{.sin_family = AF_INET};
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    ::bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
    ::listen(listener_, 8);
    ::getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
    thread_ = std::thread([this, script = std::move(script)] {
      script(*this);
      isDone = true;
    });
  }
  ~GateServer() {
    ::shutdown(listener_, SHUT_RDWR);
    thread_.join();
    ::close(listener_);
  }

  Line Accept() { return Line(::accept(listener_, nullptr, nullptr)); }

  static std::string Frame(const google::protobuf::Message& message) {
    const std::string bytes = wire::Encode(message);
    const uint32_t length = htonl(static_cast<uint32_t>(bytes.size()));
    return std::string(reinterpret_cast<const char*>(&length), sizeof length) + bytes;
  }

  int port = 0;
  std::atomic<bool> isDone = false;

 private:
  int listener_;
  std::thread thread_;
};
