#pragma once
#include <cstddef>
#include <utility>
#include <vector>

// What a board looked like at the beginning of a round and after each of the player's steps, so
// that steps can be taken back one by one, and done again.
//
//   steps_.Begin(figure_);                           // in `LoadRoundScene`
//   steps_.Add(figure_);                             // after each step
//   if (steps_.Count() > 0) figure_ = steps_.Back();
template <class State>
class Steps {
 public:
  void Begin(State first) {
    states_.clear();
    states_.push_back(std::move(first));
    now_ = 0;
  }
  // What was taken back before can't be done again.
  void Add(State state) {
    if (!states_.empty())
      states_.erase(states_.begin() + static_cast<std::ptrdiff_t>(++now_), states_.end());
    states_.push_back(std::move(state));
  }
  const State& First() const { return states_.at(0); }
  const State& Now() const { return states_.at(now_); }
  // How many can be taken back, and how many of those be done again.
  int Count() const { return static_cast<int>(now_); }
  int Undone() const { return states_.empty() ? 0 : static_cast<int>(states_.size() - 1 - now_); }
  // Takes the last step back and returns what was there before it.
  const State& Back() {
    if (now_ > 0) --now_;
    return Now();
  }
  const State& Again() {
    if (Undone() > 0) ++now_;
    return Now();
  }

 private:
  std::vector<State> states_;
  size_t now_ = 0;
};
