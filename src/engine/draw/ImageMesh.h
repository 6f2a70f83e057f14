#pragma once
#include <vector>

#include "engine/draw/Image.h"

namespace engine {

// An image in a form of its own: a subclass gives the corners and triangles that its picture and
// its colours are spread over. Switching it off and on builds the form anew.
class ImageMesh : public Image {
  COMPONENT(ImageMesh, Image)
 public:
  struct Point {
    Vec2 place;    // from the middle of the rectangle
    Vec2 picture;  // 0 to 1, from the lower left corner of the sprite
    Color tint;    // beside the image's own colour
  };
  struct Mesh {
    std::vector<Point> points;
    std::vector<int> triangles;  // three indices each
  };

  void Build(Shape& shape) override;
  Rect Bounds() override;
  void OnEnable() override { Redraw(); }

 protected:
  // Leaving the mesh empty draws the image as it is.
  virtual void BuildMesh(Mesh& mesh) = 0;
  // Over what the shape has so far.
  void Add(Shape& shape, const Mesh& mesh);
  // A piece of a line, with round ends.
  static void AddLine(Mesh& mesh, Vec2 from, Vec2 to, float width, const Color& tint = {});
};

}  // namespace engine
