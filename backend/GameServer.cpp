/*
 * Serves clients over TCP on the loop, in frames of a four-byte length and a message. Read cuts
 * whole frames out of a connection's buffer, Request decodes them, and Answer gets the replies
 * from the function given at the start or plays a planned trouble. Replies pass through
 * SendInTurn, Send and Flush, while Push goes straight to Send and so can overtake replies held
 * back. Sending can end a connection, so code must look it up again afterwards.
 */
#include "backend/GameServer.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>

#include "engine/services/Log.h"
#include "net/protocol/Codec.h"
#include "net/protocol/Messages.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {
namespace {
constexpr size_t kHeader = 4, kLongestMessage = 8 << 20;

// The highest byte comes first: 0 0 1 2 is 258. Without the cast, bytes from 128 up could turn
// negative and spoil the result. The frame needs at least four bytes.
size_t LengthIn(std::string_view frame) {
  size_t length = 0;
  for (size_t i = 0; i < kHeader; ++i) length = length << 8 | static_cast<uint8_t>(frame[i]);
  return length;
}

std::string Frame(const wire::Msg_S2C& message) {
  const std::string bytes = wire::Encode(message);
  std::string frame;
  for (int shift = 24; shift >= 0; shift -= 8) frame += static_cast<char>(bytes.size() >> shift);
  return frame + bytes;
}
}  // namespace

wire::Msg_S2C ErrorReply(wire::ErrorCode code) {
  wire::SystemError_S2C error;
  error.set_code(code);
  return wire::WrapReply(error);
}

wire::Msg_S2C ElsewhereReply() {
  wire::KickOffline_S2C elsewhere;
  elsewhere.set_reason(kElsewhere);
  return wire::WrapReply(elsewhere);
}

GameServer::GameServer(Loop& loop, Troubles& troubles, int port, Answers answer)
    : loop_(loop),
      troubles_(troubles),
      answer_(std::move(answer)),
      listener_(loop, port, [this](int file) { Take(file); }) {
  engine::LocalLink::Announce(Port());
}

GameServer::~GameServer() {
  engine::LocalLink::Withdraw(Port());
  while (!connections_.empty()) End(connections_.begin()->first);
}

void GameServer::SetReachable(bool reachable) {
  reachable ? listener_.Open() : listener_.Close();
  while (!reachable && !connections_.empty()) End(connections_.begin()->first);
}

