#pragma once
#include <optional>
#include <vector>

// What stands between two numbers of a formula.
enum class Operator { Add = 0, Subtract = 1, Multiply = 2, Divide = 3 };

// "+", "−", "×", "÷".
const char* SignOf(Operator each);

// × and ÷ first, else from the left, without rounding: 7 ÷ 2 × 2 is 7. There is one number more
// than operators. Nothing when a number is divided by 0.
std::optional<double> ValueOf(const std::vector<int>& numbers,
                              const std::vector<Operator>& operators);
