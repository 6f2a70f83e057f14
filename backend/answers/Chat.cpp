// Private messages: two users write to each other, and the animals write back.
#include <algorithm>
#include <array>

#include "backend/Friends.h"
#include "backend/GameServer.h"
#include "backend/Loop.h"
#include "backend/MessageAnswers.h"
#include "engine/Clock.h"
#include "engine/controls/Characters.h"
#include "net/protocol/Messages.h"
#include "net/protocol/social.pb.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {
namespace {

// `isShut`: the receiver didn't want it, and never sees it.
struct Note {
  // Both ends are user ids, and the time is in Unix milliseconds.
  int64_t from, to, time;
  std::string text;
  bool isRead, isShut;
};

// A thin layer over the `chats` table, which holds all the state. Requests and the animals' timers
// each make their own for a moment, so nothing may be kept in its fields between two of them.
class Chats {
 public:
  explicit Chats(Server& server) : server_(server), friends_(server) {
    // Runs with each new object, so it has to do nothing when the table is there. `number` is the
    // row id, and the queries sort by it rather than by time, which two messages can share.
    server_.store.Run(
        "CREATE TABLE IF NOT EXISTS chats (number INTEGER PRIMARY KEY, user INTEGER,"
        " receiver INTEGER, time INTEGER, content TEXT, read INTEGER, shut INTEGER)");
    // Conversations are looked up from both ends, so each direction has its index.
    server_.store.Run("CREATE INDEX IF NOT EXISTS chats_to ON chats (receiver, user)");
    server_.store.Run("CREATE INDEX IF NOT EXISTS chats_from ON chats (user, receiver)");
  }

  // Whether the message is shut is decided here, once, and stored with it. Lifting a block later
  // doesn't bring the old messages out.
  Note Add(int64_t from, int64_t to, const std::string& text) {
    const Note note{.from = from,
                    .to = to,
                    .time = engine::Clock::UnixMillis(),
                    .text = text,
                    .isRead = false,
                    .isShut = IsShut(from, to)};
    server_.store.Run(
        "INSERT INTO chats (user, receiver, time, content, read, shut) VALUES (?, ?, ?, ?, 0, ?)",
        {from, to, note.time, text, int64_t{note.isShut}});
    return note;
  }

  // What two users see of each other's messages, the newest first. Each sees their own.
  std::vector<Note> Between(int64_t user, int64_t other, int page, int size) {
    // The sender's half of the condition doesn't look at `shut`, so a blocked sender still finds
    // the message in the chat. Pages count from 1: page 3 of 20 skips 40 rows. Page 0 would give a
    // negative offset, which `GetChat` rules out.
    return Select(
        "SELECT user, receiver, time, content, read, shut FROM chats"
        " WHERE (user = ?1 AND receiver = ?2) OR (user = ?2 AND receiver = ?1 AND NOT shut)"
        " ORDER BY number DESC LIMIT ?3 OFFSET ?4",
        {user, other, int64_t{size}, int64_t{size} * (page - 1)});
  }

  // The last message with everybody, the newest first; what the user has written counts as read.
  std::vector<Note> Last(int64_t user) {
    // SQLite takes the bare columns of a group from the row that holds its `max(number)`, so each
    // group yields its latest message whole. Another aggregate here would break that. The constant
    // 0 fills the place of `shut`, which `Select` expects as sixth column.
    std::vector<Note> last = Select(
        "SELECT user, receiver, time, content, read OR user = ?1, 0"
        " FROM (SELECT *, max(number),"
        "   CASE user WHEN ?1 THEN receiver ELSE user END AS other FROM chats"
        "   WHERE user = ?1 OR (receiver = ?1 AND NOT shut) GROUP BY other)"
        " ORDER BY number DESC",
        {user});
    // A chat whose other side no longer has an account is dropped here, before `GetChats` cuts the
    // list into pages, so that no page comes out short because of it.
    std::erase_if(last, [&](const Note& note) {
      const int64_t other = note.from == user ? note.to : note.from;
      return !server_.accounts.FindUser(std::to_string(other), "");
    });
    return last;
  }

  // Marks what `other` has written to `user`, not the other way round.
  void Read(int64_t user, int64_t other) {
    server_.store.Run("UPDATE chats SET read = 1 WHERE receiver = ? AND user = ? AND NOT read",
                      {user, other});
  }

