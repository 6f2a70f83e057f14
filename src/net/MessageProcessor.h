#pragma once
#include <functional>
#include <optional>

#include "net/AwaitedReplies.h"
#include "net/MessageEventPoolManager.h"

// Talks to the game server. The id and the envelope follow from the record's type:
//
//   wire::GetGameInfoList_C2S request;
//   Request<wire::GetGameInfoList_S2C>(this, request, &GamesPnl::OnList);
//
// `Send` and `Listen` are its two halves: for requests whose reply nobody waits for, and for what
// the server says by itself. Before the login and after the logout requests are dropped in silence,
// but what is asked for until it is answered waits for the login to come back.
class MessageProcessor {
 public:
  // With `isPrevent` the loading overlay covers the screen until the next message comes in; it can
  // be seen after `delayLoadingTime` seconds.
  static void Send(const google::protobuf::Message& request, bool isPrevent = false,
                   float delayLoadingTime = 0.5f);
  // Gives the request, until it has gone out.
  static std::weak_ptr<const wire::Msg_C2S> SendMessage(wire::Msg_C2S msg, bool isPrevent,
                                                        float delayLoadingTime);
  static void SendMessage(wire::ProtoId protoId, bool isPrevent, float delayLoadingTime);
  // For `Request`, and for what is tried in the background.
  static Pending Ask(const google::protobuf::Message& request, AwaitedReplies::Awaited reply);
  static Pending AskUntilAnswered(const google::protobuf::Message& request,
                                  AwaitedReplies::Awaited reply);
  // Called by the socket client alone, for each message in turn.
  static void AnalysisMessage(const wire::Msg_S2C& msg);

  // Takes in hand the messages that matter wherever the user is; once, at the start of the app.
  static void CommonMessageEventBind();

  // ---- Notices that wait for a better moment. They end with the user's connection.
  // The minutes of a rest reminder.
  static std::optional<int> reminder_S2C;
  // An annual report was announced while nobody listened to `annualReport`.
  static bool reportData_S2C;
  static Event<> annualReport;
  static void DropHeldNotices();
  // Whether a game or an evaluation is running, which a reminder must not interrupt. Filled in by
  // the app.
  static std::function<bool()> isUserBusy;
};

// A handler of a record as one of the whole message. One that takes a pointer also gets the
// messages that come without their record.
template <class Record, class T, class F>
Callback<const wire::Msg_S2C&> BindMessage(T* owner, F handler) {
  constexpr bool needsRecord =
      std::is_invocable_v<F&, T*, const Record&> || std::is_invocable_v<F&, const Record&>;
  using Argument = std::conditional_t<needsRecord, const Record&, const Record*>;
  const Callback<Argument> call = Bind(owner, std::move(handler));
  return Bind(owner, [call](const wire::Msg_S2C& msg) {
    const Record* record = wire::Payload<Record>(msg);
    if constexpr (!needsRecord) {
      call(record);
    } else {
      if (!record) throw std::runtime_error("a message came without its record");
      call(*record);
    }
  });
}

// Hears messages of this type for as long as the owner lives: the newest listener alone, except for
// a few messages that reach all who listen (they are listed in CommonMessages.cpp).
template <class Record, class T, class F>
void Listen(T* owner, F handler) {
  MessageEventPoolManager::AddMessageListener(HostOf(*owner), wire::IdOf<Record>(),
                                              BindMessage<Record>(owner, std::move(handler)));
}

// In place of `onNone`, for what a page shows: asks again after silence, a broken line or an error
// of the server, until there is an answer or a refusal, which the handler hears, if any. A button
// that waits for it waits as long.
//
//   btnSave->WaitFor(Request<wire::Target_S2C>(this, wire::Target_C2S(), &TargetNode::Show,
//                                              UntilAnswered(&ServerErrors::Tell)));
template <class G = std::nullptr_t>
struct UntilAnswered {
  explicit UntilAnswered(G handler = {}) : onRefusal(std::move(handler)) {}
  G onRefusal;
};

// Around `onNone`, for who decides himself whether to ask again, as a part of a page that may be
// hidden: an error of the server counts as silence, and is heard of after ten seconds.
template <class G = std::nullptr_t>
struct Patient {
  explicit Patient(G handler = {}) : onNone(std::move(handler)) {}
  G onNone;
};

// Asks the server for this reply, which the owner alone hears, for as long as it lives. For a
// request that only the shared result answers, the reply is `wire::CommonResult_S2C`.
//
// `onNone` is called when there is no reply: the server has refused, the line broke, or ten seconds
// have passed. It may take a `const wire::CommonResult_S2C*`, which says why the server has refused
// and is null otherwise, and give the `Pending` of what it does next: whoever waits for the request
// waits for that, too. A request that has not gone out by then never will, so the user can ask
// again. A reply that comes later still is heard.
//
// What it returns is for the button, the list or the overlay that waits:
//
//   btnBuy->WaitFor(Request<wire::Buy_S2C>(this, request, &ShopNode::OnBought));
template <class Reply, class T, class F, class G = std::nullptr_t>
Pending Request(T* owner, const google::protobuf::Message& request, F onReply, G onNone = {}) {
  AwaitedReplies::Awaited reply{.owner = owner,
                                .reply = wire::IdOf<Reply>(),
                                .onReply = BindMessage<Reply>(owner, std::move(onReply))};
  const auto hear = [&](auto handler) {
    using Handler = decltype(handler);
    if constexpr (std::is_invocable_r_v<Pending, Handler&, const wire::CommonResult_S2C*>) {
      reply.pending = AwaitedReplies::NewPending(owner);
      reply.onNone = Bind(
          owner, [pending = reply.pending, handler](const wire::CommonResult_S2C* refusal) mutable {
            pending.GoOnWith(handler(refusal));
          });
    } else if constexpr (!std::is_null_pointer_v<Handler>) {
      reply.onNone = Bind(owner, std::move(handler));
    }
  };
  if constexpr (requires { onNone.onRefusal; }) {
    hear(std::move(onNone.onRefusal));
    return MessageProcessor::AskUntilAnswered(request, std::move(reply));
  } else if constexpr (requires { onNone.onNone; }) {
    reply.isPatient = true;
    hear(std::move(onNone.onNone));
  } else {
    hear(std::move(onNone));
  }
  return MessageProcessor::Ask(request, std::move(reply));
}

// What changes something may be done although no answer has come, and mustn't be done twice. Asks
// the server for what tells: `isDone` takes that record, and either does what the answer would have
// done or says false. After ten seconds a toast says that this goes on.
//
//   [this](const wire::CommonResult_S2C* refusal) {
//     return LookWhether<wire::Friends_S2C>(this, wire::Friends_C2S(), isDone,
//                                           ServerErrors::Telling(refusal));
//   }
template <class Reply, class T, class F>
Pending LookWhether(T* owner, const google::protobuf::Message& question, F isDone,
                    std::function<void()> otherwise) {
  const auto judge = [isDone, otherwise](const Reply& reply) {
    if (!isDone(reply)) otherwise();
  };
  const Pending answer = Request<Reply>(owner, question, judge, UntilAnswered(otherwise));
  StartOn(Stage::Lasting(), AwaitedReplies::Instance().TellOfSilence(answer));
  return answer;
}
