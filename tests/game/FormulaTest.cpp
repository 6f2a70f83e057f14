/*
 * Compares the values of small formulas with results worked out by hand: 2*3-4*5+1 is 6-20+1, so
 * -13. Division keeps fractions, which is why 7/2*2 gives 7 and not 6.
 */
#include <gtest/gtest.h>

#include <string>

#include "game/kit/Formula.h"

namespace {

TEST(FormulaTest, MultipliesAndDividesFirst) {
  using enum Operator;
  const struct {
    std::vector<int> numbers;
    std::vector<Operator> operators;
    // Empty where the formula divides by zero.
    std::optional<double> value;
  } cases[] = {{{7}, {}, 7},
               {{2, 3, 4}, {Add, Multiply}, 14},
               {{20, 6, 3}, {Subtract, Divide}, 18},
               {{9, 4, 2}, {Subtract, Add}, 7},
               {{2, 3, 4, 5, 1}, {Multiply, Subtract, Multiply, Add}, -13},
               {{7, 2, 2}, {Divide, Multiply}, 7},
               {{7, 2}, {Divide}, 3.5},
               {{5, 4, 0}, {Add, Divide}, {}},
               {{0, 4, 1}, {Divide, Add}, 1}};
  for (const auto& [numbers, operators, value] : cases) {
    std::string formula = std::to_string(numbers[0]);
    // There is one number more than there are operators.
    for (size_t i = 0; i < operators.size(); ++i)
      formula += SignOf(operators[i]) + std::to_string(numbers[i + 1]);
    EXPECT_EQ(ValueOf(numbers, operators), value) << formula;
  }
}

}  // namespace