  // The message as `by` sees it: both profiles are made from that user's point of view, so the
  // same note can look different to its two ends.
  wire::IMMessage Seen(int64_t by, const Note& note) {
    wire::IMMessage message;
    *message.mutable_user() = friends_.Profile(by, note.from);
    *message.mutable_receive() = friends_.Profile(by, note.to);
    message.set_send_time(note.time);
    message.set_content(note.text);
    message.set_is_read(note.isRead);
    // Nobody is told that they are blocked.
    message.set_is_shield(note.isShut && by == note.to);
    return message;
  }

  // Goes to the receiver and is built from their side. Only here can the shield flag come out
  // true, as the lists leave shut messages out for a receiver.
  void Push(const Note& note) {
    wire::RequestIMMessageSend_S2C news;
    *news.mutable_message() = Seen(note.to, note);
    server_.game->Push(wire::WrapReply(news), note.to);
  }

 private:
  // A block by the receiver decides at once. Otherwise a receiver who has shut out strangers still
  // gets messages from friends and from anybody they have written to themselves, so an answer to
  // their own message comes through.
  bool IsShut(int64_t from, int64_t to) {
    if (friends_.IsBlocked(to, from)) return true;
    return server_.store.Load<wire::RequestIMMessageIsShield_S2C>(to).is_shield() &&
           !friends_.IsFriend(to, from) && !HasWritten(to, from);
  }

  // Shut messages count as well: trying to write is enough to let the other one answer.
  bool HasWritten(int64_t from, int64_t to) {
    return !server_.store
                .Run("SELECT 1 FROM chats WHERE user = ? AND receiver = ? LIMIT 1", {from, to})
                .empty();
  }

  // The statement must yield sender, receiver, time, text, read and shut in this order. `std::get`
  // throws if a column holds another type, a null included.
  std::vector<Note> Select(const char* statement, const Store::Row& values) {
    std::vector<Note> found;
    for (const auto& row : server_.store.Run(statement, values)) {
      const auto number = [&](size_t column) { return std::get<int64_t>(row[column]); };
      found.push_back({.from = number(0),
                       .to = number(1),
                       .time = number(2),
                       .text = std::get<std::string>(row[3]),
                       .isRead = number(4) != 0,
                       .isShut = number(5) != 0});
    }
    return found;
  }

