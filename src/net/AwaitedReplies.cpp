/*
 * Finds for each incoming message the request it answers, though replies don't name one. Add
 * queues an entry and, if somebody waits for it, starts a routine that gives up after a silence.
 * Take picks the entry, updates the queue and returns what is to be run for the message. DropSent
 * clears what an earlier connection can't answer any more. Entries are shared, so routines and
 * callbacks may hold one that has already left awaited_.
 */
#include "net/AwaitedReplies.h"

#include <algorithm>
#include <limits>

#include "foundation/EternalGameObject.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/SocketClient.h"
#include "net/protocol/wrappers.pb.h"
#include "ui/TipManager.h"

EXPOSE(AwaitedReplies)

namespace {
using State = AwaitedReplies::Awaited::State;

// A server that works on several requests at once may answer an earlier one after a later one.
constexpr double kHeardFor = 60;
}  // namespace

void AwaitedReplies::Awaited::Abandon() {
  // An entry that was still in turn can take a late reply as before; one that was passed or has
  // failed is from now on considered last.
  if (IsAwaited()) state = state == State::Waiting ? State::Overdue : State::Lost;
}

// `WaitInSilence` ends it.
Pending AwaitedReplies::NewPending(const Object* owner) {
  return Pending(owner, std::numeric_limits<double>::infinity());
}

Pending AwaitedReplies::Add(Awaited reply) {
  // Who asks again hears no second reply. What has failed is still to be asked for, unless this is
  // it.
  std::erase_if(awaited_, [&](const Entry& each) {
    // Entries in the other states stay, since their replies may still come and need a place to go
    // to.
    if (!each->IsLost()) return false;
    return !each->owner || each->IsSame(reply) ||
           (!each->IsAwaited() && each->owner == reply.owner && each->request == reply.request);
  });
  const bool isAwaited = reply.IsAwaited();
  if (isAwaited) reply.heardUntil = Clock::RealTime() + kHeardFor;
  if (reply.pending.IsOver()) reply.pending = NewPending(reply.owner.Get());
  const auto entry = std::make_shared<Awaited>(std::move(reply));
  awaited_.push_back(entry);
  // Nobody waits for an entry that starts as Sent, so no routine has to watch it.
  if (isAwaited) (void)Start(WaitInSilence(entry));
  return entry->pending;
}

template <class Matches>
AwaitedReplies::Entry AwaitedReplies::FindFirst(Matches matches) const {
  auto found = std::ranges::find_if(
      awaited_, [&](const Entry& each) { return !each->IsLost() && matches(*each); });
  // Lost entries get a second look only when nothing else fits.
  if (found == awaited_.end())
    found = std::ranges::find_if(awaited_, [&](const Entry& each) { return matches(*each); });
  return found == awaited_.end() ? nullptr : *found;
}

// What went out before an answered request has probably lost its reply.
void AwaitedReplies::PassBefore(const Entry& answered) {
  const auto end = std::ranges::find(awaited_, answered);
  const auto rest = std::remove_if(awaited_.begin(), end, [](const Entry& each) {
    // A message that is still held hasn't gone out, so its reply can't have been lost.
    if (!each->message.expired()) return false;
    if (each->state == State::Waiting) each->state = State::Passed;
    if (each->state == State::Overdue) each->state = State::Lost;
    // Entries that are still awaited stay however old they are; the others go once their time to
    // be heard is over.
    return !each->IsAwaited() && Clock::HasCome(each->heardUntil);
  });
  awaited_.erase(rest, end);
}

// Who has asked for the same again has it now, and hears no second one.
void AwaitedReplies::EndSame(const Entry& answered) {
  // Take has already erased the answered entry, so its own handler survives this loop.
  for (const Entry& each : awaited_)
    if (each->IsSame(*answered)) {
      each->pending.End();
      each->Abandon();
      each->onReply = nullptr;
    }
}

