#pragma once
#include <cstdio>
#include <cstdlib>
#include <string>

#include "engine/text/FontLibrary.h"

namespace engine {

// Gives tests and benchmarks the fonts of this machine, whose places only its font catalogue knows.
inline bool AddSystemFont(const std::string& name, const std::string& pattern) {
  FILE* catalogue = popen(("fc-match -f '%{index} %{file}' '" + pattern + "'").c_str(), "r");
  if (!catalogue) return false;
  int face = 0;
  char file[512] = {};
  const int read = std::fscanf(catalogue, "%d %511[^\n]", &face, file);
  pclose(catalogue);
  return read == 2 && FontLibrary::AddFile(name, file, face);
}

inline void UseSystemFonts() {
  static const bool done = AddSystemFont("Regular", "Noto Sans CJK SC") &&
                           AddSystemFont("Bold", "Noto Sans CJK SC:bold") &&
                           AddSystemFont("Emoji", "Noto Color Emoji");
  if (!done)
    std::fprintf(stderr, "the fonts fonts-noto-cjk and fonts-noto-color-emoji are missing\n");
}

}  // namespace engine
