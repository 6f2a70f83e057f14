// Friends: found, recommended, invited, added, pinned, removed.
#include "backend/Friends.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "backend/GameServer.h"
#include "backend/Loop.h"
#include "backend/MessageAnswers.h"
#include "net/protocol/Messages.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {
namespace {

// Turns the app's requests about friends into calls on the friend list, and answers with people as
// the caller sees them. Ids arrive as text and go through this lookup, where 0 means nobody.
// Friends keeps the relations and, through Seen, makes the entries for lists, additions, searches
// and recommendations. Recommendations also keep a table of the days on which they popped up, and
// one kind of them is pushed later from the loop.
int64_t FindUser(Call& call, const std::string& id) {
  return call.server.accounts.FindUser(id, "");
}

// All on one page.
wire::GetFriendlyList_S2C GetFriends(Call& call, const wire::GetFriendlyList_C2S& request) {
  Friends friends(call.server);
  wire::GetFriendlyList_S2C reply;
  reply.set_type(request.type());
  // The page number is only echoed: whichever page is asked for, the whole list comes. A type
  // other than the two below gets an empty list.
  reply.set_current_page(request.current_page());
  std::vector<int64_t> found;
  if (request.type() == wire::ME_FOLLOW) found = friends.Of(call.user);
  if (request.type() == wire::FOLLOW_ME) found = friends.WhoAdded(call.user);
  for (const int64_t each : found)
    *reply.add_friendly_info_list() = friends.Seen(call.user, each, request.type());
  reply.set_total_num(reply.friendly_info_list_size());
  return reply;
}

wire::AddFriend_S2C AddFriends(Call& call, const wire::AddFriend_C2S& request) {
  Friends friends(call.server);
  wire::AddFriend_S2C reply;
  // One result for each id, in the order of the request; an id that fails doesn't stop the ones
  // after it.
  for (const std::string& id : request.friend_user_id()) {
    wire::AddFriendResult& result = *reply.add_add_friend_result();
    result.set_is_initiative(true);
    const int64_t other = FindUser(call, id);
    result.set_is_success(other != 0 && other != call.user);
    if (!result.is_success()) {
      // An unknown id gives 0 and so "friends.gone"; any other number can only get here by being
      // the caller's own.
      result.set_fail_reason(other ? "friends.oneself" : "friends.gone");
      continue;
    }
    // Added before Seen is asked, so that the entry in the reply is made with the friendship
    // already in place.
    friends.Add(call.user, other);
    *result.mutable_friendly_info() = friends.Seen(call.user, other, wire::ME_FOLLOW);
  }
  return reply;
}

wire::DelFriend_S2C DeleteFriends(Call& call, const wire::DelFriend_C2S& request) {
  Friends friends(call.server);
  for (const std::string& id : request.friend_user_id())
    friends.Remove(call.user, FindUser(call, id));
  wire::DelFriend_S2C reply;
  // The reply doesn't depend on what was removed: the same ids go back, now marked as strangers.
  reply.set_is_success(true);
  *reply.mutable_friend_user_id() = request.friend_user_id();
  reply.set_friendly_type(wire::STRANGER);
  return reply;
}

// Pinning and loosening differ only in the flag and the reply type, which must have a result and a
// code. The code is set only on failure.
template <class Reply>
Reply Pin(Call& call, const std::string& id, bool isPinned) {
  Reply reply;
  reply.set_result(Friends(call.server).Pin(call.user, FindUser(call, id), isPinned));
  if (!reply.result()) reply.set_code(wire::ERROR_PARAM);
  return reply;
}
wire::RequestFriendTop_S2C PinFriend(Call& call, const wire::RequestFriendTop_C2S& request) {
  return Pin<wire::RequestFriendTop_S2C>(call, request.user_id(), true);
}
wire::RequestFriendUnTop_S2C LoosenFriend(Call& call, const wire::RequestFriendUnTop_C2S& request) {
  return Pin<wire::RequestFriendUnTop_S2C>(call, request.user_id(), false);
}

// ---- Finding people

std::string Lower(std::string text) {
  // Only the 26 ASCII letters change. Other bytes stay as they are, so UTF-8 text remains whole,
  // but its accented letters still differ by case.
  for (char& letter : text)
    if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
  return text;
}

// By a part of the name, or by the whole number that is shown.
wire::FindFriend_S2C Find(Call& call, const wire::FindFriend_C2S& request) {
  Friends friends(call.server);
  const std::string text = Lower(request.text());
  const int page = std::max(1, request.page());
  const int size = request.page_count() > 0 ? request.page_count() : 20;
  wire::FindFriend_S2C reply;
  reply.set_type(request.type());
  reply.set_page(page);
  // Counts the matches, not the people looked at. With a size of 20, matches 0 to 19 give page 1
  // and match 20 gives 20 / 20 + 1 = 2. Pages fit together only while Everybody keeps its order.
  int found = 0;
  for (const int64_t user : call.server.world.Everybody()) {
    const wire::UserInfo info = call.server.accounts.Info(user);
    // The number must be equal as a whole, while the name need only contain the text. An empty
    // text is contained in any name, so it finds everybody.
    if (info.display_user_id() != text && Lower(info.nick()).find(text) == std::string::npos)
      continue;
    if (found++ / size + 1 == page)
      *reply.add_user_info_list() = friends.Seen(call.user, user, wire::FIND);
  }
  return reply;
}

// Who is about as good, the nearest first, and not yet a friend. What pops up by itself does so
// once a week for each occasion.
wire::FriendsRecommend_S2C Choose(Call& call, const wire::FriendsRecommend_C2S& request) {
  const wire::FriendsRecommendType occasion = request.friends_recommend_type();
  wire::FriendsRecommend_S2C reply;
  reply.set_friends_recommend_type(occasion);
  const bool isAsked = occasion == wire::USER_INITIATIVE_RECOMMEND;
  if (!isAsked) {
    Store& store = call.server.store;
    store.Run(
        "CREATE TABLE IF NOT EXISTS recommendations (user INTEGER, occasion INTEGER, day INTEGER,"
        " PRIMARY KEY (user, occasion, day)) WITHOUT ROWID");
    // One statement both checks and records. If today is day 100, a row from day 94 to 100 blocks
    // the insert and one from day 93 doesn't. No returned row means that this occasion has had its
    // turn, and the reply goes out without people. What the user asks for is neither limited nor
    // recorded.
    const auto rows = store.Run(
        "INSERT INTO recommendations SELECT ?1, ?2, ?3 WHERE NOT EXISTS (SELECT 1 FROM"
        " recommendations WHERE user = ?1 AND occasion = ?2 AND day > ?3 - 7)"
        " RETURNING day",
        {call.user, int64_t{occasion}, int64_t{World::Today()}});
    if (rows.empty()) return reply;
  }
  World& world = call.server.world;
  const auto valueOf = [&](int64_t user) {
    return world.StandingOf(user).ValueIn(wire::BRAIN_SUM);
  };
  const double own = valueOf(call.user);
  Friends friends(call.server);
  // Sorted by distance, then by user number; the number in the pair keeps two people at the same
  // distance from merging into one. With an own value of 120, somebody at 110 (distance 10) comes
  // before somebody at 135 (distance 15).
  std::set<std::pair<double, int64_t>> nearest;
  for (const int64_t user : world.Everybody())
    if (user != call.user && !friends.IsFriend(call.user, user))
      nearest.emplace(std::abs(valueOf(user) - own), user);
  const int count = isAsked ? 12 : 6;
  for (const auto& [distance, user] : nearest) {
    if (reply.friendly_info_list_size() == count) break;
    *reply.add_friendly_info_list() = friends.Seen(call.user, user, wire::RECOMMEND);
  }
  return reply;
}

// Whoever has finished the plan sees the ring of the day close first.
void Recommend(Call& call, const wire::FriendsRecommend_C2S& request) {
  constexpr double kRing = 2;
  // Chosen at once, even when it is sent later, so the weekly record is made at the time of the
  // request.
  const wire::FriendsRecommend_S2C reply = Choose(call, request);
  if (request.friends_recommend_type() != wire::DAILY_TRAIN_RECOMMEND) return call.Send(reply);
  // The function runs after this handler has returned, so it takes the server, the user number and
  // a copy of the reply, and not the call.
  call.server.loop.After(kRing, [&server = call.server, user = call.user, reply] {
    server.game->Push(wire::WrapReply(reply), user);
  });
}

// ---- The address book

wire::ReportContact_S2C TakeContacts(Call& call, const wire::ReportContact_C2S& request) {
  Friends friends(call.server);
  wire::ReportContact_S2C reply;
  for (const wire::ContactItem& contact : request.items()) {
    // Accounts come first and the invented people second, so an account wins if both have the
    // number.
    int64_t user = call.server.accounts.FindPhone(contact.phone_num());
    if (!user) user = People::FindPhone(contact.phone_num());
    // Puts the contact into one of the two lists and fills it in there. Number and name are copied
    // from the address book; the fields after the check for a user come from the account.
    wire::ContactItem& item = user ? *reply.add_register_users() : *reply.add_un_register_users();
    item.set_phone_num(contact.phone_num());
    item.set_nick_name(contact.nick_name());
    item.set_status(wire::CONTACT_UN_REGISTERED);
    if (!user) continue;
    const wire::UserInfo info = call.server.accounts.Info(user);
    item.set_status(friends.IsFriend(call.user, user) ? wire::CONTACT_REGISTERED_FRIEND
                                                      : wire::CONTACT_REGISTERED_UN_FRIEND);
    item.set_logo_url(info.head_img_url());
    item.set_sex(info.sex());
    item.set_friend_user_id(info.user_id());
  }
  return reply;
}

// Nobody's phone is bothered from here.
wire::InvitationBySMS_S2C Invite(Call& call, const wire::InvitationBySMS_C2S& request) {
  wire::InvitationBySMS_S2C reply;
  // Success means only that the text passes as a phone number.
  reply.set_is_success(Accounts::IsPhone(request.phone_num()));
  if (!reply.is_success()) reply.set_error_msg("351000699");
  return reply;
}

// Recommend is the one here that returns nothing and sends its reply itself.
const MessageAnswers friendsAnswers{GetFriends, AddFriends, DeleteFriends, PinFriend, LoosenFriend,
                                    Find,       Recommend,  TakeContacts,  Invite};
}  // namespace
}  // namespace backend
