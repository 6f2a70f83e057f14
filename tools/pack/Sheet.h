#pragma once
#include <filesystem>

#include "tools/pack/Bundle.h"

namespace pack {

// Draws the sprites that a sprites.csv lists and lays them out on as few, small pages as possible:
// the pages as PNG and "sprites.json" with the place of each sprite.
Entries Sheet(const std::filesystem::path& csv);

}  // namespace pack
