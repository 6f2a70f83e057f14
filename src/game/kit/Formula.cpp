/*
 * Gives operators their signs and works a formula out in one pass from left to right.
 */
#include "game/kit/Formula.h"

#include <array>

const char* SignOf(Operator each) {
  // In the order of the enum's values, which are the indices.
  constexpr std::array kSigns = {"+", "−", "×", "÷"};
  return kSigns.at(static_cast<size_t>(each));
}

std::optional<double> ValueOf(const std::vector<int>& numbers,
                              const std::vector<Operator>& operators) {
  // The last term grows by × and ÷; what lies before it is done.
  double done = 0, term = numbers.at(0);
  for (size_t i = 0; i < operators.size(); ++i) {
    const double next = numbers.at(i + 1);
    switch (operators[i]) {
      case Operator::Multiply:
        term *= next;
        break;
      case Operator::Divide:
        if (next == 0) return {};
        term /= next;
        break;
      case Operator::Add:
      case Operator::Subtract:
        done += term;
        // The sign goes into the term: in 9 − 4 ÷ 2, -4 becomes -2, and 9 is added last.
        term = operators[i] == Operator::Add ? next : -next;
        break;
    }
  }
  return done + term;
}
