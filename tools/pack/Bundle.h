#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace pack {

// One file inside a bundle. What is stored and not packed can be mapped into memory as it lies.
struct Entry {
  std::string name;
  std::string bytes;
  bool stored = false;
};
using Entries = std::vector<Entry>;

// Writes a bundle, a ZIP archive without dates, so that equal entries give equal files.
void WriteBundle(const std::filesystem::path& file, const Entries& entries);

std::string ReadFile(const std::filesystem::path& file);
// Writes beside and renames, so that a half-written file never takes the place of a whole one.
void WriteFile(const std::filesystem::path& file, const std::string& bytes, bool secret = false);

std::string Md5(const std::string& bytes);
std::string LowerCase(std::string text);

}  // namespace pack
