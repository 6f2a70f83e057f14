/*
 * Takes one request from the socket to its replies: the token gives the user, the id gives the
 * function, and the function adds its replies to a shared list. The tables of answers and
 * additions enter themselves when they are constructed, each appending to one list for the whole
 * program. The index by id is made from that list at the first lookup, so the tables have to be
 * constructed before anybody calls `Find` or `Check`.
 */
#include "backend/MessageAnswers.h"

#include <unordered_map>

#include "backend/GameServer.h"
#include "engine/services/Log.h"
#include "net/protocol/Messages.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {
namespace {
// A static inside a function, because the tables of other source files are constructed in no fixed
// order and may come before the globals of this one.
std::vector<MessageAnswers::Entry>& All() {
  static std::vector<MessageAnswers::Entry> all;
  return all;
}

// Built once. The pointers lead into the vector of `All`, so an entry added afterwards would be
// missing here, and could move the others away from under them.
const std::unordered_map<int, const MessageAnswers::Entry*>& ById() {
  static const auto byId = [] {
    std::unordered_map<int, const MessageAnswers::Entry*> found;
    for (const MessageAnswers::Entry& entry : All()) {
      const wire::ProtoId id = wire::IdOf(*entry.request());
      if (!found.emplace(id, &entry).second)
        throw std::logic_error("two answers to " + wire::ProtoId_Name(id));
    }
    return found;
  }();
  return byId;
}

std::vector<Additions::Entry>& AllAdditions() {
  static std::vector<Additions::Entry> all;
  return all;
}
}  // namespace

void Call::Send(const google::protobuf::Message& reply) {
  replies.push_back(wire::WrapReply(reply));
}

void Call::SendSuccess(wire::ProtoId request) {
  wire::CommonResult_S2C result;
  result.set_proto_id(request);
  result.set_result(true);
  Send(result);
}

// Additions run in the order in which they were entered, and each sees what the ones before it
// have put into the reply.
void Call::Complete(google::protobuf::Message& reply) {
  for (const Additions::Entry& entry : AllAdditions())
    if (entry.reply() == reply.GetDescriptor()) entry(*this, reply);
}

Additions::Additions(std::initializer_list<Entry> entries) {
  AllAdditions().insert(AllAdditions().end(), entries);
}

MessageAnswers::MessageAnswers(std::initializer_list<Entry> entries) {
  All().insert(All().end(), entries);
}

const MessageAnswers::Entry* MessageAnswers::Find(wire::ProtoId id) {
  const auto found = ById().find(id);
  return found == ById().end() ? nullptr : found->second;
}

void MessageAnswers::Check() { ById(); }

// `user` is set before the first return, and is 0 when the token belongs to nobody.
std::vector<wire::Msg_S2C> AnswerMessage(Server& server, const wire::Msg_C2S& request,
                                         int64_t& user) {
  const wire::ProtoId id = request.proto_id();
  ++server.timesAsked[std::to_string(id)];
  user = server.accounts.UserOf(request.token());
  if (!user)
    return {server.accounts.IsReplaced(request.token()) ? ElsewhereReply()
                                                        : ErrorReply(wire::ERROR_TOKEN)};
  if (id == wire::SYSTEM_HEART) {
    wire::Msg_S2C beat;
    beat.set_proto_id(id);
    return {beat};
  }
  const auto* answer = MessageAnswers::Find(id);
  if (!answer) {
    engine::Log::Warning("Back end: nobody answers " + wire::ProtoId_Name(id));
    return {};
  }
  std::vector<wire::Msg_S2C> replies;
  Call call{server, user, replies};
  const google::protobuf::Message* record = wire::Payload(request, *answer->request());
  // A request that came without its content is answered as one with default values. The prototype
  // belongs to the factory, so nobody here frees it.
  if (!record)
    record = google::protobuf::MessageFactory::generated_factory()->GetPrototype(answer->request());
  try {
    server.store.Together([&] { (*answer)(call, *record); });
  } catch (const Refusal& refusal) {
    // What the function had sent before it refused stays in the list, and the failure follows it.
    // Other exceptions go on to the caller.
    wire::CommonResult_S2C result;
    result.set_proto_id(id);
    result.set_result(false);
    result.set_code(refusal.code);
    call.Send(result);
  }
  return replies;
}

}  // namespace backend
