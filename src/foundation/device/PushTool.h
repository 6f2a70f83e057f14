#pragma once
#include <string>

#include "engine/Engine.h"

// Tells the push service whom this machine belongs to. The service itself brings and shows the
// messages; a machine without one leaves all this out.
class PushTool : public Component {
  COMPONENT(PushTool, Component)
 public:
  MANAGER(PushTool)

  void Init() { SetTags_ChannelAndCP(); }
  void SetTags_ChannelAndCP();
  // After each login.
  void SetUserPushTagsAndAlia(const std::string& userId);
  // After the logout.
  void ForgetUser();
  void StopPushService();
  bool IsPushStopped() const;
  void RestartPush();
};
