#pragma once
#include <filesystem>
#include <vector>

#include "tools/pack/Bundle.h"

namespace pack {

// Draws the sprites that one or more sprites.csv list and lays them out on as few, small pages as
// possible: the pages as PNG and "sprites.json" with the place of each sprite.
Entries Sheet(const std::vector<std::filesystem::path>& csvs);

// A pictures.csv is written in the same way; each of its lines is a PNG of its own.
std::vector<std::string> PictureNames(const std::filesystem::path& csv);
Entries SinglePicture(const std::filesystem::path& csv, const std::string& name);

}  // namespace pack