  Server& server_;
  Friends friends_;
};

// ---- What the animals say

// Of their day, as it was; then of this and that.
std::string AnswerOf(Server& server, int64_t animal, int said) {
  // `said` is how many messages the animal has sent this user before. 0 gives the greeting; 1, 4,
  // 7 and so on give the week's best score, if there are plays; the rest take turns through the
  // four phrases. So 2 gives the third phrase, 3 the fourth and 5 the second.
  const bool isEnglish = People::SpeaksEnglish(animal);
  if (said == 0) return isEnglish ? "Hi! Nice to hear from you" : "你好呀，很高兴收到你的消息";
  // Seven days, today included. The check for an empty list below is needed, as the best play is
  // dereferenced.
  const auto plays = server.world.PlaysOf(animal, World::Today() - 6, World::Today());
  if (said % 3 == 1 && !plays.empty()) {
    const auto best = std::ranges::max_element(plays, {}, &Play::score);
    const std::string score = std::to_string(best->score);
    return isEnglish ? "My best score this week is " + score + ". And yours?"
                     : "我这周最高 " + score + " 分，你呢？";
  }
  constexpr std::array kChinese = {"今天的计划你练完了吗？", "我先去练一局，等会儿聊",
                                   "慢慢来，明天会更顺", "哈哈，那就说定了"};
  constexpr std::array kEnglish = {"Have you finished today's plan?",
                                   "One quick round, then I'm back",
                                   "Take your time, tomorrow will be easier", "Ha, it's a deal"};
  const auto turn = static_cast<size_t>(said);
  return isEnglish ? kEnglish[turn % kEnglish.size()] : kChinese[turn % kChinese.size()];
}

// The timer outlives the request, so it takes the ids by value and the server by reference, and
// makes its own `Chats` when it fires.
void AnswerLater(Server& server, int64_t animal, int64_t user) {
  constexpr double kTyping = 2;
  server.loop.After(kTyping, [&server, animal, user] {
    // The account may have gone while the animal was typing.
    if (!server.accounts.FindUser(std::to_string(user), "")) return;
    Chats chats(server);
    chats.Read(animal, user);
    // Counted before the answer is added, so the first answer sees 0 and becomes the greeting.
    const auto rows = server.store.Run("SELECT count(*) FROM chats WHERE user = ? AND receiver = ?",
                                       {animal, user});
    const int said = static_cast<int>(std::get<int64_t>(rows[0][0]));
    chats.Push(chats.Add(animal, user, AnswerOf(server, animal, said)));
  });
}

// ---- Requests

int64_t FindUser(Call& call, int user) {
  // Refuses an unknown user and the caller alike, so the two ends of a chat always differ. `Seen`
  // tells sender from receiver by that.
  const int64_t found = call.server.accounts.FindUser(std::to_string(user), "");
  if (!found || found == call.user) throw Refusal{wire::ERROR_PARAM};
  return found;
}

wire::RequestIMMessageSend_S2C Take(Call& call, const wire::RequestIMMessageSend_C2S& request) {
  constexpr int kLongest = 500;
  // Checked before anything is stored, so a refused message leaves no trace.
  if (request.content().empty() || engine::Characters::Units(request.content()) > kLongest)
    throw Refusal{wire::ERROR_PARAM};
  const int64_t other = FindUser(call, request.receive_id());
  Chats chats(call.server);
  const Note note = chats.Add(call.user, other, request.content());
  // An animal has no app to push to; it answers by the timer instead.
  if (People::Has(other))
    AnswerLater(call.server, other, call.user);
  else
    chats.Push(note);
  wire::RequestIMMessageSend_S2C reply;
  *reply.mutable_message() = chats.Seen(call.user, note);
  return reply;
}

// A missing count of 0 becomes 1, and no request can fetch more than 100 rows at once.
int SizeOf(int wanted) { return std::clamp(wanted, 1, 100); }

wire::RequestIMMessageList_S2C GetChat(Call& call, const wire::RequestIMMessageList_C2S& request) {
  Chats chats(call.server);
  wire::RequestIMMessageList_S2C reply;
  reply.set_page(std::max(1, request.page()));
  for (const Note& note : chats.Between(call.user, FindUser(call, request.friend_user_id()),
                                        reply.page(), SizeOf(request.page_count())))
    *reply.add_messages() = chats.Seen(call.user, note);
  return reply;
}

wire::RequestHistoryIMMessageList_S2C GetChats(
    Call& call, const wire::RequestHistoryIMMessageList_C2S& request) {
  Chats chats(call.server);
  wire::RequestHistoryIMMessageList_S2C reply;
  reply.set_page(std::max(1, request.page()));
  reply.set_is_shield(call.Load<wire::RequestIMMessageIsShield_S2C>().is_shield());
  const auto last = chats.Last(call.user);
  const size_t size = static_cast<size_t>(SizeOf(request.page_count()));
  // Pages are cut from the full list in memory: page 2 of 20 starts at index 20. A page past the
  // end comes back empty.
  for (size_t i = size * static_cast<size_t>(reply.page() - 1);
       i < last.size() && reply.messages_size() < static_cast<int>(size); ++i)
    *reply.add_messages() = chats.Seen(call.user, last[i]);
  return reply;
}

wire::RequestIMMessageIsRead_S2C TakeReceipt(Call& call,
                                             const wire::RequestIMMessageIsRead_C2S& request) {
  Chats(call.server).Read(call.user, FindUser(call, request.user_id()));
  wire::RequestIMMessageIsRead_S2C reply;
  reply.set_is_success(true);
  return reply;
}

wire::RequestIMMessageUserOption_S2C Block(Call& call,
                                           const wire::RequestIMMessageUserOption_C2S& request) {
  Friends(call.server).Block(call.user, FindUser(call, request.user_id()), request.is_shield());
  wire::RequestIMMessageUserOption_S2C reply;
  reply.set_user_id(request.user_id());
  reply.set_is_shield(request.is_shield());
  reply.set_is_success("1");
  return reply;
}

// Whether strangers may write. Type 1 asks, 2 sets.
wire::RequestIMMessageIsShield_S2C BlockStrangers(
    Call& call, const wire::RequestIMMessageIsShield_C2S& request) {
  // The reply type is also the stored setting. `IsShut` loads the same record for the receiver, so
  // the two must keep using one type.
  auto reply = call.Load<wire::RequestIMMessageIsShield_S2C>();
  if (request.type() != 2) return reply;
  reply.set_is_shield(request.is_shield());
  call.Save(reply);
  return reply;
}

const MessageAnswers chatAnswers{Take, GetChat, GetChats, TakeReceipt, Block, BlockStrangers};
}  // namespace
}  // namespace backend
