#pragma once
#include <filesystem>
#include <stdexcept>
#include <string>

namespace pack {

// A mistake in a source file, told as compilers tell it: file, line, what is wrong. Line 0 stands
// for the file as a whole.
struct Fault : std::runtime_error {
  Fault(const std::filesystem::path& file, int line, const std::string& what)
      : std::runtime_error(file.string() + (line > 0 ? ":" + std::to_string(line) : "") + ": " +
                           what) {}
};

}  // namespace pack
