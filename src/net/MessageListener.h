#pragma once
#include <unordered_map>

#include "engine/Engine.h"
#include "net/protocol/Messages.h"

// The message handlers of one scene object, which go with it. `MessageEventPoolManager` adds it to
// every object that listens.
class MessageListener : public Component {
  COMPONENT(MessageListener, Component)
 public:
  using MessageEvent = Callback<const wire::Msg_S2C&>;

  std::unordered_map<int, MessageEvent> handlers;  // by message id
};
