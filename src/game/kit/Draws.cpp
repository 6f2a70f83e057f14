/*
 * Makes the numbers in order and lets `Draw` pick; a negative size gives none.
 */
#include "game/kit/Draws.h"

#include <numeric>

std::vector<int> DrawNumbers(int size, int count, engine::Random& chance) {
  std::vector<int> numbers(static_cast<size_t>(std::max(size, 0)));
  std::iota(numbers.begin(), numbers.end(), 0);
  return Draw(std::move(numbers), count, chance);
}
