#pragma once
#include <string>
#include <vector>

#include "engine/Engine.h"

class JsonData;

// A drawing that was cut into pieces, as its table has it (`drawings.csv`, see tessel-pack). Lists
// that tell of pieces are equally long; places are seen from the drawing's middle.
struct Game37Model {
  struct Part {
    std::string name;
    Vec2 pos, size;
  };
  int MapId = 0;
  std::string MapName;
  engine::Color BgColor;
  std::vector<int> SpritId;
  std::vector<Vec2> Pos, Size;
  std::vector<Vec3> Angle;
  // None where all are free to choose.
  std::vector<engine::Color> ItemColors;
  // Others that may be offered beside those of the drawing.
  std::vector<engine::Color> MoreColors;
  // What lies on top and isn't painted.
  std::vector<Part> Parts;

  explicit Game37Model(const JsonData& row);
};
