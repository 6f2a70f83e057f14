#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "tools/pack/Bundle.h"

namespace pack {

// One bundle to be: where it goes, the files that decide its bytes, and how it is made.
struct Job {
  std::string path;
  std::vector<std::filesystem::path> inputs;
  std::function<Entries()> make;
};

// Finds what the `assets` folders below the sources hold, sorted by bundle path. Texts, the rows of
// a table and the sprites of a sheet may come from several rooms; two other sources for one bundle
// are a fault.
std::vector<Job> FindJobs(const std::vector<std::filesystem::path>& sources,
                          const std::filesystem::path& key);

}  // namespace pack
