#pragma once
#include <filesystem>
#include <vector>

#include "tools/pack/Bundle.h"

namespace pack {

// Plays a recipe of SoX effect chains into one sound file. `name` is the entry without extension.
Entry Sound(const std::filesystem::path& recipe, const std::string& name);

// The recipe and those that it contains.
std::vector<std::filesystem::path> Recipes(const std::filesystem::path& recipe);

}  // namespace pack
