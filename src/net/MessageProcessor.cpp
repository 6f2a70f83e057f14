/*
 * Puts requests on the socket's queue and passes incoming messages to their hearers. Requests go
 * through Queue, which stamps token and version at that moment, so a repeated request carries the
 * current token. Ask notes which reply is awaited; AskUntilAnswered builds on it and starts again
 * when none comes, with one Pending that covers all rounds; AskOnceBack bridges the time without a
 * client.
 */
#include "net/MessageProcessor.h"

#include "foundation/MiscUtils.h"
#include "net/LoginSession.h"
#include "net/SocketClient.h"
#include "net/protocol/wrappers.pb.h"

namespace {
// GetGameInfoList_C2S gives the id of GetGameInfoList_S2C; when no id has the new name, the
// request's own id stays.
wire::ProtoId ReplyTo(wire::ProtoId request) {
  std::string name = wire::ProtoId_Name(request);
  if (name.ends_with("_C2S")) name.replace(name.size() - 3, 3, "S2C");
  wire::ProtoId reply = request;  // the heartbeat's
  wire::ProtoId_Parse(name, &reply);
  return reply;
}

std::weak_ptr<const wire::Msg_C2S> Queue(wire::Msg_C2S msg, bool isPrevent,
                                         float delayLoadingTime) {
  if (!SocketClient::GetSocketClient()) return {};
  msg.set_token(LoginSession::currentToken);
  msg.set_version(MiscUtils::GetVersionName());
  // The caller gets only a weak pointer, which runs out once nobody keeps the message any more.
  const auto request = std::make_shared<const wire::Msg_C2S>(std::move(msg));
  SocketClient::Instance().AddSendMessageQueue(request, isPrevent, delayLoadingTime);
  return request;
}

// A client that was given up comes back with the network or with a login. Who that is isn't known
// at once, and the request is only this user's.
Routine AskOnceBack(std::shared_ptr<const google::protobuf::Message> request,
                    AwaitedReplies::Awaited reply) {
  // Also ends when the owner is gone, so that this doesn't wait for nobody; the pending must then
  // be ended below, or whoever waits for it would wait on.
  co_await Until([&] {
    const bool isUserKnown = reply.user.empty() || !LoginSession::userId.empty();
    return !reply.owner || (SocketClient::GetSocketClient() && isUserKnown);
  });
  if (reply.owner && reply.IsWanted())
    reply.pending.GoOnWith(MessageProcessor::AskUntilAnswered(*request, reply));
  else
    reply.pending.End();
}
}  // namespace

void MessageProcessor::Send(const google::protobuf::Message& request, bool isPrevent,
                            float delayLoadingTime) {
  if (SocketClient::GetSocketClient())
    SendMessage(wire::Wrap(request), isPrevent, delayLoadingTime);
}

Pending MessageProcessor::Ask(const google::protobuf::Message& request,
                              AwaitedReplies::Awaited reply) {
  reply.request = wire::IdOf(*request.GetDescriptor());
  reply.content = std::hash<std::string>()(request.SerializePartialAsString());
  reply.message = Queue(wire::Wrap(request), false, 0);
  return AwaitedReplies::Instance().Add(std::move(reply));
}

Pending MessageProcessor::AskUntilAnswered(const google::protobuf::Message& request,
                                           AwaitedReplies::Awaited reply) {
  // The caller's request is only a reference and may be gone by the next round, so all rounds
  // share this copy.
  const std::shared_ptr<google::protobuf::Message> again(request.New());
  again->CopyFrom(request);
  Pending pending = AwaitedReplies::NewPending(reply.owner.Get());
  if (!reply.IsWanted() || !SocketClient::GetSocketClient()) {
    reply.pending = pending;
    StartOn(Stage::Lasting(), AskOnceBack(again, reply));
    return pending;
  }
  AwaitedReplies::Awaited first = reply;
  first.isPatient = true;
  first.user.clear();  // who is signed out meanwhile may come back
  first.pending = pending;
  // A refusal is an answer and ends the rounds. Null means that none came: the same request is
  // asked again, and the pending that the caller holds goes on with the new one.
  first.onNone = Bind(reply.onReply.Owner(),
                      [again, reply, pending](const wire::CommonResult_S2C* refusal) mutable {
                        if (refusal) return reply.onNone(refusal);
                        reply.isRepeated = true;
                        pending.GoOnWith(AskUntilAnswered(*again, reply));
                      });
  return Ask(request, std::move(first));
}

void MessageProcessor::SendMessage(wire::ProtoId protoId, bool isPrevent, float delayLoadingTime) {
  wire::Msg_C2S msg;
  msg.set_proto_id(protoId);
  SendMessage(std::move(msg), isPrevent, delayLoadingTime);
}

std::weak_ptr<const wire::Msg_C2S> MessageProcessor::SendMessage(wire::Msg_C2S msg, bool isPrevent,
                                                                 float delayLoadingTime) {
  // Read before the move below, after which `msg` can't be relied on.
  const wire::ProtoId id = msg.proto_id();
  const auto message = Queue(std::move(msg), isPrevent, delayLoadingTime);
  if (SocketClient::GetSocketClient())
    (void)AwaitedReplies::Instance().Add({.owner = &Stage::Lasting(),
                                          .request = id,
                                          .reply = ReplyTo(id),
                                          .message = message,
                                          .state = AwaitedReplies::Awaited::State::Sent});
  return message;
}

void MessageProcessor::AnalysisMessage(const wire::Msg_S2C& msg) {
  // Take runs before any handler does, so a request sent by a handler can't claim the message that
  // is being handled.
  MessageEventPoolManager::ExecuteTargetListener(msg, AwaitedReplies::Instance().Take(msg));
}
