/*
 * Passes tags, alias and the on/off switch straight to the current device and keeps no state of
 * its own.
 */
#include "foundation/device/PushTool.h"

#include "foundation/MiscUtils.h"
#include "foundation/device/Device.h"

EXPOSE(PushTool, Instance, SetTags_ChannelAndCP, SetUserPushTagsAndAlia, StopPushService,
       IsPushStopped, RestartPush, Init)

void PushTool::SetTags_ChannelAndCP() {
  Device::Current().SetPushTags({MiscUtils::GetChannel(), MiscUtils::GetCurrentPlatform()});
}

void PushTool::SetUserPushTagsAndAlia(const std::string& userId) {
  // On a test channel user 42 gets the alias "test42", so it differs from that of user 42
  // elsewhere.
  Device::Current().SetPushAlias((MiscUtils::IsTestChannel() ? "test" : "") + userId);
}

void PushTool::ForgetUser() { Device::Current().SetPushAlias(""); }

void PushTool::StopPushService() { Device::Current().SetPushOn(false); }
bool PushTool::IsPushStopped() const { return !Device::Current().IsPushOn(); }
void PushTool::RestartPush() { Device::Current().SetPushOn(true); }