std::function<void()> AwaitedReplies::Take(const wire::Msg_S2C& msg) {
  const bool isResult = msg.proto_id() == wire::COMMON_RESULT_S2C;
  const bool isError = msg.proto_id() == wire::SYSTEM_ERROR_S2C;
  wire::CommonResult_S2C result = msg.common_result_s2c();
  const Entry entry = FindFirst([&](const Awaited& each) {
    // It doesn't say which request has failed.
    if (isError) return each.IsAwaited() && !each.IsLost();
    if (isResult && each.request != result.proto_id()) return false;
    // A refusal stands in for whatever reply was expected. A good result counts only where the
    // shared result is itself the awaited reply; otherwise the real one is still to come.
    return each.reply == msg.proto_id() || (isResult && !result.result());
  });
  if (isError) isErrorQuiet_ = entry && entry->isQuiet;
  if (!entry) return {};
  if (isError) {
    result.set_proto_id(entry->request);
    result.set_result(false);
    result.set_code(msg.system_error_s2c().code());
  }
  const bool isAnswered = entry->reply == msg.proto_id();
  if (!isError) PassBefore(entry);
  // A patient entry isn't told of server trouble at once. As Failed it keeps its place, and
  // WaitInSilence tells it later.
  if (!isAnswered && entry->isPatient && result.code() == wire::ERROR_SERVER) {
    entry->state = entry->IsAwaited() ? State::Failed : State::Lost;
    return {};
  }
  // An error may have meant something else: then the reply is still to come.
  if (isError) {
    entry->state = State::Lost;
    entry->heardUntil = 0;
  } else {
    std::erase(awaited_, entry);
  }
  if (entry->state == State::Sent) return {};
  // Unlike the empty function above, this one counts the message as taken, though nothing is done
  // with it.
  if (!entry->IsWanted()) return [] {};
  if (isAnswered && !entry->IsAwaited()) EndSame(entry);
  const bool isRefused = !isAnswered && result.code() != wire::ERROR_SERVER;
  if (isRefused)
    entry->pending.Refuse(ServerErrors::Describe(result.code(), "150500340"));
  else
    entry->pending.End();
  // The message is held by reference, so this function has to run while the message lives. The
  // result below is copied.
  if (isAnswered) return [entry, &msg] { entry->onReply(msg); };
  return [entry, result] { entry->onNone(&result); };
}

void AwaitedReplies::DropSent() {
  std::vector<Entry> dropped;
  std::erase_if(awaited_, [&](const Entry& each) {
    // What hasn't gone out yet keeps its place.
    if (!each->message.expired()) return false;
    if (each->IsAwaited()) dropped.push_back(each);
    return true;
  });
  // Told only after the list is settled, because a handler may ask again and so change awaited_.
  for (const Entry& each : dropped) TellNone(each);
}

void AwaitedReplies::TellNone(const Entry& entry) {
  entry->pending.End();
  if (entry->IsWanted()) entry->onNone(nullptr);
}

void AwaitedReplies::OnFocus(bool isFocus) {
  if (isFocus) seenSince_ = Clock::RealTime();
}

// Time counts from the later of the start and the last return to the front: begun at 100 with a
// return at 130, ten seconds are over at 140, not at 110.
bool AwaitedReplies::HaveWaited(double seconds, double since) const {
  return !EternalGameObject::runInBackground &&
         Clock::HasCome(std::max(since, seenSince_) + seconds);
}

Routine AwaitedReplies::WaitInSilence(Entry entry) {
  co_await Until([this, entry, begun = Clock::RealTime()] {
    const bool rests = entry->state == State::Failed && entry->isRepeated;
    return HaveWaited((rests ? 2 : 1) * Pending::kLongest, begun);
  });
  // While the app slept, it may have come without being heard.
  co_await Until(
      [] { return !SocketClient::GetSocketClient() || !SocketClient::Instance().HasMessages(); });
  // Looked up only now, since the list may have changed while the routine waited.
  const auto found = std::ranges::find(awaited_, entry);
  if (found == awaited_.end() || !entry->IsAwaited()) {
    entry->pending.End();
    co_return;
  }
  // A message taken back before it went out gets no reply, so its place can go. One that has gone
  // out keeps its place for a late reply.
  if (entry->state == State::Failed ||
      (SocketClient::GetSocketClient() && SocketClient::Instance().TakeBack(entry->message.lock())))
    awaited_.erase(found);
  entry->Abandon();
  TellNone(entry);
}

Routine AwaitedReplies::TellOfSilence(Pending answer) {
  // A logout in the meantime changes this count, and then the toast is left out.
  const int logouts = LoginSession::logouts;
  co_await Until([this, answer, begun = Clock::RealTime()] {
    return answer.IsOver() || HaveWaited(Pending::kLongest, begun);
  });
  const bool isBusy = MessageProcessor::isUserBusy && MessageProcessor::isUserBusy();
  const bool isWaiting = !answer.IsOver() && logouts == LoginSession::logouts;
  // An open alert may say more.
  if (isWaiting && !isBusy && !TipManager::IsUserAsked()) TipManager::Toast("150500340.goesOn");
}
