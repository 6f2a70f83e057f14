#pragma once
#include <memory>
#include <string>

#include "engine/Engine.h"

// Something that was asked for and isn't there yet, most often a reply of the server. It is over
// when whoever has asked says so, when its owner is gone, and, if nothing else is said, after ten
// seconds. Those who wait for it keep a copy: see `WaitFor` of `WaitingButton`, `ScrollRectPaged`,
// `LoadingPnl`.
class Pending {
 public:
  static constexpr double kLongest = 10;

  Pending() = default;  // nothing is awaited
  explicit Pending(const Object* owner, double longest = kLongest)
      : state_(std::make_shared<State>(State{owner, Clock::RealTime() + longest})) {}

  void End() {
    if (state_) state_->owner = nullptr;
  }
  // Who was asked won't tell, for this reason, a text id: to ask again would bring the same.
  void Refuse(std::string reason) {
    End();
    if (state_) state_->refusal = std::move(reason);
  }
  // Empty unless it was refused.
  std::string Refusal() const { return state_ ? state_->refusal : std::string(); }
  bool IsOver() const { return !state_ || !state_->owner || Clock::RealTime() >= state_->latest; }

 private:
  struct State {
    Ref<const Object> owner;
    double latest;
    std::string refusal;
  };
  std::shared_ptr<State> state_;
};
