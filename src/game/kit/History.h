#pragma once
#include <utility>
#include <vector>

// What can be undone and done again. It keeps whole states: a game's are small, and nothing has to
// know how to go back.
//
//   steps.Do(changed);
//   if (steps.Undo()) Show(steps.Now());
template <class State>
class History {
 public:
  explicit History(State first = {}) : states_{std::move(first)} {}

  const State& Now() const { return states_[now_]; }
  // On top of what is seen now: what has been undone is gone.
  void Do(State next) {
    states_.erase(states_.begin() + static_cast<std::ptrdiff_t>(++now_), states_.end());
    states_.push_back(std::move(next));
  }
  bool CanUndo() const { return now_ > 0; }
  bool CanRedo() const { return now_ + 1 < states_.size(); }
  // False when there is nothing to undo, or to do again.
  bool Undo() { return CanUndo() && (--now_, true); }
  bool Redo() { return CanRedo() && (++now_, true); }

 private:
  std::vector<State> states_;
  size_t now_ = 0;
};
