#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "backend/Server.h"
#include "net/protocol/social.pb.h"

namespace backend {

// What the server has written to its users.
//
//   Messages(server).Post(user, detail);
//
// Titles and contents may name texts of the app, as "<L>gift.title</L>" and "gift.text".
class Messages {
 public:
  explicit Messages(Server& server);

  // Kept, and told at once to those who are there. Number, time and the rest that nobody has said
  // are filled in. There is only one message about a topic, also after it was deleted. Nothing when
  // the user has switched that kind off.
  void Post(int64_t user, wire::SystemMessageDetail_S2C message, const std::string& topic = {});
  // The newest first, with what has become due since the last time.
  std::vector<wire::SystemMessageDetail_S2C> Of(int64_t user);
  // Throws a refusal when there is none.
  wire::SystemMessageDetail_S2C Get(int64_t user, int id);
  // None before it was posted, or once it was deleted.
  std::optional<wire::SystemMessageDetail_S2C> FindAbout(int64_t user, const std::string& topic);
  void Save(int64_t user, const wire::SystemMessageDetail_S2C& message);
  bool Delete(int64_t user, int id);

  // What the user doesn't want to get.
  bool IsOff(int64_t user, wire::SystemMessageTypeEnum type);

 private:
  // False when it is not to be sent.
  bool Add(int64_t user, wire::SystemMessageDetail_S2C& message, const std::string& topic);
  void AddWhatIsDue(int64_t user);
  void TellWhoPassed(int64_t user);

  Server& server_;
};

}  // namespace backend
