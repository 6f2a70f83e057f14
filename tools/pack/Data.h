#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "tools/pack/Bundle.h"

namespace pack {

// Templates, tables and texts: what is text in the sources and stays text in the bundle. A sprite
// that a template names without a sheet is of its own one.
std::string Template(const std::filesystem::path& xml, const std::string& ownSheet = {});
// Several files are parts of one table, whose rows are then in the order of the numbers in their
// first column.
std::string Table(const std::vector<std::filesystem::path>& csvs);
std::string TableFromJson(const std::filesystem::path& json);
// All rooms' texts as one table. An id that is there twice and a missing translation are faults.
std::string Texts(const std::vector<std::filesystem::path>& files);

}  // namespace pack
