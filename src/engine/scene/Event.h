#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/Ref.h"
#include "engine/scene/Routine.h"

namespace engine {

// Logs what a callback threw, with the path of the object it belongs to. For use in a catch block.
void ReportException(const Object* owner, const char* where);
// Runs code of others: what it throws is logged, and whoever called it goes on.
template <class F>
void RunGuarded(const Object& owner, const char* where, F run) {
  try {
    run();
  } catch (...) {
    ReportException(&owner, where);
  }
}
// The same for a question, with the answer that stands in for one that was thrown away.
template <class R, class F>
R AskGuarded(const Object& owner, const char* where, R otherwise, F ask) {
  RunGuarded(owner, where, [&] { otherwise = ask(); });
  return otherwise;
}
// Starts a routine on a component's object, or on a scene object itself.
void StartOn(Object& host, Routine routine);

// A function that belongs to an object and does nothing once that is gone. Made only by `Bind`, so
// that nothing can be called back into a closed panel. An empty one does nothing either.
template <class... Args>
class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}
  template <class F>
  Callback(Ref<Object> owner, F run)
      : owner_(std::move(owner)),
        run_(std::make_shared<std::function<void(Args...)>>(std::move(run))) {}

  explicit operator bool() const { return run_ && *run_ && owner_; }
  Object* Owner() const { return owner_.Get(); }
  // The function itself when it is an F, else null.
  template <class F>
  const F* Target() const {
    return run_ ? run_->template target<F>() : nullptr;
  }

  // An exception is logged and goes no further.
  void operator()(Args... args) const {
    const Ref<Object> owner = owner_;
    const auto run = run_;  // the callback may be replaced while it runs
    if (!owner || !run || !*run) return;
    try {
      (*run)(args...);
    } catch (...) {
      ReportException(owner.Get(), "callback");
    }
  }

 private:
  Ref<Object> owner_;
  std::shared_ptr<std::function<void(Args...)>> run_;
};
using Action = Callback<>;

// What `Bind` returns: turns into any `Callback` or `std::function` whose arguments the function
// can take (or none of them).
template <class F>
class Bound {
 public:
  Bound(Object* owner, F run) : owner_(owner), run_(std::move(run)) {}

  template <class... Args>
  operator Callback<Args...>() const {
    return Callback<Args...>(
        owner_, [owner = owner_, run = run_](Args... args) mutable { Call(owner, run, args...); });
  }
  template <class... Args>
  operator std::function<void(Args...)>() const {
    return [callback = Callback<Args...>(*this)](Args... args) { callback(args...); };
  }

 private:
  template <class... Args>
  static void Call(const Ref<Object>& owner, F& run, Args&... args) {
    if constexpr (std::is_invocable_v<F&, Args&...>) {
      if constexpr (std::is_same_v<std::invoke_result_t<F&, Args&...>, Routine>)
        StartOn(*owner, run(args...));
      else
        run(args...);
    } else {
      static_assert(std::is_invocable_v<F&>, "the function takes neither these arguments nor none");
      if constexpr (std::is_same_v<std::invoke_result_t<F&>, Routine>)
        StartOn(*owner, run());
      else
        run();
    }
  }

  Ref<Object> owner_;
  F run_;
};

template <class T, class F>
auto Bind(T* owner, F run) {
  if constexpr (std::is_member_function_pointer_v<F>) {
    auto call = [owner, run]<class... Args>(Args&&... args)
      requires(std::is_invocable_v<F, T*, Args...>)
    { return std::invoke(run, owner, std::forward<Args>(args)...); };
    return Bound<decltype(call)>(owner, std::move(call));
  } else {
    return Bound<F>(owner, std::move(run));
  }
}

// Tells all who listen. A listener goes with its owner; one that is added or removed while the
// event is being raised counts from the next time on.
template <class... Args>
class Event {
 public:
  void Add(Callback<Args...> listener) { Own().push_back(std::move(listener)); }
  template <class T, class F>
  void Add(T* owner, F run) {
    Add(Callback<Args...>(Bind(owner, std::move(run))));
  }
  // Takes out every listener of this owner.
  void Remove(const Object* owner) {
    RemoveIf([owner](const auto& listener) { return listener.Owner() == owner; });
  }
  template <class Condition>
  void RemoveIf(Condition isOut) {
    if (listeners_) std::erase_if(Own(), [&](const auto& l) { return !l || isOut(l); });
  }
  void Clear() { listeners_ = nullptr; }
  bool IsEmpty() const {
    if (listeners_)
      for (const auto& listener : *listeners_)
        if (listener) return false;
    return true;
  }

  void operator()(Args... args) {
    if (!listeners_) return;
    const auto isGone = [](const auto& l) { return !l; };
    if (std::any_of(listeners_->begin(), listeners_->end(), isGone)) std::erase_if(Own(), isGone);
    const auto listeners = listeners_;
    for (const auto& listener : *listeners) listener(args...);
  }

 private:
  using List = std::vector<Callback<Args...>>;
  // A list that is being raised stays as it is: changes go into a copy.
  List& Own() {
    if (!listeners_)
      listeners_ = std::make_shared<List>();
    else if (listeners_.use_count() > 1)
      listeners_ = std::make_shared<List>(*listeners_);
    return *listeners_;
  }

  std::shared_ptr<List> listeners_;
};

}  // namespace engine
