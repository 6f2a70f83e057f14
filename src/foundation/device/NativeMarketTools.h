#pragma once
#include <functional>
#include <string>

#include "engine/Engine.h"

// The way out of the app: to its page in the store, to the messengers, to the browser.
class NativeMarketTools : public Component {
  COMPONENT(NativeMarketTools, Component)
 public:
  MANAGER(NativeMarketTools)

  // Filled in by the rooms that have these panels: the prompt for a rating, and the feedback page.
  static std::function<void()> openAppComment, openFeedback;

  int HasAnyMarket();
  // Only where there is a store to rate the app in.
  void Tip2GiveAppComment();
  void OpenMarket();
  void GotoFeedback();
  // False, with a toast, when it is not installed.
  bool Go2Wechat();
  bool GotoQQ();
  bool OpenUrlWithBrowser(const std::string& url);
};
