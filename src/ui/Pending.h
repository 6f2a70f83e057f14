#pragma once
#include <cmath>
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
    if (State* state = Last()) state->owner = nullptr;
  }
  // Who was asked won't tell, for this reason, a text id: to ask again would bring the same.
  void Refuse(std::string reason) {
    End();
    if (State* state = Last()) state->refusal = std::move(reason);
  }
  // Who has asked wants something else by now: what comes goes nowhere.
  void Drop() {
    End();
    if (State* state = Last()) state->isDropped = true;
  }
  bool IsDropped() const { return state_ && Last()->isDropped; }
  // Also when it was over already: those who wait for it wait for this, too.
  void GoOnWith(const Pending& next) {
    State* state = Last();
    if (state && state != next.Last()) state->next = next.state_;
  }
  // Empty unless it was refused.
  std::string Refusal() const { return state_ ? Last()->refusal : std::string(); }
  // Whether it ends by itself if nothing is said.
  bool HasLimit() const {
    const State* state = Last();
    return state && std::isfinite(state->latest);
  }
  bool IsOver() const {
    const State* state = Last();
    return !state || !state->owner || Clock::RealTime() >= state->latest;
  }

 private:
  struct State {
    Ref<const Object> owner;
    double latest;
    std::string refusal = {};
    bool isDropped = false;
    std::shared_ptr<State> next = nullptr;
  };
  State* Last() const {
    while (state_ && state_->next) state_ = state_->next;
    return state_.get();
  }

  mutable std::shared_ptr<State> state_;
};
