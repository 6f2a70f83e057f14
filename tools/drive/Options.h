#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "app/App.h"

// What the command line of the driver says.
struct Options {
  static std::string Help();

  App::Options app{.language = "zh", .width = 1080, .height = 1920, .offscreen = true};
  std::string file, data, server, bundles;
  uint64_t seed = 1;
  bool log = false;

  // False when the words can't be understood.
  bool Read(const std::vector<std::string>& words);

 private:
  bool Take(const std::string& name, const std::string& value);
};
