/*
 * Posts the app's version and channel to the address for notices and leaves both outcomes to the
 * caller's callbacks.
 */
#include "startup/ServerNotice.h"

#include "foundation/NetWorkConfigUtils.h"

void AskServerNotice(WebCallback answered, WebCallback failed) {
  MiscUtils::SendHttpPostRequest(
      NetWorkConfigUtils::HttpGetNoticeUrl(),
      {{"appVersion", MiscUtils::GetVersionName()}, {"appChannel", MiscUtils::GetChannel()}},
      std::move(answered), std::move(failed));
}
