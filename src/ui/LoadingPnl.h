#pragma once
#include "engine/Engine.h"
#include "ui/Pending.h"

// Covers the screen while a request is under way. It shows nothing at first, so that fast replies
// don't flash, and gives the screen free after ten seconds. An answer may have a time of its own;
// one without any gets thirty seconds.
class LoadingPnl : public Component {
  COMPONENT(LoadingPnl, Component)
 public:
  Ref<SceneObject> main;
  Ref<Text> describeTxt;

  // `describe` is shown as it stands.
  static void OpenLoadingPnl(std::string_view describe = {}, float delayShowTime = 0.5f);
  static void CloseLoading();
  // Until the answer has come, or nobody waits for it any more. Other messages change nothing.
  static void WaitFor(Pending answer, float delayShowTime = 0.5f, std::string_view describe = {});
  // Any message or toast: takes away what waits for no answer of its own.
  static void MessageCame();

 private:
  Routine ShowLater(float seconds);
  Routine CloseAfter(Pending answer);

  Routine delayShow, delayClose;
  Pending answer_;
};
