#pragma once
#include <functional>
#include <initializer_list>
#include <type_traits>

#include "backend/GameServer.h"
#include "backend/Server.h"
#include "net/protocol/Messages.h"

namespace backend {

// One request on the socket, for the function that answers it.
struct Call {
  Server& server;
  const int64_t user;  // who asks
  GameServer::Replies replies;

  // The user's record of this type, and what it becomes. See `Store`.
  template <class Record>
  Record Load(const std::string& name = {}) const {
    return server.store.Load<Record>(user, name);
  }
  void Save(const google::protobuf::Message& record, const std::string& name = {}) const {
    server.store.Save(user, record, name);
  }
  // For what comes besides the one reply that a function returns.
  void Send(const google::protobuf::Message& reply) { replies.push_back(wire::WrapReply(reply)); }
};

// Thrown by an answer that has no reply of its own for a failure: the shared result says it.
struct Refusal {
  wire::ErrorCode code;
};

// Which functions answer which requests. Each file in `answers/` has a table of its own, and they
// are found by being there; the request's id follows from the function's argument, the reply's from
// its result:
//
//   wire::GetUserInfo_S2C GetUserInfo(Call& call, const wire::GetUserInfo_C2S&) { ... }
//   void PlayerTrack(Call&, const wire::PlayerTrack_C2S&) {}
//   const MessageAnswers table{GetUserInfo, PlayerTrack};
class MessageAnswers {
 public:
  using Function = std::function<void(Call&, const wire::Msg_C2S&)>;

  struct Entry {
    template <class Reply, class Request>
    Entry(Reply (*answer)(Call&, const Request&))
        : id(&wire::IdOf<Request>), function([answer](Call& call, const wire::Msg_C2S& message) {
            const Request* request = wire::Payload<Request>(message);
            if (!request) request = &Request::default_instance();
            if constexpr (std::is_void_v<Reply>)
              answer(call, *request);
            else
              call.Send(answer(call, *request));
          }) {}

    wire::ProtoId (*id)();
    Function function;
  };

  MessageAnswers(std::initializer_list<Entry> entries);
  // Null when nobody answers.
  static const Function* Find(wire::ProtoId id);
};

// The whole way of a request: who asks, and what the answers are.
GameServer::Replies AnswerMessage(Server& server, const wire::Msg_C2S& request, int64_t& user);

}  // namespace backend
