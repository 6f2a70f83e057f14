#pragma once
#include "engine/scene/Event.h"

// Subscribes to an event so that each method of an owner hears it once, however often it
// subscribes:
//
//   DelegateManager::AddDelegate(user.userInfoChange, this, &SharePnl::Refresh);
//
// Listeners of other owners stay; each goes with its owner.
class DelegateManager {
 public:
  template <class... Args, class T, class F>
  static void AddDelegate(engine::Event<Args...>& target, T* owner, F listener,
                          bool deleteExit = true) {
    using Known = Method<F, Args...>;
    if (deleteExit)
      target.RemoveIf([&](const engine::Callback<Args...>& other) {
        const Known* known = other.template Target<Known>();
        return known && other.Owner() == owner && IsSame(known->method, listener);
      });
    target.Add(
        {engine::Ref<engine::Object>(owner), Known{listener, engine::Bind(owner, listener)}});
  }

 private:
  template <class F, class... Args>
  struct Method {
    F method;
    engine::Callback<Args...> call;
    void operator()(Args... args) const { call(args...); }
  };
  // Two lambdas of one type stand in one place.
  template <class F>
  static bool IsSame(const F& a, const F& b) {
    if constexpr (std::equality_comparable<F>)
      return a == b;
    else
      return true;
  }
};
