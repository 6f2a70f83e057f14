#include <benchmark/benchmark.h>

#include <cstring>

int ShowFirstFrame();

int main(int argc, char** argv) {
  if (argc == 2 && std::strcmp(argv[1], "--first-frame") == 0) return ShowFirstFrame();
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
}
