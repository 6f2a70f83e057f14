#pragma once
#include <filesystem>
#include <vector>

#include "tools/pack/Bundle.h"
#include "tools/pack/Picture.h"

namespace pack {

// A picture with its name, on its way to a page of a sheet.
struct Sprite {
  std::string name;
  Picture picture;
  float scale = 1;  // pixels a canvas unit
  std::vector<float> border = {0, 0, 0, 0}, margin;
  int page = -1, x = 0, y = 0;
};

// Draws the sprites that one or more sprites.csv list and lays them out on pages of about a million
// pixels: the pages as WebP and "sprites.json" with the place of each sprite.
Entries Sheet(const std::vector<std::filesystem::path>& csvs);
Entries Sheet(std::vector<Sprite> sprites);

// A pictures.csv is written in the same way; each of its lines is a PNG of its own.
std::vector<std::string> PictureNames(const std::filesystem::path& csv);
Entries SinglePicture(const std::filesystem::path& csv, const std::string& name);

}  // namespace pack
