#pragma once
#include <cstdio>
#include <string>

#include "engine/text/FontLibrary.h"

namespace engine {

// Where this machine keeps a font, which only its font catalogue knows. The path is empty when it
// has none.
struct SystemFont {
  std::string file;
  int face = 0;
};
inline SystemFont FindSystemFont(const std::string& pattern) {
  FILE* catalogue = popen(("fc-match -f '%{index} %{file}' '" + pattern + "'").c_str(), "r");
  if (!catalogue) return {};
  int face = 0;
  char file[512] = {};
  const int read = std::fscanf(catalogue, "%d %511[^\n]", &face, file);
  pclose(catalogue);
  return read == 2 ? SystemFont{file, face} : SystemFont{};
}

inline bool AddSystemFont(const std::string& name, const std::string& pattern) {
  const SystemFont font = FindSystemFont(pattern);
  return !font.file.empty() && FontLibrary::AddFile(name, font.file, font.face);
}

// Gives tests and benchmarks the fonts of this machine.
inline void UseSystemFonts() {
  static const bool done =
      AddSystemFont("Regular", "Noto Sans CJK SC") &&
      AddSystemFont("Bold", "Noto Sans CJK SC:bold") && AddSystemFont("Foreign", "Noto Sans") &&
      AddSystemFont("ForeignBold", "Noto Sans:bold") && AddSystemFont("Emoji", "Noto Color Emoji");
  if (!done)
    std::fprintf(stderr,
                 "fonts are missing: fonts-noto-cjk, fonts-noto-core or fonts-noto-color-emoji\n");
}

}  // namespace engine
