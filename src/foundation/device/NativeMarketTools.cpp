/*
 * Leads the user out of the app or to panels that other code supplies. Store actions first ask the
 * device whether there is a store, and a hook that nobody has filled in is skipped silently.
 */
#include "foundation/device/NativeMarketTools.h"

#include "foundation/Notice.h"
#include "foundation/device/ThirdPartySdkManager.h"

EXPOSE(NativeMarketTools, Instance, HasAnyMarket, Tip2GiveAppComment, OpenMarket, GotoFeedback,
       Go2Wechat, GotoQQ, OpenUrlWithBrowser)

std::function<void()> NativeMarketTools::openAppComment, NativeMarketTools::openFeedback;

namespace {
// Returns whether the app was there to open; if not, the user has already seen the toast, so
// callers need not show one.
bool Open(Messenger messenger, bool isInstalled, const char* missingText) {
  if (isInstalled)
    Device::Current().Open(messenger);
  else
    Notice::Tip(missingText);
  return isInstalled;
}
}  // namespace

int NativeMarketTools::HasAnyMarket() { return Device::Current().HasStore() ? 1 : 0; }

void NativeMarketTools::Tip2GiveAppComment() {
  if (HasAnyMarket() > 0 && openAppComment) openAppComment();
}

void NativeMarketTools::OpenMarket() {
  if (HasAnyMarket() > 0) Device::Current().OpenStore();
}

void NativeMarketTools::GotoFeedback() {
  if (openFeedback) openFeedback();
}

bool NativeMarketTools::Go2Wechat() {
  return Open(Messenger::Wechat, ThirdPartySdkManager::Instance().IsWechatInstalled_(),
              "461800040");
}

bool NativeMarketTools::GotoQQ() {
  return Open(Messenger::QQ, ThirdPartySdkManager::Instance().IsQQInstalled(), "461800030");
}

bool NativeMarketTools::OpenUrlWithBrowser(const std::string& url) {
  // False means that the address was refused, not that no browser could be started.
  return Device::Current().OpenLink(url);
}
