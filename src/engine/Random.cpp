/*
 * Draws whole and broken numbers from one 64-bit generator, with the upper bound left out of both
 * ranges.
 */
#include "engine/Random.h"

#include <cmath>

namespace engine {

Random& Random::Main() {
  static Random random{std::random_device{}()};
  return random;
}

int Random::Range(int low, int high) {
  if (high <= low) return low;
  // Widened before subtracting, since the distance can exceed an int: -2000000000 to 2000000000
  // spans 4000000000.
  const auto span = static_cast<uint64_t>(static_cast<int64_t>(high) - low);
  return static_cast<int>(low + static_cast<int64_t>(bits_() % span));
}

float Random::Range(float low, float high) {
  const float value = low + (high - low) * static_cast<float>(Value());
  return low < high && value >= high ? std::nextafter(high, low) : value;
}

}  // namespace engine
