/*
 * Builds lists of vertices, four for each piece, which a renderer can keep and draw again.
 * `SetBox` comes before the pieces it shapes: it works out one measure, and `Make` writes the box
 * in that measure into each vertex it builds. `Use` turns a texture into the small number that the
 * vertices carry. Each piece added also narrows `white_`, and `Clear` puts all of this back to the
 * start.
 */
#include "engine/draw/Shape.h"

namespace engine {
namespace {
constexpr uint32_t kWhite = 0xFFFFFFFF;

uint16_t Whole(float value) { return static_cast<uint16_t>(std::clamp(value, 0.f, 65535.f)); }
// Rounds to the nearest quarter: 10.3 pixels give 41.2, then 41.7, cut off to 41, which is 10.25.
// The largest place that fits is 16383.75.
uint16_t Quarters(float pixel) { return Whole(pixel * 4 + 0.5f); }
int16_t Short(float value) {
  return static_cast<int16_t>(std::lround(std::clamp(value, -32767.f, 32767.f)));
}
}  // namespace

// Each part is limited to 0 to 1 before it is multiplied, so no byte can spill into the next one.
// White at half opacity gives 128 in all four bytes, 0x80808080.
uint32_t Pack(Color color) {
  // Also what is no number has to become one.
  const auto part = [](float value) { return value > 0 ? std::min(value, 1.f) : 0.f; };
  const float alpha = part(color.a);
  const auto byte = [](float value) { return static_cast<uint32_t>(value * 255 + 0.5f); };
  return byte(part(color.r) * alpha) | byte(part(color.g) * alpha) << 8 |
         byte(part(color.b) * alpha) << 16 | byte(alpha) << 24;
}

void Shape::Clear() {
  vertices_.clear();
  textures_.clear();
  box_ = {};
  boxMeasure_ = 0;
  detail_ = 1;
  sharp_ = colored_ = false;
  white_ = true;
}

// The number is the place in `textures_` plus one, which leaves 0 for plain colour. Textures are
// compared by pointer. With all places taken, a known one still gets its number and only a new one
// gets 0.
uint8_t Shape::Use(const std::shared_ptr<Texture>& texture) {
  if (!texture) return 0;
  const auto known = std::find(textures_.begin(), textures_.end(), texture);
  if (known == textures_.end()) {
    if (textures_.size() == kTextures) return 0;
    textures_.push_back(texture);
    return static_cast<uint8_t>(textures_.size());
  }
  return static_cast<uint8_t>(known - textures_.begin() + 1);
}

void Shape::SetBox(const Box& box) {
  box_ = box;
  // The 2 covers the 1.5 by which `AddRect` widens a box with a hard edge, so its corners stay
  // within `largest`. A box of 200 by 100 with radius 10 has 102 here and a measure of about
  // 156.9; its widened corner at 101.5 becomes 15922, well inside 16 bits.
  const float largest = std::max(box.rect.width, box.rect.height) / 2 + box.softness + 2;
  const bool round = box.radius > 0 || box.softness > 0 || box.line > 0;
  // Any measure serves, as the shader compares only lengths of one box: take the finest.
  boxMeasure_ = round && largest > 0 ? 16000 / largest : 0;
}

Vertex Shape::Make(Vec2 place, Vec2 pixel, uint32_t color, uint8_t texture) const {
  Vertex v;
  v.x = place.x;
  v.y = place.y;
  v.u = Quarters(pixel.x);
  v.v = Quarters(pixel.y);
  v.color = color;
  v.texture = texture;
  if (boxMeasure_ > 0) {
    const Vec2 middle = box_.rect.Center();
    // What is stretched in too little room has a negative size.
    const float radius = std::min({box_.radius, box_.rect.width / 2, box_.rect.height / 2});
    v.boxX = Short((place.x - middle.x) * boxMeasure_);
    v.boxY = Short((place.y - middle.y) * boxMeasure_);
    v.halfWidth = Short(box_.rect.width / 2 * boxMeasure_);
    v.halfHeight = Short(box_.rect.height / 2 * boxMeasure_);
    v.radius = Whole(radius * boxMeasure_);
    v.line = box_.line > 0;
    // One field serves both: the width of the line if there is one, otherwise the softness, which
    // a line therefore displaces.
    v.softness = Whole((v.line ? box_.line : box_.softness) * boxMeasure_);
  }
  return v;
}

void Shape::AddFour(const Point& a, const Point& b, const Point& c, const Point& d,
                    uint8_t texture) {
  for (const Point* p : {&a, &b, &c, &d}) {
    const uint32_t color = Pack(p->color);
    // Compared after packing, so a white that is partly transparent does not count as white.
    white_ = white_ && color == kWhite;
    vertices_.push_back(Make(p->place, p->pixel, color, texture));
  }
}

void Shape::AddTriangle(const Point& a, const Point& b, const Point& c, uint8_t texture) {
  // Whichever diagonal the four are split along, one half is the triangle and the other has no
  // area.
  AddFour(a, b, c, c, texture);
}

void Shape::AddRect(const Rect& rect, const Colors& colors, uint8_t texture, const Rect& part) {
  Rect place = rect;
  // Only a plain piece that fills the box exactly is widened. With a texture, the same part of the
  // picture would be stretched over the larger place.
  if (boxMeasure_ > 0 && texture == 0 && rect == box_.rect) {
    // Room for the edge to fade out in: a soft one, or that of a turned box.
    const float room = std::max(1.5f, box_.softness);
    place = {rect.x - room, rect.y - room, rect.width + 2 * room, rect.height + 2 * room};
  }
  // Places count upwards and texture pixels downwards, so the top of the place goes with the
  // smaller `part.y`.
  AddFour({{place.x, place.Top()}, {part.x, part.y}, colors.topLeft},
          {{place.Right(), place.Top()}, {part.Right(), part.y}, colors.topRight},
          {{place.Right(), place.y}, {part.Right(), part.Top()}, colors.bottomRight},
          {{place.x, place.y}, {part.x, part.Top()}, colors.bottomLeft}, texture);
}

// Goes past `Make`, so letters carry no box, and `color` has to be packed already.
void Shape::AddGlyph(const Rect& place, uint8_t texture, const Rect& part, uint32_t color,
                     bool own) {
  white_ = white_ && !own && color == kWhite;
  Vertex v;
  v.color = color;
  v.texture = texture;
  v.ownColor = own;
  const uint16_t left = static_cast<uint16_t>(part.x * 4);
  const uint16_t right = static_cast<uint16_t>(part.Right() * 4);
  const uint16_t top = static_cast<uint16_t>(part.y * 4);
  const uint16_t bottom = static_cast<uint16_t>(part.Top() * 4);
  const size_t first = vertices_.size();
  vertices_.resize(first + 4, v);
  // Taken after `resize`, which may move the vertices.
  Vertex* out = &vertices_[first];
  out[0].x = out[3].x = place.x;
  out[1].x = out[2].x = place.Right();
  out[0].y = out[1].y = place.Top();
  out[2].y = out[3].y = place.y;
  out[0].u = out[3].u = left;
  out[1].u = out[2].u = right;
  out[0].v = out[1].v = top;
  out[2].v = out[3].v = bottom;
}

}  // namespace engine
