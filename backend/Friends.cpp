/*
 * Keeps who has added and who has blocked whom, as one-way rows from one user to another, and
 * builds from them what one user sees of another. Adding a person sends them a notice; adding an
 * animal starts a timer, after which it adds the user back. Seen copies from Profile, so both hide
 * the same things.
 */
#include "backend/Friends.h"

#include <algorithm>

#include "backend/Loop.h"
#include "backend/Match.h"
#include "backend/Notices.h"

namespace backend {

Friends::Friends(Server& server) : server_(server) {
  server_.store.Run(
      "CREATE TABLE IF NOT EXISTS friends (number INTEGER PRIMARY KEY, user INTEGER,"
      " friend INTEGER, pinned INTEGER DEFAULT 0, UNIQUE (user, friend))");
  server_.store.Run(
      "CREATE TABLE IF NOT EXISTS blocks (user INTEGER, blocked INTEGER,"
      " PRIMARY KEY (user, blocked)) WITHOUT ROWID");
}

// Without those whose account is gone.
std::vector<int64_t> Friends::Select(const char* statement, int64_t user) {
  std::vector<int64_t> found;
  // The statement takes the user as its one value and must give user ids in its first column. Rows
  // of lost accounts stay in the table and are only passed over.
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
  // Keeps a repeated call from sending a second notice or starting another timer.
  if (IsFriend(user, other)) return;
  server_.store.Run("INSERT INTO friends (user, friend) VALUES (?, ?)", {user, other});
  // "… has added you".
  if (!People::Has(other))
    return Notify(server_, other,
                  {.type = wire::SYSTEM_MESSAGE_FRIEND_ADD, .from = user, .textId = "700100820"});
  constexpr double kHesitation = 8;
  // The user may have removed the animal again within the 8 seconds, so that is checked first. The
  // inner Add goes the other way and thereby tells the user, if that is a person.
  server_.loop.After(kHesitation, [&server = server_, user, other] {
    Friends friends(server);
    if (friends.IsFriend(user, other)) friends.Add(other, user);
  });
}

void Friends::Remove(int64_t user, int64_t other) {
  // Only this direction goes. If the other one has added the user, that row stays.
  server_.store.Run("DELETE FROM friends WHERE user = ? AND friend = ?", {user, other});
}

bool Friends::Pin(int64_t user, int64_t other, bool isPinned) {
  // RETURNING gives a row only if there was one to update, which is how a missing friendship
  // shows.
  return !server_.store
              .Run("UPDATE friends SET pinned = ? WHERE user = ? AND friend = ? RETURNING number",
                   {int64_t{isPinned}, user, other})
              .empty();
}

wire::FriendlyInfo Friends::Seen(int64_t by, int64_t user, wire::FriendlyType type) {
  const wire::UserInfo info = Profile(by, user);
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
  seen.set_brain_active_rank_index(info.brain_active_rank_index());
  return seen;
}

bool Friends::IsBlocked(int64_t user, int64_t other) {
  return !server_.store.Run("SELECT 1 FROM blocks WHERE user = ? AND blocked = ?", {user, other})
              .empty();
}

void Friends::Block(int64_t user, int64_t other, bool isBlocked) {
  server_.store.Run(isBlocked ? "INSERT OR IGNORE INTO blocks VALUES (?, ?)"
                              : "DELETE FROM blocks WHERE user = ? AND blocked = ?",
                    {user, other});
}

int Friends::MatchPlaceOf(int64_t user) {
  // Worked out once and never renewed, so an object kept for long would go on giving old places.
  if (!matchPlaces_) {
    Match match(server_);
    const int day = match.LatestDay();
    matchPlaces_ = match.Places(day, day);
  }
  return Match::PlaceIn(*matchPlaces_, user);
}

wire::UserInfo Friends::Profile(int64_t by, int64_t user) {
  wire::UserInfo info = server_.accounts.Info(user);
  info.set_brain_active_rank_index(MatchPlaceOf(user));
  // Users get their own profile with the phone number and pictures that haven't passed review.
  // Whatever others must not see has to be removed after this line.
  if (user == by) return info;
  info.clear_phone();
  const auto rows =
      server_.store.Run("SELECT pinned FROM friends WHERE user = ? AND friend = ?", {by, user});
  // One query serves both flags: a row means a friend, and its value tells whether it is pinned.
  info.set_is_friends(!rows.empty());
  info.set_is_top(!rows.empty() && std::get<int64_t>(rows[0][0]) != 0);
  info.set_is_shield(IsBlocked(by, user));
  auto& images = *info.mutable_images();
  images.erase(std::remove_if(images.begin(), images.end(),
                              [](const wire::GalleryImage& image) {
                                return image.review_status() != wire::IMAGE_REVIEW_SUCCESS;
                              }),
               images.end());
  return info;
}

}  // namespace backend
