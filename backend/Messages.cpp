/*
 * Keeps what users are told, one packed record in each row, and pushes new messages to the app.
 * Reading the list is also what creates the messages that come by themselves: `Of` first adds what
 * has fallen due, and `Get` goes through `Of`. This can be repeated at will, because user and
 * topic are unique together: a topic that already has a row is skipped, even if its message is
 * gone. Deleting therefore empties a row and never removes it.
 */
#include "backend/Messages.h"

#include <algorithm>
#include <chrono>

#include "backend/Days.h"
#include "backend/Friends.h"
#include "backend/GameServer.h"
#include "backend/MessageAnswers.h"
#include "backend/Notices.h"
#include "engine/Clock.h"
#include "net/protocol/Messages.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {
namespace {

int64_t MorningOf(int day) { return World::TimeOf(day, 8); }

wire::SystemMessageDetail_S2C About(wire::SystemMessageTypeEnum type, const std::string& title,
                                    int day) {
  wire::SystemMessageDetail_S2C message;
  message.mutable_system_message()->set_system_message_type(type);
  message.mutable_system_message()->set_title(title);
  message.mutable_system_message()->set_time(MorningOf(day));
  return message;
}

void AddText(wire::SystemMessageDetail_S2C& message, const std::string& text) {
  wire::ArticleContentItem& block = *message.add_content();
  block.set_type(wire::ARTICLE_TYPE_TEXT);
  block.set_data(text);
}

// With a gift of points.
wire::SystemMessageDetail_S2C Welcome() {
  constexpr int kGift = 1;
  wire::SystemMessageDetail_S2C message =
      About(wire::SYSTEM_MESSAGE_WITH_GIFT, "<L>messages.welcome</L>", 0);
  // `About` has set the morning of day 0, which means nothing here; the welcome carries the moment
  // in which it is made.
  message.mutable_system_message()->set_time(engine::Clock::UnixMillis());
  message.mutable_system_message()->set_is_important(true);
  AddText(message, "messages.welcome.days");
  AddText(message, "messages.welcome.gift");
  wire::Gift& gift = *message.add_gifts();
  gift.set_id(kGift);
  gift.set_count(1);
  gift.set_received(false);
  gift.set_expired(false);
  gift.add_language_params(std::to_string(50));
  // From then on `Of` reports the message as expired, thirty days after it was made.
  message.set_end_time(engine::Clock::UnixMillis() + 30 * kDay);
  return message;
}

}  // namespace

Messages::Messages(Server& server) : server_(server) {
  server_.store.Run(
      "CREATE TABLE IF NOT EXISTS messages (id INTEGER PRIMARY KEY AUTOINCREMENT, user INTEGER,"
      " topic TEXT, time INTEGER, message BLOB, UNIQUE (user, topic))");
}

// The user's last request about these channels is itself the stored record, so the kinds are
// looked up in its list.
bool Messages::IsOff(int64_t user, wire::SystemMessageTypeEnum type) {
  const auto off = server_.store.Load<wire::ResetMessageListChannel_C2S>(user);
  return std::ranges::find(off.close_list(), type) != off.close_list().end();
}

// `Add` changes the message that it gets, so the head that is pushed already has its number and
// time. When `Add` turns it down, nothing is pushed either.
void Messages::Post(int64_t user, wire::SystemMessageDetail_S2C message, const std::string& topic) {
  if (!Add(user, message, topic)) return;
  wire::NewSystemMessage_S2C news;
  *news.mutable_system_message() = message.system_message();
  server_.game->Push(wire::WrapReply(news), user);
}

bool Messages::Add(int64_t user, wire::SystemMessageDetail_S2C& message, const std::string& topic) {
  wire::SystemMessage& head = *message.mutable_system_message();
  if (IsOff(user, head.system_message_type())) return false;
  if (!head.has_time()) head.set_time(engine::Clock::UnixMillis());
  if (!head.has_show_type()) head.set_show_type(wire::MESSAGE_SHOW_NORMAL);
  head.set_is_read(false);
  // Null and not an empty text: SQLite takes nulls as different from each other in a unique
  // constraint, so messages without a topic never get in each other's way.
  const Store::Value about = topic.empty() ? Store::Value(nullptr) : Store::Value(topic);
  // The number is known only once the row is there, and it has to be inside the packed message,
  // too. So the row goes in without a message, and `Save` fills it. No row comes back when the
  // topic was taken.
  const auto rows = server_.store.Run(
      "INSERT OR IGNORE INTO messages (user, topic, time) VALUES (?, ?, ?) RETURNING id",
      {user, about, int64_t{head.time()}});
  if (rows.empty()) return false;
  head.set_id(static_cast<int>(std::get<int64_t>(rows[0][0])));
  Save(user, message);
  return true;
}

// Only the packed message changes. The list is sorted by the column `time`, so another time in the
// head doesn't move the message.
void Messages::Save(int64_t user, const wire::SystemMessageDetail_S2C& message) {
  server_.store.Run("UPDATE messages SET message = ? WHERE user = ? AND id = ?",
                    {server_.store.Pack(message), user, int64_t{message.system_message().id()}});
}

