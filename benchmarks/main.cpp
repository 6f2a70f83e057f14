/*
 * Starts the benchmarks, or the single frame that the start benchmark asks of a child process, and
 * replaces the global operator new to count allocations.
 */
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <cstring>
#include <new>

#include "benchmarks/Allocations.h"

int ShowFirstFrame();
long allocations = 0;

void* operator new(size_t size) {
  ++allocations;
  // malloc may return null for a size of 0, which would look like a failure here.
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

int main(int argc, char** argv) {
  if (argc == 2 && std::strcmp(argv[1], "--first-frame") == 0) return ShowFirstFrame();
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
}
