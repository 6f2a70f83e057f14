#pragma once
#include <algorithm>
#include <atomic>
#include <thread>
#include <vector>

namespace pack {

// Calls `work` with 0 to `count` - 1, several at a time. It must not throw.
template <class Work>
void ForAll(size_t count, size_t threads, const Work& work) {
  std::atomic<size_t> next = 0;
  const auto run = [&] {
    for (size_t i; (i = next++) < count;) work(i);
  };
  std::vector<std::jthread> others;
  while (others.size() + 1 < std::min(threads, count)) others.emplace_back(run);
  run();
}

inline size_t Cores() { return std::max(1u, std::thread::hardware_concurrency()); }

}  // namespace pack
