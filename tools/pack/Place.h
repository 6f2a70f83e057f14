#pragma once
#include <filesystem>
#include <string>

namespace pack {

// The path of the bundle that a file or a sheet's folder below an `assets` folder becomes. It is
// the path below `assets`, except in a mini-game's room, `game<N>`: there all lies flat, and its
// name tells its place.
std::string PlaceOf(const std::filesystem::path& assets, const std::filesystem::path& file);
// The sheet "DefaultLoad" of a mini-game; empty for other rooms.
std::string OwnSheet(const std::filesystem::path& assets);

}  // namespace pack
