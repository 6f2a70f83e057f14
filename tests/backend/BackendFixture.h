#pragma once
#include <gtest/gtest.h>

#include <map>
#include <memory>
#include <string>

#include "backend/Backend.h"
#include "net/protocol/wrappers.pb.h"

// A back end in a fresh folder on a stepped clock, and what the app would do with it: HTTP with one
// request a connection, the sealed login document, and frames on a socket.
class BackendFixture : public testing::Test {
 protected:
  using Fields = std::map<std::string, std::string>;
  struct Reply {
    int status = 0;  // 0 when none came
    std::string body;
  };
  struct Asked {
    std::string method = "GET";
    std::string body;
    std::vector<std::string> headers;
    double seconds = 60;  // of wall time
  };

  void SetUp() override;
  void TearDown() override;
  // The same folder and ports, as after the machine was switched off.
  void Restart();
  static void Frame(double seconds = 0.02);

  Reply Ask(const std::string& path, const Asked& asked) const;
  Reply Get(const std::string& path) const { return Ask(path, {}); }
  // A form.
  Reply Post(const std::string& path, const Fields& fields) const;
  // The login document's other members besides its type; the reply.
  Reply LogIn(int type, const Fields& members) const;
  // The token in a login reply; empty when it is a refusal.
  static std::string Token(const Reply& reply);
  // The text or text id in a reply.
  static std::string Message(const Reply& reply);
  std::string Visitor() const { return Token(LogIn(3, {})); }

  std::string folder, bundles;
  std::unique_ptr<backend::Backend> server;
};

// One connection to the socket half. Reads wait for a minute of wall time at most.
class TestSocket {
 public:
  explicit TestSocket(int port);
  ~TestSocket();
  TestSocket(const TestSocket&) = delete;

  bool IsConnected() const { return file_ >= 0; }
  int File() const { return file_; }
  int OwnPort() const;
  void Write(const std::string& bytes) const;
  static std::string Frame(const std::string& token, const google::protobuf::Message& request);
  void Send(const std::string& token, const google::protobuf::Message& request) const {
    Write(Frame(token, request));
  }
  // The next message; one without an id when the connection has ended or nothing came.
  wire::Msg_S2C Read();
  // Whether the other end has closed.
  bool HasEnded();
  // Sends and returns the record of the reply; an empty one when something else came. What comes
  // unasked is passed over: new badges, and whether the user is a visitor.
  template <class Record>
  Record Ask(const std::string& token, const google::protobuf::Message& request) {
    Send(token, request);
    wire::Msg_S2C message = Read();
    while (message.proto_id() == wire::UNLOCK_ACHIEVEMENT_S2C ||
           message.proto_id() == wire::GUEST_LOGIN_REMINDER_S2C)
      message = Read();
    return As<Record>(message);
  }
  template <class Record>
  static Record As(const wire::Msg_S2C& message);

 private:
  bool ReadExactly(char* bytes, size_t size);
  int file_ = -1;
};

#include "net/protocol/Messages.h"

template <class Record>
Record TestSocket::As(const wire::Msg_S2C& message) {
  const Record* record = wire::Payload<Record>(message);
  EXPECT_TRUE(record) << message.ShortDebugString();
  return record ? *record : Record();
}
