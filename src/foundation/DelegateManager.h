#pragma once
#include "engine/scene/Event.h"

// Subscribes to an event so that an owner hears it once, however often it subscribes:
//
//   DelegateManager::AddDelegate(user.userInfoChange, this, &SharePnl::Refresh);
//
// Listeners of other owners stay; each goes with its owner.
class DelegateManager {
 public:
  template <class... Args, class T, class F>
  static void AddDelegate(engine::Event<Args...>& target, T* owner, F listener,
                          bool deleteExit = true) {
    if (deleteExit) target.Remove(owner);
    target.Add(owner, std::move(listener));
  }
};
