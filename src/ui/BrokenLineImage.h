#pragma once
#include <vector>

#include "engine/Engine.h"
#include "engine/draw/ImageMesh.h"

// The area between a chart's values and its baseline or, with a `lineWidth`, the line along them.
// Points are in the chart's own units: `width` and `height` of them fill the rectangle, (0, 0) is
// its lower left corner. The outline begins and ends on the baseline. Without points it is a plain
// image. Whoever changes them calls `Changed`, or switches the image off and on.
class BrokenLineImage : public ImageMesh {
  COMPONENT(BrokenLineImage, ImageMesh)
 public:
  float height = 0, width = 0;
  std::vector<Vec2> allPoints;
  float lineWidth = 0;

  // From the middle of the rectangle.
  Vec2 PlaceOf(Vec2 point) const;

 protected:
  void BuildMesh(Mesh& mesh) override;

 private:
  void BuildArea(Mesh& mesh) const;
  void BuildLine(Mesh& mesh) const;
};
