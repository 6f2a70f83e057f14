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

void BrokenLineImage::BuildLine(Mesh& mesh) const {
  for (size_t i = 1; i + 2 < allPoints.size(); ++i)
    AddLine(mesh, PlaceOf(allPoints[i]), PlaceOf(allPoints[i + 1]), lineWidth);
}
