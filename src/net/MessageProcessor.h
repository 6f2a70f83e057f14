#pragma once
#include <functional>
#include <optional>

#include "net/MessageEventPoolManager.h"

// Talks to the game server. The id and the envelope follow from the record's type:
//
//   wire::GetGameInfoList_C2S request;
//   MessageProcessor::Send(request);
//   Listen<wire::GetGameInfoList_S2C>(this, &GamesPnl::OnList);
//
// Replies carry no mark of their request: a reply goes to whoever listens for its type when it
// arrives. Before the login and after the logout requests are dropped in silence.
class MessageProcessor {
 public:
  // With `isPrevent` the loading overlay covers the screen until the next message comes in; it can
  // be seen after `delayLoadingTime` seconds.
  static void Send(const google::protobuf::Message& request, bool isPrevent = false,
                   float delayLoadingTime = 0.5f);
  static void SendMessage(wire::Msg_C2S msg, bool isPrevent, float delayLoadingTime);
  static void SendMessage(wire::ProtoId protoId, bool isPrevent, float delayLoadingTime);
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

// Hears messages of this type for as long as the owner lives: the newest listener alone, except for
// a few messages that reach all who listen (they are listed in CommonMessages.cpp). A handler that
// takes a pointer also gets the messages that come without their record.
template <class Record, class T, class F>
void Listen(T* owner, F handler) {
  constexpr bool needsRecord =
      std::is_invocable_v<F&, T*, const Record&> || std::is_invocable_v<F&, const Record&>;
  using Argument = std::conditional_t<needsRecord, const Record&, const Record*>;
  const Callback<Argument> call = Bind(owner, std::move(handler));
  const auto unpack = [call](const wire::Msg_S2C& msg) {
    const Record* record = wire::Payload<Record>(msg);
    if constexpr (!needsRecord) {
      call(record);
    } else {
      if (!record) throw std::runtime_error("a message came without its record");
      call(*record);
    }
  };
  MessageEventPoolManager::AddMessageListener(HostOf(*owner), wire::IdOf<Record>(),
                                              Bind(owner, unpack));
}
