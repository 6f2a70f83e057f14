/*
 * Builds triangle meshes for images that aren't plain rectangles. Each BuildMesh sets a rim of
 * points around the middle of its object and hands it to Fan, which fills the shape; only a
 * polygon with a line width goes to Band, which draws just its edge. A part fill comes from
 * telling Fan to use fewer rim points and to leave the ring open.
 */
#include "ui/ShapedImages.h"

EXPOSE(CustomImage, allPoints, line, SetPoints)
EXPOSE(RoundRectangleImage, segements, roundRectangleRadius, fillPercent)
EXPOSE(CircleImage, segements, fillPercent)

namespace {

constexpr float kPi = 3.14159265f;

// The middle and the points around it become a fan of triangles; the sprite covers `size`.
void Fan(ImageMesh::Mesh& mesh, const std::vector<Vec2>& rim, size_t count, bool isClosed,
         Vec2 size) {
  mesh.points.reserve(rim.size() + 1);
  // The middle is vertex 0, so the rim points start at vertex 1 and the loop below counts from
  // there.
  mesh.points.push_back({{}, {0.5f, 0.5f}});
  for (const Vec2 place : rim)
    mesh.points.push_back({place,
                           {size.x > 0 ? 0.5f + place.x / size.x : 0.5f,
                            size.y > 0 ? 0.5f + place.y / size.y : 0.5f}});
  const auto add = [&mesh](size_t a, size_t b) {
    mesh.triangles.insert(mesh.triangles.end(), {static_cast<int>(a), 0, static_cast<int>(b)});
  };
  // An open fan of 4 points has the slices 1-2, 2-3 and 3-4; closing it adds 4-1. An open one of 0
  // or 1 points draws nothing.
  for (size_t i = 1; i < count; ++i) add(i, i + 1);
  if (isClosed && count > 0) add(count, 1);
}

// A band along a polygon around the middle. Sharp corners keep within three times its width.
void Band(ImageMesh::Mesh& mesh, const std::vector<Vec2>& rim, float width) {
  constexpr float kLongest = 3;
  const size_t count = rim.size();
  const auto dot = [](Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; };
  // The unit normal of the side that starts at `from`, turned towards the middle whichever way
  // round the points run. Two equal neighbours give a zero vector instead of a division by zero.
  const auto inwards = [&](size_t from) {
    const Vec2 side = rim[(from + 1) % count] - rim[from], normal{-side.y, side.x};
    const float length = normal.Length();
    if (length == 0) return Vec2{};
    return normal / (dot(normal, rim[from]) > 0 ? -length : length);
  };
  for (size_t i = 0; i < count; ++i) {
    const Vec2 before = inwards((i + count - 1) % count), after = inwards(i);
    // At a right angle the dot product is 0, so the corner moves by the sum of both normals, 1.41
    // widths, and the band keeps its width along both sides. The lower limit of 2/9 is where that
    // length reaches 3.
    const Vec2 way = (before + after) / std::max(1 + dot(before, after), 2 / kLongest / kLongest);
    mesh.points.push_back({rim[i], {}});
    mesh.points.push_back({rim[i] + way * width, {}});
    // Each corner adds its outer and then its inner vertex, hence the factor 2; the remainder
    // joins the last corner to the first.
    const int outer = static_cast<int>(2 * i), next = static_cast<int>(2 * ((i + 1) % count));
    mesh.triangles.insert(mesh.triangles.end(),
                          {outer, outer + 1, next, next, outer + 1, next + 1});
  }
}

// Rounds down: a part of 0.5 of 44 points gives 22.
size_t FilledCount(float part, int all) {
  return static_cast<size_t>(std::clamp(part, 0.0f, 1.0f) * static_cast<float>(all));
}

Vec2 OnCircle(float angle) { return {std::cos(angle), std::sin(angle)}; }

}  // namespace

void CustomImage::SetPoints(std::vector<Vec2> points) {
  allPoints = std::move(points);
  Redraw();
}

void CustomImage::BuildMesh(Mesh& mesh) {
  if (allPoints.empty()) return;
  const Vec2 size = Host().Size();
  std::vector<Vec2> rim;
  for (const Vec2 point : allPoints) rim.push_back(point * size);
  line > 0 ? Band(mesh, rim, line) : Fan(mesh, rim, rim.size(), true, size);
}

void RoundRectangleImage::BuildMesh(Mesh& mesh) {
  const Vec2 size = Host().Size();
  const int steps = std::max(1, segements);
  // No more than half the shorter side, or the centres of the corners would cross: 100 by 40 with
  // a radius of 30 gets 20.
  const auto radius =
      std::min(static_cast<float>(roundRectangleRadius), std::min(size.x, size.y) / 2);
  const Vec2 corner = size / 2 - Vec2{radius, radius};
  const Vec2 corners[] = {corner, {-corner.x, corner.y}, -corner, {corner.x, -corner.y}};
  std::vector<Vec2> rim;
  // Both ends of each arc are rim points, so every corner has steps + 1 of them. The straight
  // sides come from joining the last point of one arc to the first of the next.
  for (int quarter = 0; quarter < 4; ++quarter)
    for (int i = 0; i <= steps; ++i) {
      const float turn =
          static_cast<float>(quarter) + static_cast<float>(i) / static_cast<float>(steps);
      rim.push_back(corners[quarter] + OnCircle(turn * kPi / 2) * radius);
    }
  Fan(mesh, rim, FilledCount(fillPercent, 4 * (steps + 1)), fillPercent >= 1, size);
}

void CircleImage::BuildMesh(Mesh& mesh) {
  const Vec2 size = Host().Size();
  const int steps = std::max(3, segements);
  const float radius = std::min(size.x, size.y) / 2;
  std::vector<Vec2> rim;
  rim.reserve(static_cast<size_t>(steps));
  // Stops before the full turn, which would repeat the first point; Fan closes the ring instead.
  for (int i = 0; i < steps; ++i)
    rim.push_back(OnCircle(2 * kPi * static_cast<float>(i) / static_cast<float>(steps)) * radius);
  Fan(mesh, rim, FilledCount(fillPercent, steps), fillPercent >= 1, size);
}
