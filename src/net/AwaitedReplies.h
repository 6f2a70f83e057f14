#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "net/LoginSession.h"
#include "net/MessageListener.h"
#include "ui/Pending.h"

namespace wire {
class CommonResult_S2C;
}

// Which replies were asked for, and by whom. Replies carry no mark of their request, but come in
// the order in which they were asked for: each goes, once, to the first place of its type, or
// nowhere when who had asked is gone. What has only been sent has its place, too, so that its reply
// goes to those who listen. Rooms use `Request` of MessageProcessor.h.
class AwaitedReplies : public Component {
  COMPONENT(AwaitedReplies, Component)
 public:
  MANAGER(AwaitedReplies)

  struct Awaited {
    Ref<const Object> owner;
    wire::ProtoId request, reply;
    Callback<const wire::Msg_S2C&> onReply;
    // There won't be one: the result that says why, or null after silence.
    Callback<const wire::CommonResult_S2C*> onNone;
    // Empty once it has gone out.
    std::weak_ptr<const wire::Msg_C2S> message;
    // Tells two requests for the same kind of reply apart.
    size_t content = 0;
    // It is heard only while this user is signed in; empty: whoever is.
    std::string user = LoginSession::userId;
    // It isn't wanted any more after a logout: another device may have changed since what this was
    // to change.
    int logouts = LoginSession::logouts;
    // What is tried in the background: the user hears nothing of an error.
    bool isQuiet = false;
    // An error of the server passes, as silence does, and is told as such.
    bool isPatient = false;
    // Asked for once more: a server that still errs is left alone for longer.
    bool isRepeated = false;

    enum class State {
      Waiting,  // Who has asked waits for it.
      Passed,   // They still do, though a later request has been answered.
      Failed,   // They do, but the server was in trouble: they will hear of it as of silence.
      Overdue,  // Nobody waits any more, or who did was told that there is none. It may still come.
      Lost,     // The same after a later answer or an error: it will hardly come.
      Sent,     // Nobody has waited: whoever listens hears it.
    };
    State state = State::Waiting;
    Pending pending;
    // So long it keeps its place when it has been passed.
    double heardUntil = 0;

    bool IsAwaited() const {
      return state == State::Waiting || state == State::Passed || state == State::Failed;
    }
    // Takes only what fits nobody else.
    bool IsLost() const { return state == State::Failed || state == State::Lost; }
    // Nobody waits any more.
    void Abandon();
    // Whoever has asked may have signed out or want something else by now.
    bool IsWanted() const {
      return !pending.IsDropped() && (user.empty() || user == LoginSession::userId) &&
             logouts == LoginSession::logouts;
    }
    bool IsSame(const Awaited& other) const {
      return owner == other.owner && request == other.request && content == other.content;
    }
  };

  // For who wants to say what follows it, before it is asked for.
  static Pending NewPending(const Object* owner);
  Pending Add(Awaited reply);
  // What the one who waits for this message does with it; empty when nobody has asked for it.
  std::function<void()> Take(const wire::Msg_S2C& msg);
  // A new connection stands: what went out on an earlier one isn't answered any more.
  void DropSent();
  // Who still waits for it after ten seconds reads that the app goes on asking.
  Routine TellOfSilence(Pending answer);
  // Whether the last error was the answer to something quiet.
  bool IsErrorQuiet() const { return isErrorQuiet_; }

  void OnFocus(bool isFocus) override;

 private:
  using Entry = std::shared_ptr<Awaited>;
  template <class Matches>
  Entry FindFirst(Matches matches) const;
  void PassBefore(const Entry& answered);
  void EndSame(const Entry& answered);
  static void TellNone(const Entry& entry);
  // Nothing goes out while the app is in the background: what was asked for just before goes on its
  // way when the user is back.
  bool HaveWaited(double seconds, double since) const;
  Routine WaitInSilence(Entry entry);

  std::vector<Entry> awaited_;  // the oldest first
  bool isErrorQuiet_ = false;
  double seenSince_ = 0;  // when the app last came to the front
};