void GameServer::Take(int file) {
  const int yes = 1;
  ::setsockopt(file, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
  sockaddr_in client{};
  socklen_t size = sizeof client;
  ::getpeername(file, reinterpret_cast<sockaddr*>(&client), &size);
  // The system may soon reuse a closed file's number, but this one only counts up, so a late
  // callback finds no connection instead of somebody else's.
  const uint64_t number = ++lastNumber_;
  connections_.emplace(
      number, Connection{.file = file,
                         .link = {engine::LocalLink::Server, Port(), ntohs(client.sin_port)}});
  loop_.Watch(file, POLLIN, [this, number](short) { Read(number); });
}

void GameServer::Read(uint64_t number) {
  Connection& connection = connections_.at(number);
  // Flush has this function called also when there is room to write, so waiting bytes go first.
  // That may end the connection and leave the reference above void.
  if (!connection.out.empty()) Flush(number);
  if (!connections_.contains(number)) return;
  char piece[16 << 10];
  const ssize_t got = ::recv(connection.file, piece, sizeof piece, 0);
  if (got < 0 && (errno == EAGAIN || errno == EINTR)) return;
  if (got <= 0) return End(number);
  connection.in.append(piece, static_cast<size_t>(got));

  size_t done = 0;
  // Takes all whole frames and leaves the rest for the next call: with 25 bytes that begin with
  // two frames of 10, done ends at 20 and 5 bytes stay. The views point into the buffer, so it is
  // shortened only after the loop.
  while (connection.in.size() - done >= kHeader) {
    const std::string_view rest = std::string_view(connection.in).substr(done);
    const size_t length = LengthIn(rest);
    if (length > kLongestMessage) return End(number);
    if (rest.size() < kHeader + length) break;
    done += kHeader + length;
    if (length == 0) continue;
    Request(number, rest.substr(kHeader, length));
    if (!connections_.contains(number)) return;
    connection.link.Taken();
  }
  connection.in.erase(0, done);
}

void GameServer::Request(uint64_t number, std::string_view bytes) {
  wire::Msg_C2S request;
  try {
    wire::Decode(bytes, request);
  } catch (const std::exception& failure) {
    engine::Log::Warning(std::string("Back end: a request is dropped: ") + failure.what());
    return;
  }
  try {
    Answer(number, request);
  } catch (const std::exception& failure) {
    // Also an answer that can't be written, since something required isn't set.
    engine::Log::Error("Back end: " + wire::ProtoId_Name(request.proto_id()) + ": " +
                       failure.what());
    SendInTurn(number, {ErrorReply(wire::ERROR_SERVER)});
  }
}

void GameServer::Answer(uint64_t number, const wire::Msg_C2S& request) {
  const wire::ProtoId id = request.proto_id();
  const auto trouble = troubles_.TakeForMessage(id, wire::ProtoId_Name(id));
  if (!trouble) return SendInTurn(number, answer_(request, connections_.at(number).user));

  const auto code = wire::ErrorCode_IsValid(trouble->code)
                        ? static_cast<wire::ErrorCode>(trouble->code)
                        : wire::ERROR_SERVER;
  // Close, Error and Refuse come before the call of answer_, so the request isn't carried out.
  // With Cut, Late and Damaged it is, and only the reply suffers.
  if (trouble->what == Trouble::Close) return End(number);
  if (trouble->what == Trouble::Error) return SendInTurn(number, {ErrorReply(code)});
  if (trouble->what == Trouble::Refuse) {
    wire::CommonResult_S2C refusal;
    refusal.set_proto_id(id);
    refusal.set_result(false);
    refusal.set_code(code);
    return SendInTurn(number, {wire::WrapReply(refusal)});
  }
  const Replies replies = answer_(request, connections_.at(number).user);
  if (trouble->what == Trouble::Cut) return Send(number, replies, true);
  if (trouble->what == Trouble::Late) SendInTurn(number, replies, trouble->seconds);
  if (trouble->what == Trouble::Damaged) {
    // A frame of the right length with nothing in it that could be read.
    connections_.at(number).link.Sent();
    // The length is given because the text begins with a zero byte, at which it would otherwise
    // end.
    connections_.at(number).out += std::string("\0\0\0\4\xff\xff\xff\xff", 8);
    Flush(number);
  }
}

// A late answer holds back those behind it, as a real line does.
void GameServer::SendInTurn(uint64_t number, const Replies& replies, double delay) {
  constexpr double kBetween = 0.001;  // keeps their order
  Connection& line = connections_.at(number);
  const double now = engine::Clock::RealTime();
  if (delay == 0 && line.heldUntil < now) return Send(number, replies);
  // If a reply at 100 is to be 2 seconds late, heldUntil becomes 102. One without delay at 100.5
  // then gets 102.001 and waits 1.501 seconds. The timer holds the number and not the connection,
  // which may be gone by then.
  line.heldUntil = std::max(line.heldUntil + kBetween, now + delay);
  loop_.After(line.heldUntil - now, [this, number, replies] { Send(number, replies); });
}

void GameServer::Send(uint64_t number, const Replies& replies, bool cut) {
  const auto found = connections_.find(number);
  if (found == connections_.end() || found->second.endsAfterOut) return;
  Connection& connection = found->second;
  for (const wire::Msg_S2C& reply : replies) {
    const std::string frame = Frame(reply);
    if (!cut) connection.link.Sent();
    connection.out += cut ? frame.substr(0, frame.size() / 2) : frame;
    if (cut) break;
  }
  // After half of the first frame nothing more is accepted, and Flush ends the connection once
  // that half is out.
  connection.endsAfterOut = cut;
  Flush(number);
}

void GameServer::Flush(uint64_t number) {
  Connection& connection = connections_.at(number);
  while (!connection.out.empty()) {
    // With MSG_NOSIGNAL, a connection closed by the other side gives an error here instead of a
    // signal that could end the process.
    const ssize_t sent =
        ::send(connection.file, connection.out.data(), connection.out.size(), MSG_NOSIGNAL);
    if (sent < 0 && errno == EINTR) continue;
    if (sent < 0 && errno != EAGAIN) return End(number);
    if (sent < 0) break;
    connection.out.erase(0, static_cast<size_t>(sent));
  }
  if (connection.out.empty() && connection.endsAfterOut) return End(number);
  // An idle socket can nearly always be written to, so asking for POLLOUT with nothing to send
  // would wake the loop all the time.
  const short events = connection.out.empty() ? POLLIN : POLLIN | POLLOUT;
  loop_.Watch(connection.file, events, [this, number](short) { Read(number); });
}

void GameServer::Push(const wire::Msg_S2C& message, int64_t user) {
  // The numbers are collected first, since Send can end a connection and change the map. User 0
  // means every connection that has a user.
  std::vector<uint64_t> numbers;
  for (const auto& [number, connection] : connections_)
    if (connection.user && (!user || connection.user == user)) numbers.push_back(number);
  for (const uint64_t number : numbers) Send(number, {message});
}

uint64_t GameServer::ConnectionOf(int64_t user) const {
  uint64_t newest = 0;
  for (const auto& [number, connection] : connections_)
    if (connection.user == user) newest = number;
  return newest;
}

int64_t GameServer::ConnectedSince(int64_t user) const {
  const auto found = connections_.find(ConnectionOf(user));
  return found == connections_.end() ? 0 : found->second.began;
}

// The number must still be in the map. The file is unwatched before it is closed, as the system
// may then give its number to a new connection.
void GameServer::End(uint64_t number) {
  const auto found = connections_.find(number);
  loop_.Unwatch(found->second.file);
  // The link says it first: the client may see the end at once.
  found->second.link.End();
  ::close(found->second.file);
  connections_.erase(found);
}

}  // namespace backend
