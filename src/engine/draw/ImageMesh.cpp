#include "engine/draw/ImageMesh.h"

namespace engine {
namespace {
Rect Around(const ImageMesh::Mesh& mesh, Vec2 middle) {
  if (mesh.points.empty()) return {};
  Vec2 low = mesh.points[0].place;
  Vec2 high = low;
  for (const auto& point : mesh.points) {
    low = {std::min(low.x, point.place.x), std::min(low.y, point.place.y)};
    high = {std::max(high.x, point.place.x), std::max(high.y, point.place.y)};
  }
  return {low.x + middle.x, low.y + middle.y, high.x - low.x, high.y - low.y};
}
}  // namespace

EXPOSE(ImageMesh)

void ImageMesh::Build(Shape& shape) {
  Mesh mesh;
  BuildMesh(mesh);
  if (mesh.points.empty()) return Image::Build(shape);

  shape.KeepColors();
  const Vec2 middle = Host().LocalRect().Center();
  const Rect area = Around(mesh, middle);
  const SpriteRef& sprite = GetSprite();
  const uint8_t texture = sprite ? shape.Use(sprite->texture) : uint8_t{0};
  const auto point = [&](int index) -> Shape::Point {
    const Point& p = mesh.points.at(static_cast<size_t>(index));
    const Vec2 place = p.place + middle;
    Vec2 pixel;
    if (sprite) {
      pixel = {sprite->x + p.picture.x * sprite->width,
               sprite->y + (1 - p.picture.y) * sprite->height};
    }
    return {place, pixel, ColorAt(place, area)};
  };
  for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    shape.AddTriangle(point(mesh.triangles[i]), point(mesh.triangles[i + 1]),
                      point(mesh.triangles[i + 2]), texture);
  }
}

Rect ImageMesh::Bounds() {
  Mesh mesh;
  BuildMesh(mesh);
  return mesh.points.empty() ? Image::Bounds() : Around(mesh, Host().LocalRect().Center());
}

}  // namespace engine
