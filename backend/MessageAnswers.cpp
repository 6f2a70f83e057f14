#include "backend/MessageAnswers.h"

#include <unordered_map>
#include <vector>

#include "engine/services/Log.h"

namespace backend {
namespace {
std::vector<MessageAnswers::Entry>& All() {
  static std::vector<MessageAnswers::Entry> all;
  return all;
}
}  // namespace

MessageAnswers::MessageAnswers(std::initializer_list<Entry> entries) {
  All().insert(All().end(), entries);
}

const MessageAnswers::Function* MessageAnswers::Find(wire::ProtoId id) {
  static const auto byId = [] {
    std::unordered_map<int, const Function*> found;
    for (const Entry& entry : All()) found[entry.id()] = &entry.function;
    return found;
  }();
  const auto found = byId.find(id);
  return found == byId.end() ? nullptr : found->second;
}

GameServer::Replies AnswerMessage(Server& server, const wire::Msg_C2S& request, int64_t& user) {
  const wire::ProtoId id = request.proto_id();
  ++server.timesAsked[std::to_string(id)];
  user = server.accounts.UserOf(request.token());
  if (!user) return {ErrorReply(wire::ERROR_TOKEN)};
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
  Call call{server, user};
  try {
    server.store.Together([&] { (*answer)(call, request); });
  } catch (const Refusal& refusal) {
    wire::CommonResult_S2C result;
    result.set_proto_id(id);
    result.set_result(false);
    result.set_code(refusal.code);
    call.Send(result);
  }
  return std::move(call.replies);
}

}  // namespace backend
