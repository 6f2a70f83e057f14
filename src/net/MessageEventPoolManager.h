#pragma once
#include "net/MessageListener.h"

// Who hears which message. A common handler, which as a rule stays for the whole run, comes before
// all others. Else the living object that has registered last gets the message; once it is gone,
// the one before it is heard again. Rooms use `Listen` of MessageProcessor.h.
class MessageEventPoolManager {
 public:
  using MessageEvent = MessageListener::MessageEvent;

  // In place of an earlier one of the same id.
  static void AddMessageListener(wire::ProtoId protoId, MessageEvent action);
  static void RemoveCommonListener(wire::ProtoId protoId);

  static void AddMessageListener(SceneObject& go, wire::ProtoId protoId, MessageEvent action);
  static void RemoveTargetListener(SceneObject& go, wire::ProtoId protoId);
  // False when it had none.
  static bool RemoveAllListener(SceneObject& go);

  // Whoever has asked for the message hears it in place of the newest.
  static void ExecuteTargetListener(const wire::Msg_S2C& msg,
                                    const std::function<void()>& asker = {});
  // For messages that matter in several places: all objects that listen get it, in the order in
  // which they registered.
  static void ExecuteAllListeners(const wire::Msg_S2C& msg);
};
