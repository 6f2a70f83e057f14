#pragma once
#include <utility>
#include <vector>

// What a board looked like at the beginning of a round and after each of the player's steps, so
// that steps can be taken back one by one.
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
  }
  void Add(State state) { states_.push_back(std::move(state)); }
  // How many can be taken back.
  int Count() const { return states_.empty() ? 0 : static_cast<int>(states_.size()) - 1; }
  // Forgets the last step and returns what was there before it.
  const State& Back() {
    if (Count() > 0) states_.pop_back();
    return states_.back();
  }

 private:
  std::vector<State> states_;
};
