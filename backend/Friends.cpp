#include "backend/Friends.h"

#include "backend/GameServer.h"
#include "backend/Loop.h"
#include "engine/Clock.h"
#include "net/protocol/Messages.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {

Friends::Friends(Server& server) : server_(server) {
  server_.store.Run(
      "CREATE TABLE IF NOT EXISTS friends (number INTEGER PRIMARY KEY, user INTEGER,"
      " friend INTEGER, pinned INTEGER DEFAULT 0, UNIQUE (user, friend))");
}

// Without those whose account is gone.
std::vector<int64_t> Friends::Select(const char* statement, int64_t user) {
  std::vector<int64_t> found;
  for (const auto& row : server_.store.Run(statement, {user})) {
    const int64_t each = std::get<int64_t>(row[0]);
    if (server_.accounts.FindUser(std::to_string(each), "")) found.push_back(each);
  }
  return found;
}

std::vector<int64_t> Friends::Of(int64_t user) {
  return Select("SELECT friend FROM friends WHERE user = ? ORDER BY number", user);
}

std::vector<int64_t> Friends::WhoAdded(int64_t user) {
  return Select("SELECT user FROM friends WHERE friend = ? ORDER BY number", user);
}

bool Friends::IsFriend(int64_t user, int64_t other) {
  return !server_.store.Run("SELECT 1 FROM friends WHERE user = ? AND friend = ?", {user, other})
              .empty();
}

void Friends::Add(int64_t user, int64_t other) {
  if (IsFriend(user, other)) return;
  server_.store.Run("INSERT INTO friends (user, friend) VALUES (?, ?)", {user, other});
  if (!People::Has(other)) return Tell(other, user);
  constexpr double kHesitation = 8;
  server_.loop.After(kHesitation, [&server = server_, user, other] {
    Friends friends(server);
    if (friends.IsFriend(user, other)) friends.Add(other, user);
  });
}

void Friends::Remove(int64_t user, int64_t other) {
  server_.store.Run("DELETE FROM friends WHERE user = ? AND friend = ?", {user, other});
}

bool Friends::Pin(int64_t user, int64_t other, bool isPinned) {
  return !server_.store
              .Run("UPDATE friends SET pinned = ? WHERE user = ? AND friend = ? RETURNING number",
                   {int64_t{isPinned}, user, other})
              .empty();
}

wire::FriendlyInfo Friends::Seen(int64_t by, int64_t user, wire::FriendlyType type) {
  wire::UserInfo info = server_.accounts.Info(user);
  Relate(by, user, info);
  wire::FriendlyInfo seen;
  seen.set_user_id(info.user_id());
  seen.set_display_id(info.display_user_id());
  seen.set_nick(info.nick());
  seen.set_head_img_url(info.head_img_url());
  seen.set_sex(info.sex());
  seen.set_age(info.age());
  seen.set_sign(info.sign());
  seen.set_appellation_id(0);
  seen.set_appellation_lv(0);
  seen.set_friendly_type(type);
  seen.set_is_follow(info.is_friends());
  seen.set_is_top(info.is_top());
  return seen;
}

void Friends::Relate(int64_t by, int64_t user, wire::UserInfo& info) {
  const auto rows =
      server_.store.Run("SELECT pinned FROM friends WHERE user = ? AND friend = ?", {by, user});
  info.set_is_friends(!rows.empty());
  info.set_is_top(!rows.empty() && std::get<int64_t>(rows[0][0]) != 0);
}

void Friends::Tell(int64_t user, int64_t friendId) {
  const wire::UserInfo info = server_.accounts.Info(friendId);
  wire::NewSystemMessage_S2C news;
  wire::SystemMessage& message = *news.mutable_system_message();
  const int64_t now = engine::Clock::UnixMillis();
  message.set_id(static_cast<int>(now / 1000));
  message.set_time(now);
  message.set_is_read(false);
  message.set_system_message_type(wire::SYSTEM_MESSAGE_FRIEND_ADD);
  message.set_show_type(wire::MESSAGE_SHOW_NORMAL);
  message.set_title(info.nick() + "<L>700100820</L>");  // "has added you"
  message.set_nick_name(info.nick());
  message.set_user_id(info.user_id());
  message.set_avatar_url(info.head_img_url());
  message.set_sex(info.sex());
  server_.game->Push(wire::WrapReply(news), user);
}

}  // namespace backend
