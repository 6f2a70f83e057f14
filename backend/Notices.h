#pragma once
#include <cstdint>
#include <string>

#include "backend/Server.h"
#include "net/protocol/social.pb.h"

namespace backend {

// What one user gets to read because of another one.
struct Notice {
  wire::SystemMessageTypeEnum type;
  int64_t from;
  std::string textId;  // stands behind the name
  int record = 0;      // the comment that it is about
  std::string topic;   // see `Messages::Post`
};

// One of the user's `Messages`.
void Notify(Server& server, int64_t user, const Notice& notice);

}  // namespace backend
