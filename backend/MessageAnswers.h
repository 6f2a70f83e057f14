#pragma once
#include <functional>
#include <initializer_list>
#include <type_traits>
#include <vector>

#include "backend/Server.h"
#include "net/protocol/common.pb.h"

namespace wire {
class Msg_C2S;
class Msg_S2C;
}  // namespace wire

namespace backend {

// One request on the socket, for the function that answers it.
struct Call {
  Server& server;
  const int64_t user;  // who asks
  std::vector<wire::Msg_S2C>& replies;

  // The user's record of this type, and what it becomes. See `Store`.
  template <class Record>
  Record Load(const std::string& name = {}) const {
    return server.store.Load<Record>(user, name);
  }
  void Save(const google::protobuf::Message& record, const std::string& name = {}) const {
    server.store.Save(user, record, name);
  }
  // For what comes besides the one reply that a function returns.
  void Send(const google::protobuf::Message& reply);
  // For requests without a reply of their own.
  void SendSuccess(wire::ProtoId request);
  // Lets other features add to a reply what only they know. See `Additions`.
  void Complete(google::protobuf::Message& reply);
};

// Thrown by an answer that has no reply of its own for a failure: the shared result says it.
struct Refusal {
  wire::ErrorCode code;
};

// Lists are asked for page by page. No app asks for these pages, and to count with them overflows.
template <class Request>
void CheckPage(const Request& request) {
  constexpr int kMostPages = 1'000'000, kMostRows = 1000;
  if constexpr (requires { request.page() * request.page_count(); })
    if (request.page() < 0 || request.page() > kMostPages || request.page_count() < 0 ||
        request.page_count() > kMostRows)
      throw Refusal{wire::ERROR_PARAM};
}

// Which functions answer which requests. Each file in `answers/` has a table of its own, and they
// are found by being there; the request's id follows from the function's argument, the reply's from
// its result:
//
//   wire::GetUserInfo_S2C GetUserInfo(Call& call, const wire::GetUserInfo_C2S&) { ... }
//   void PlayerTrack(Call&, const wire::PlayerTrack_C2S&) {}
//   const MessageAnswers table{GetUserInfo, PlayerTrack};
class MessageAnswers {
 public:
  // A function without its types, so that the many tables cost little to compile.
  class Entry {
   public:
    template <class Reply, class Request>
    Entry(Reply (*answer)(Call&, const Request&))
        : request(&Request::descriptor),
          answer_(reinterpret_cast<void (*)()>(answer)),
          call_([](void (*answer)(), Call& call, const google::protobuf::Message& message) {
            const auto typed = reinterpret_cast<Reply (*)(Call&, const Request&)>(answer);
            CheckPage(static_cast<const Request&>(message));
            if constexpr (std::is_void_v<Reply>)
              typed(call, static_cast<const Request&>(message));
            else
              call.Send(typed(call, static_cast<const Request&>(message)));
          }) {}
    void operator()(Call& call, const google::protobuf::Message& message) const {
      call_(answer_, call, message);
    }

    // Asked for only once all descriptors are there.
    const google::protobuf::Descriptor* (*request)();

   private:
    void (*answer_)();
    void (*call_)(void (*)(), Call&, const google::protobuf::Message&);
  };

  MessageAnswers(std::initializer_list<Entry> entries);
  // Null when nobody answers.
  static const Entry* Find(wire::ProtoId id);
  // Throws when two functions answer the same request.
  static void Check();
};

// What a feature adds to the replies of others, where those call `Complete`: how a user stands in a
// game, and the settlements of a play, which by then is the last one of `World::PlaysOf`.
//
//   void CountComments(Call& call, wire::RequestGameDetail_S2C& detail) { ... }
//   const Additions additions{CountComments};
class Additions {
 public:
  class Entry {
   public:
    template <class Reply>
    Entry(void (*add)(Call&, Reply&))
        : reply(&Reply::descriptor), add_([add](Call& call, google::protobuf::Message& message) {
            add(call, static_cast<Reply&>(message));
          }) {}
    void operator()(Call& call, google::protobuf::Message& message) const { add_(call, message); }

    const google::protobuf::Descriptor* (*reply)();

   private:
    std::function<void(Call&, google::protobuf::Message&)> add_;
  };

  Additions(std::initializer_list<Entry> entries);
};

// The whole way of a request: who asks, and what the answers are.
std::vector<wire::Msg_S2C> AnswerMessage(Server& server, const wire::Msg_C2S& request,
                                         int64_t& user);

}  // namespace backend
