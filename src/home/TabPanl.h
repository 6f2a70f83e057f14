#pragma once
#include "engine/Engine.h"

// The base of what the five tabs of the main page show. A panel is made when its tab is first
// chosen and stays until the page goes, with all that it shows: what is asked anew must not empty
// it.
class TabPanl : public Component {
  COMPONENT(TabPanl, Component)
 public:
  // From time to time the main panel sets it: the next `SendRequest` asks for everything, also for
  // what is otherwise asked once.
  bool isNeedRefresh = true;

  // The tab was chosen.
  virtual void SendRequest() {}
  // Another one was; the panel is about to slide away.
  virtual void Leave() {}
  // Red dots may have changed.
  virtual void RefulshTips() {}
  // The hint for newcomers, once they have been led across the tabs.
  virtual void ShowGuide(bool isShow) {}
};
