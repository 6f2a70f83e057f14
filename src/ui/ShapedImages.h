#pragma once
#include <vector>

#include "engine/Engine.h"
#include "engine/draw/ImageMesh.h"

// A polygon, such as the area of a radar chart. Its points are parts of the rectangle's size, seen
// from the middle; without any it is a plain image. After changing them switch the object off and
// on, or call `SetPoints`.
class CustomImage : public ImageMesh {
  COMPONENT(CustomImage, ImageMesh)
 public:
  std::vector<Vec2> allPoints;
  // With a width only its edge is left, inside of the points.
  float line = 0;
  void SetPoints(std::vector<Vec2> points);

 protected:
  void BuildMesh(Mesh& mesh) override;
};

// A rectangle with round corners that can be filled in part, from the right side and counter-
// clockwise. For a whole one the `radius` of any image does.
class RoundRectangleImage : public ImageMesh {
  COMPONENT(RoundRectangleImage, ImageMesh)
 public:
  int segements = 10;  // of each corner
  int roundRectangleRadius = 1;
  float fillPercent = 1;

 protected:
  void BuildMesh(Mesh& mesh) override;
};

// A circle or, filled in part, a sector of one from the right and counter-clockwise.
class CircleImage : public ImageMesh {
  COMPONENT(CircleImage, ImageMesh)
 public:
  int segements = 40;
  float fillPercent = 1;

 protected:
  void BuildMesh(Mesh& mesh) override;
};
