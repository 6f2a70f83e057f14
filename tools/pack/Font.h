#pragma once
#include <filesystem>

#include "tools/pack/Bundle.h"

namespace pack {

// What a .font file asks for: a font of the system, one face of it, all or some characters.
struct FontOrder {
  std::filesystem::path file;
  int face = 0;
  std::string characters;
  bool common = false;  // also the Chinese characters of everyday use

  explicit FontOrder(const std::filesystem::path& order);
};

// Always a font file with a single face, stored so that it can be mapped into memory.
Entry Font(const std::filesystem::path& order, const std::string& name);

}  // namespace pack
