#include "ui/BrokenLineImage.h"

EXPOSE(BrokenLineImage, height, width, allPoints, lineWidth)

Vec2 BrokenLineImage::PlaceOf(Vec2 point) const {
  // A scale without an extent, as of a new user, leaves everything at its beginning.
  const Vec2 part{width > 0 ? point.x / width : 0, height > 0 ? point.y / height : 0};
  return (part - Vec2{0.5f, 0.5f}) * Host().Size();
}

void BrokenLineImage::BuildMesh(Mesh& mesh) {
  if (allPoints.empty()) return;
  if (lineWidth > 0)
    BuildLine(mesh);
  else
    BuildArea(mesh);
}

// One ring: along the values from left to right, and back along the baseline.
void BrokenLineImage::BuildArea(Mesh& mesh) const {
  const Vec2 size = Host().Size();
  const auto add = [&](Vec2 point) {
    const Vec2 place = PlaceOf(point);
    mesh.points.push_back({place,
                           {size.x > 0 ? place.x / size.x + 0.5f : 0.5f,
                            size.y > 0 ? place.y / size.y + 0.5f : 0.5f}});
  };
  for (const Vec2 point : allPoints) add(point);
  for (size_t i = allPoints.size() - 3; i >= 2 && i < allPoints.size(); --i)
    add({allPoints[i].x, 0});

  const auto count = static_cast<int>(mesh.points.size());
  if (count < 4) return;
  const int quads = (count - 2) / 2;
  for (int i = 0; i < quads; ++i) {
    const int top = quads + 1 - i, below = quads + 2 + i, next = below + 1 < count ? below + 1 : 0;
    mesh.triangles.insert(mesh.triangles.end(), {top, below, next, top, next, top - 1});
  }
}

// A bar for each piece, and a disc where two of them meet.
void BrokenLineImage::BuildLine(Mesh& mesh) const {
  constexpr int kCorners = 16;
  const float radius = lineWidth / 2;
  const auto add = [&mesh](Vec2 place) {
    mesh.points.push_back({place, {0.5f, 0.5f}});
    return static_cast<int>(mesh.points.size()) - 1;
  };
  for (size_t i = 1; i + 1 < allPoints.size(); ++i) {
    const Vec2 at = PlaceOf(allPoints[i]);
    const int middle = add(at);
    for (int k = 0; k < kCorners; ++k) {
      const float angle = 6.2831853f * static_cast<float>(k) / kCorners;
      add(at + Vec2{std::cos(angle), std::sin(angle)} * radius);
      mesh.triangles.insert(mesh.triangles.end(),
                            {middle, middle + 1 + k, middle + 1 + (k + 1) % kCorners});
    }
    if (i + 2 >= allPoints.size()) break;
    const Vec2 to = PlaceOf(allPoints[i + 1]), way = to - at;
    if (way.Length() <= 0) continue;
    const Vec2 side = Vec2{-way.y, way.x} * (radius / way.Length());
    const int a = add(at + side), b = add(at - side), c = add(to - side), d = add(to + side);
    mesh.triangles.insert(mesh.triangles.end(), {a, b, c, a, c, d});
  }
}
