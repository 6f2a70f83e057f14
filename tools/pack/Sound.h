#pragma once
#include <filesystem>

#include "tools/pack/Bundle.h"

namespace pack {

// Plays a recipe of SoX effect chains into one sound file. `name` is the entry without extension.
Entry Sound(const std::filesystem::path& recipe, const std::string& name);

}  // namespace pack