// True only if there was a message to take away: a second call finds null and returns false.
bool Messages::Delete(int64_t user, int id) {
  // The row stays, so that nobody is told the same again.
  return !server_.store
              .Run(
                  "UPDATE messages SET message = NULL WHERE user = ? AND id = ?"
                  " AND message IS NOT NULL RETURNING id",
                  {user, int64_t{id}})
              .empty();
}

wire::SystemMessageDetail_S2C Messages::Get(int64_t user, int id) {
  for (const auto& message : Of(user))
    if (message.system_message().id() == id) return message;
  throw Refusal{wire::ERROR_PARAM};
}

// Unlike `Of`, this adds nothing that is due, and returns the message as it was saved, without
// working out anew whether it has expired.
std::optional<wire::SystemMessageDetail_S2C> Messages::FindAbout(int64_t user,
                                                                 const std::string& topic) {
  const auto rows = server_.store.Run(
      "SELECT message FROM messages WHERE user = ? AND topic = ? AND message IS NOT NULL",
      {user, topic});
  wire::SystemMessageDetail_S2C message;
  if (rows.empty()) return {};
  server_.store.Unpack(std::get<std::string>(rows[0][0]), message);
  return message;
}

std::vector<wire::SystemMessageDetail_S2C> Messages::Of(int64_t user) {
  AddWhatIsDue(user);
  std::vector<wire::SystemMessageDetail_S2C> found;
  for (const auto& row : server_.store.Run("SELECT message FROM messages WHERE user = ? AND"
                                           " message IS NOT NULL ORDER BY time DESC, id DESC",
                                           {user})) {
    wire::SystemMessageDetail_S2C& message = found.emplace_back();
    server_.store.Unpack(std::get<std::string>(row[0]), message);
    // Worked out at each reading, and not written back. An end time of 0 means that the message
    // doesn't expire.
    const bool isExpired = message.end_time() && message.end_time() < engine::Clock::UnixMillis();
    message.set_expired(isExpired);
    message.mutable_system_message()->set_is_expired(isExpired);
    message.mutable_system_message()->set_is_received(message.received());
  }
  return found;
}

// ---- What comes by itself

void Messages::AddWhatIsDue(int64_t user) {
  const auto add = [&](wire::SystemMessageDetail_S2C message, const std::string& topic) {
    Add(user, message, topic);
  };
  // Tried at every reading, and let in once. While the user has this kind switched off no row is
  // made, so the message can still come later.
  add(Welcome(), "welcome");
  const int today = World::Today();
  const auto hasTrained = [&](int firstDay, int lastDay) {
    return !server_.world.PlaysOf(user, firstDay, lastDay).empty();
  };
  // On Monday, for the week before. Day 0 was a Thursday. It opens the newest report, so the one
  // from last Monday goes.
  const int monday = today - (today + 3) % 7;
  // For example, day 20089 was a Wednesday: (20089 + 3) % 7 is 2, so Monday was day 20087 and the
  // topic is "week 20087".
  const std::string week = "week " + std::to_string(monday);
  // Topics are compared as texts, which gives the order of the days as long as their numbers have
  // equally many digits; five digits last from day 10000 to 99999. The rows stay, so an old report
  // doesn't come back.
  server_.store.Run(
      "UPDATE messages SET message = NULL WHERE user = ? AND topic LIKE 'week %' AND topic < ?",
      {user, week});
  if (hasTrained(monday - 7, monday - 1))
    add(About(wire::SYSTEM_MESSAGE_WEEKLY_GENERATE, "<L>messages.week</L>", monday), week);
  using namespace std::chrono;
  // `sys_days` counts from 1 January 1970, as the day numbers do, so both convert without an
  // offset.
  const year_month_day date{sys_days{days{today}}};
  const int newYear = static_cast<int>(sys_days{date.year() / 1 / 1}.time_since_epoch().count());
  if (today < newYear + 31 && hasTrained(newYear - 365, newYear - 1))
    add(About(wire::SYSTEM_MESSAGE_YEAR_GENERATE, "<L>messages.year</L>", newYear),
        "year " + std::to_string(static_cast<int>(date.year())));
  TellWhoPassed(user);
}

// Friends who were behind yesterday and are in front today.
void Messages::TellWhoPassed(int64_t user) {
  // Being level yesterday counts as behind, being level today not yet as in front. With 50
  // yesterday and 52 today, a friend who went from 48 to 55 is reported, one who had 51 yesterday
  // is not. Without a value of one's own yesterday nobody can pass. The topic holds friend and
  // day, so each friend is reported at most once a day.
  World& world = server_.world;
  const int today = World::Today();
  const auto valueOf = [&](int64_t each, int day) {
    return world.StandingOf(each, day).ValueIn(wire::BRAIN_SUM);
  };
  const double before = valueOf(user, today - 1), now = valueOf(user, today);
  for (const int64_t each : Friends(server_).Of(user))
    if (before > 0 && valueOf(each, today - 1) <= before && valueOf(each, today) > now)
      Notify(server_, user,
             {.type = wire::SYSTEM_MESSAGE_FRIEND_BRAIN_BEYOND,
              .from = each,
              .textId = "700100830",
              .topic = "passed " + std::to_string(each) + " " + std::to_string(today)});
}

}  // namespace backend
