#pragma once
#include <cstdint>
#include <random>
#include <utility>

namespace engine {

// The one source of chance. `Main()` is seeded by the system, or by a test that wants the same run
// twice; game rules take a `Random&`, so that a test can hand them its own. Not for secrets.
class Random {
 public:
  explicit Random(uint64_t seed) : bits_(seed) {}
  static Random& Main();

  void Seed(uint64_t seed) { bits_.seed(seed); }
  // From `low` up to, not including, `high`; `low` when there is nothing between.
  int Range(int low, int high);
  float Range(float low, float high);
  // From 0 up to, not including, 1.
  double Value() { return static_cast<double>(bits_() >> 11) * 0x1p-53; }

  template <class List>
  auto& Pick(List& list) {
    return list[static_cast<size_t>(Range(0, static_cast<int>(list.size())))];
  }
  template <class List>
  void Shuffle(List& list) {
    for (int i = static_cast<int>(list.size()) - 1; i > 0; --i) {
      using std::swap;
      swap(list[static_cast<size_t>(i)], list[static_cast<size_t>(Range(0, i + 1))]);
    }
  }

 private:
  std::mt19937_64 bits_;
};

}  // namespace engine
