/*
 * Fills the figure with two triangles for each ability, reaching from its corner to the middles of
 * the two sides beside it, or draws only the outline when `line` is set. `Build` adds the
 * separating lines, from the centre to those same middles, after the base has built its part. With
 * other than six points both leave the drawing to the base class.
 */
#include "ui/RadarImage.h"

#include "engine/template/Styles.h"

EXPOSE(RadarImage, gap, line)

namespace {
constexpr const char* kAbilities[] = {"calculation", "reasoning", "spatial",
                                      "memory",      "focus",     "reaction"};
constexpr size_t kCount = std::size(kAbilities);
}  // namespace

// The index wraps, so 6 is corner 0 again and the last side closes the figure. Points are
// fractions of the object's size: 0.5 of 440 is 220.
Vec2 RadarImage::PointOf(size_t ability) const {
  return allPoints[ability % kCount] * Host().Size();
}
Vec2 RadarImage::HalfWay(size_t ability) const {
  return (PointOf(ability) + PointOf(ability + 1)) / 2;
}

void RadarImage::Build(Shape& shape) {
  CustomImage::Build(shape);
  if (allPoints.size() != kCount || line > 0) return;
  Mesh lines;
  for (size_t i = 0; i < kCount; ++i) AddLine(lines, {}, HalfWay(i), gap);
  Add(shape, lines);
}

void RadarImage::BuildMesh(Mesh& mesh) {
  if (allPoints.size() != kCount) return CustomImage::BuildMesh(mesh);
  if (line > 0) {
    for (size_t i = 0; i < kCount; ++i) AddLine(mesh, PointOf(i), PointOf(i + 1), line);
    return;
  }
  const auto add = [&mesh](Vec2 a, Vec2 b, const Color& tint) {
    const auto first = static_cast<int>(mesh.points.size());
    for (const Vec2 place : {Vec2(), a, b}) mesh.points.push_back({place, {0.5f, 0.5f}, tint});
    mesh.triangles.insert(mesh.triangles.end(), {first, first + 1, first + 2});
  };
  // Two triangles each, with the light from the left.
  for (size_t i = 0; i < kCount; ++i) {
    const Color color = Styles::ColorOf(kAbilities[i]);
    // `kCount` is added before 1 is taken off, since an unsigned 0 - 1 would wrap to the wrong
    // corner: for 0 this gives 5, the side from 5 to 0.
    add(HalfWay(i + kCount - 1), PointOf(i), color);
    add(PointOf(i), HalfWay(i), Lerp(color, Color{}, 0.22f));
  }
}
