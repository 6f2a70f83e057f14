/*
 * Draws an image over triangles that a subclass supplies, instead of over a rectangle. Build asks
 * BuildMesh for the points, falls back to Image when there are none, and otherwise lets Add move
 * them to the middle of the object, colour them and hand them to the shape. Add then has Rim find
 * the outer edges and lays a fading strip along them. Bounds asks BuildMesh again for itself, so a
 * subclass has to give the same mesh both times for the drawing and its bounds to agree.
 */
#include "engine/draw/ImageMesh.h"

#include <cmath>
#include <map>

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

// The outer edges of a mesh, and for each point the way outwards over which its rim fades.
struct Rim {
  std::vector<std::pair<int, int>> edges;
  std::vector<Vec2> ways;

  explicit Rim(const ImageMesh::Mesh& mesh) : ways(mesh.points.size()) {
    // An edge of one triangle only is an outer one; its third point lies inside.
    std::map<std::pair<int, int>, std::pair<int, int>> sides;
    for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3)
      for (size_t k = 0; k < 3; ++k) {
        const int a = mesh.triangles[i + k], b = mesh.triangles[i + (k + 1) % 3];
        // The smaller index comes first, so that two triangles that run along a shared edge in
        // opposite directions count under one key: (4, 2) and (2, 4) are both (2, 4).
        auto& [count, third] = sides[std::minmax(a, b)];
        ++count;
        third = mesh.triangles[i + (k + 2) % 3];
      }
    const auto at = [&mesh](int i) { return mesh.points.at(static_cast<size_t>(i)).place; };
    for (const auto& [edge, side] : sides) {
      const auto [a, b] = edge;
      const Vec2 along = at(b) - at(a), inwards = at(side.second) - at(a);
      const float turn = along.x * inwards.y - along.y * inwards.x;
      // `turn` is twice the triangle's area, and its sign tells on which side the third point
      // lies. A flat triangle has no clear side, and an edge whose ends coincide would divide by a
      // length of 0 below.
      if (side.first != 1 || std::abs(turn) < 1e-3f) continue;
      const Vec2 out = Vec2{along.y, -along.x} * ((turn > 0 ? 1.f : -1.f) / along.Length());
      edges.emplace_back(a, b);
      for (const int i : {a, b}) ways[static_cast<size_t>(i)] += out;
    }
    for (Vec2& way : ways) {
      // Where two edges meet, `way` is the sum of their normals. On a straight stretch that is 2
      // long and becomes 1; at a right angle (1, 1) stays as it is, one unit away from both edges.
      // The lower limit of 1 keeps very sharp corners from reaching out more than 2 units.
      const float square = way.x * way.x + way.y * way.y;
      way = way * (2 / std::max(square, 1.f));
    }
  }
};

}  // namespace

EXPOSE(ImageMesh)

void ImageMesh::Build(Shape& shape) {
  Mesh mesh;
  BuildMesh(mesh);
  if (mesh.points.empty()) return Image::Build(shape);
  Add(shape, mesh);
}

void ImageMesh::Add(Shape& shape, const Mesh& mesh) {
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
      // `picture` counts from the bottom of the sprite, pixels from its top: with y = 100 and
      // height = 50, a picture.y of 0 gives 150.
      pixel = {sprite->x + p.picture.x * sprite->width,
               sprite->y + (1 - p.picture.y) * sprite->height};
    }
    const Color color = ColorAt(place, area), &tint = p.tint;
    return {place, pixel, {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a}};
  };
  for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    shape.AddTriangle(point(mesh.triangles[i]), point(mesh.triangles[i + 1]),
                      point(mesh.triangles[i + 2]), texture);
  }
  // Triangles have hard edges: a rim of one unit softens them.
  const Rim rim(mesh);
  // Keeps the pixel and the colour of the point and drops the alpha alone, so that the rim fades
  // without changing its hue.
  const auto outside = [&](int index) {
    Shape::Point p = point(index);
    p.place += rim.ways[static_cast<size_t>(index)];
    p.color.a = 0;
    return p;
  };
  for (const auto& [a, b] : rim.edges)
    shape.AddFour(point(a), point(b), outside(b), outside(a), texture);
}

// A fan around the middle of the line: nine points in a half circle around `to`, then nine around
// `from`, the last one joined to the first. Indices start at the points the mesh already has, so
// several lines can go into one mesh. They all take the centre of the sprite, which gives the line
// a single colour of the picture.
void ImageMesh::AddLine(Mesh& mesh, Vec2 from, Vec2 to, float width, const Color& tint) {
  constexpr int kCorners = 9;  // of each end
  constexpr float kPi = 3.14159265f;
  const Vec2 way = to - from;
  const float angle = std::atan2(way.y, way.x);
  const auto first = static_cast<int>(mesh.points.size());
  const auto add = [&](Vec2 place) { mesh.points.push_back({place, {0.5f, 0.5f}, tint}); };
  add((from + to) / 2);
  for (int i = 0; i < 2 * kCorners; ++i) {
    const bool isFrom = i >= kCorners;
    const float turn = static_cast<float>(i % kCorners) / (kCorners - 1) - 0.5f + (isFrom ? 1 : 0);
    const float toRim = angle + turn * kPi;
    add((isFrom ? from : to) + Vec2{std::cos(toRim), std::sin(toRim)} * (width / 2));
  }
  for (int i = 0; i < 2 * kCorners; ++i)
    mesh.triangles.insert(mesh.triangles.end(),
                          {first, first + 1 + i, first + 1 + (i + 1) % (2 * kCorners)});
}

Rect ImageMesh::Bounds() {
  Mesh mesh;
  BuildMesh(mesh);
  return mesh.points.empty() ? Image::Bounds() : Around(mesh, Host().LocalRect().Center());
}

}  // namespace engine
