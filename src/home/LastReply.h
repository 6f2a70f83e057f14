#pragma once
#include "engine/scene/Type.h"

namespace google::protobuf {
class Message;
}

// What the server said last, for a panel that is whole from its first frame on, also after a new
// start. One reply of each kind is kept on the device, for the user who is signed in:
//
//   wire::RequestTrainInfo_S2C plan;
//   if (LastReply::Read(plan, LastReply::Age::Today)) Show(plan);
//   …
//   LastReply::Keep(reply);
class LastReply {
  RECORD(LastReply)
  // Today ends at midnight, here or in China, as `EternalGameObject::newDay` has it.
  enum class Age { Any, Today };

  static bool Read(google::protobuf::Message& reply, Age age = Age::Any);
  static void Keep(const google::protobuf::Message& reply);
  // All of this user.
  static void Forget();
};
