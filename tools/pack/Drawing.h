#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "tools/pack/Bundle.h"

namespace pack {

// Drawings that are cut into pieces to be painted; `drawings.csv` lists them. One table tells where
// the pieces of each drawing lie and what colours they have, and each drawing has a sheet of its
// own with the pieces in white.
std::vector<std::string> DrawingIds(const std::filesystem::path& csv);
std::string DrawingTable(const std::filesystem::path& csv);
Entries DrawingSheet(const std::filesystem::path& csv, const std::string& id);

}  // namespace pack
