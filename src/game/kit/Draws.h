#pragma once
#include <utility>
#include <vector>

#include "engine/Random.h"

// Draws that games make again and again, for their rules.

// `count` of them without repeats, in random order; all when there are fewer.
template <class T>
std::vector<T> Draw(std::vector<T> from, int count, engine::Random& chance) {
  const int size = static_cast<int>(from.size());
  for (int i = 0; i < count && i < size; ++i)
    std::swap(from[static_cast<size_t>(i)], from[static_cast<size_t>(chance.Range(i, size))]);
  if (count < size) from.resize(static_cast<size_t>(std::max(count, 0)));
  return from;
}

// The numbers from 0 to `size` - 1, `count` of them without repeats.
std::vector<int> DrawNumbers(int size, int count, engine::Random& chance);

// The same in the order that they had: drops random ones until `count` are left.
template <class T>
void KeepRandom(std::vector<T>& list, int count, engine::Random& chance) {
  while (static_cast<int>(list.size()) > std::max(count, 0))
    list.erase(list.begin() + chance.Range(0, static_cast<int>(list.size())));
}
