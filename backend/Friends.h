#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "backend/Server.h"
#include "net/protocol/social.pb.h"

namespace backend {

// Who has added whom, and how people see each other because of it. The animals add whoever has
// added them, a little later.
class Friends {
 public:
  explicit Friends(Server& server);

  // Whom the user has added, the oldest friendship first.
  std::vector<int64_t> Of(int64_t user);
  std::vector<int64_t> WhoAdded(int64_t user);
  bool IsFriend(int64_t user, int64_t other);
  // The other one is told. Nothing when they are friends already.
  void Add(int64_t user, int64_t other);
  void Remove(int64_t user, int64_t other);
  // False when that one is no friend.
  bool Pin(int64_t user, int64_t other, bool isPinned);

  // Their messages are kept from the user.
  bool IsBlocked(int64_t user, int64_t other);
  void Block(int64_t user, int64_t other, bool isBlocked);

  // What this user gets to see of somebody, perhaps themselves.
  wire::UserInfo Profile(int64_t by, int64_t user);
  // Somebody in a list that this user gets.
  wire::FriendlyInfo Seen(int64_t by, int64_t user, wire::FriendlyType type);

 private:
  std::vector<int64_t> Select(const char* statement, int64_t user);
  int MatchPlaceOf(int64_t user);

  Server& server_;
  // Of the last day of the match: lists ask for that of everybody in them.
  std::optional<std::vector<World::Place>> matchPlaces_;
};

}  // namespace backend
