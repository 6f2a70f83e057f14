#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "tools/pack/Bundle.h"

namespace pack {

// Templates, tables and texts: what is text in the sources and stays text in the bundle.
std::string Template(const std::filesystem::path& xml);
std::string TableFromCsv(const std::filesystem::path& csv);
std::string TableFromJson(const std::filesystem::path& json);
// All rooms' texts as one table. An id that is there twice and a missing translation are faults.
std::string Texts(const std::vector<std::filesystem::path>& files);

}  // namespace pack
