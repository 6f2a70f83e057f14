#pragma once
#include <memory>
#include <vector>

#include "engine/Random.h"

// A puzzle as somebody sees it who doesn't know the answer: plain rules, no scene.
class Riddle {
 public:
  // Of a steady person, in seconds: what they think, and what their hands do in vain.
  struct Effort {
    float thinking = 0, hands = 0;
    int tried = 0;  // steps on the board that weren't certain
  };
  enum class State { Open, Solved, Stuck };

  virtual ~Riddle() = default;
  // So many answers of the game finish it.
  virtual int Answers() const = 0;
  // Stuck: one can see that it can't be finished like this.
  virtual State Now() const = 0;
  // Takes the next step that is certain, if there is one.
  virtual bool Reason(Effort&) { return false; }
  // What somebody would try then, the likeliest first: each is this riddle one step on.
  virtual std::vector<std::unique_ptr<Riddle>> Tries(Effort& effort,
                                                     engine::Random& chance) const = 0;

  // Reasons as long as something is certain, else tries, and takes back what leads nowhere. True
  // when it is solved, or when nobody would go on.
  bool Search(Effort& effort, engine::Random& chance) {
    constexpr float kSeen = 1, kTakenBack = 0.9f, kLongest = 600;  // seconds; the second a step
    while (Now() == State::Open && Reason(effort)) {
    }
    if (Now() != State::Open) return Now() == State::Solved;
    for (const auto& way : Tries(effort, chance)) {
      const int before = effort.tried++;
      if (way->Search(effort, chance) || effort.thinking > kLongest) return true;
      effort.thinking += kSeen;
      effort.hands += kTakenBack * static_cast<float>(effort.tried - before);
      effort.tried = before;
    }
    return false;
  }
};
