/*
 * Turns a picture, or a plain box without one, into four-cornered pieces with fill, gradient,
 * round corners and border. Setters store a value and call Redraw; Build later works out the Area,
 * has AddCells split it by Cells and cut it to the filled part, and then lays the border over it.
 * A picture can come as an object or by name, and the name last looked up is kept so that Changed
 * knows when to look again. IsOpaqueAt goes through the same Area and Cells backwards, from a
 * place to a pixel.
 */
#include "engine/draw/Image.h"

#include <array>
#include <memory>
#include <numbers>

#include "engine/services/Log.h"
#include "engine/template/Assets.h"

namespace engine {
namespace {
constexpr float kRadians = std::numbers::pi_v<float> / 180;

// Degrees clockwise from the top.
Vec2 Direction(float degrees) {
  // 0 gives (0, 1), straight up, and 90 gives (1, 0), to the right.
  return {std::sin(degrees * kRadians), std::cos(degrees * kRadians)};
}

struct Corner {
  Vec2 place, pixel;
};
using Polygon = std::vector<Corner>;

// What of a polygon lies on the right of a line through `middle`, seen along `direction`.
Polygon RightOf(const Polygon& polygon, Vec2 middle, Vec2 direction) {
  // Positive on the right: seen along (0, 1) it is simply p.x.
  const auto distance = [&](const Corner& c) {
    const Vec2 p = c.place - middle;
    return p.x * direction.y - p.y * direction.x;
  };
  Polygon rest;
  for (size_t i = 0; i < polygon.size(); ++i) {
    const Corner& a = polygon[i];
    const Corner& b = polygon[(i + 1) % polygon.size()];
    const float da = distance(a);
    const float db = distance(b);
    if (da >= 0) rest.push_back(a);
    if ((da < 0) != (db < 0)) {
      // Where the side crosses the line: distances 3 and -1 give t = 0.75. The signs differ here,
      // so the divisor can't be 0. The pixel is cut at the same share, which keeps the picture
      // from shifting.
      const float t = da / (da - db);
      rest.push_back({Lerp(a.place, b.place, t), Lerp(a.pixel, b.pixel, t)});
    }
  }
  return rest;
}
}  // namespace

EXPOSE(Image, sprite, fill, fillAmount, fillStart, fillClockwise, radius, gradient, gradientAngle,
       border, borderColor, keepAspect, GetSprite, (SetSprite, SpriteRef),
       (SetSprite, std::string_view), SetNativeSize, SetFill, SetFillAmount, FillAmount, SetRadius,
       SetGradient)

void Image::SetSprite(SpriteRef value) {
  // Cleared even if the picture is the same, as it no longer comes from a name.
  found_ = sprite = "";
  if (sprite_ == value) return;
  sprite_ = std::move(value);
  Host().RequestLayout();
  Redraw();
}

void Image::SetSprite(std::string_view path) {
  const std::string name(path);
  const auto& find = Assets::Current().sprite;
  SpriteRef found = find && !name.empty() ? find(name) : nullptr;
  if (!found && !name.empty()) Log::WarnOnce("there is no picture " + name, Host().Path());
  SetSprite(std::move(found));
  // Comes last because the other SetSprite clears both. The name is kept even when nothing was
  // found, so Changed doesn't search again until it differs.
  found_ = sprite = name;
}

void Image::SetPicture(const Picture& picture) {
  SetSprite(picture ? std::make_shared<const Sprite>(std::make_shared<Texture>(picture)) : nullptr);
}

void Image::SetNativeSize() {
  if (sprite_) Host().SetSize(sprite_->Size());
}

void Image::SetFill(Fill kind, float amount) {
  amount = std::clamp(amount, 0.f, 1.f);
  // Compared after the clamp, so that 1.2 on a full bar builds nothing anew.
  if (fill == kind && fillAmount == amount) return;
  fill = kind;
  fillAmount = amount;
  Redraw();
}

void Image::SetRadius(float value) {
  if (radius == value) return;
  radius = value;
  Redraw();
}

void Image::SetGradient(const Color& end, float degrees) {
  gradient = end;
  gradientAngle = degrees;
  Redraw();
}

void Image::SetBorder(float width, const Color& color) {
  border = width;
  borderColor = color;
  Redraw();
}

void Image::Changed() {
  if (sprite != found_) SetSprite(std::string(sprite));
  Redraw();
}

void Image::CopyFrom(const Component& other) {
  Graphic::CopyFrom(other);
  if (const auto* image = dynamic_cast<const Image*>(&other)) {
    // The picture travels with the name it was found by; without that, Changed would look it up
    // again.
    sprite_ = image->sprite_;
    found_ = image->found_;
  }
}

float Image::PreferredWidth() { return sprite_ ? sprite_->Size().x : -1; }
float Image::PreferredHeight(float) { return sprite_ ? sprite_->Size().y : -1; }

// Where the picture is drawn, which may reach beyond the object's rectangle by the sprite's
// margins.
Rect Image::Area() const {
  Rect area = Host().LocalRect();
  if (!sprite_ || area.width <= 0 || area.height <= 0) return area;
  const Vec2 size = sprite_->Size();
  Vec2 scale{area.width / size.x, area.height / size.y};
  if (keepAspect) {
    // A picture of 50 x 50 in a box of 200 x 100 has scales 4 and 2; the smaller one holds, and it
    // takes 100 x 100 in the middle.
    scale.x = scale.y = std::min(scale.x, scale.y);
    const Vec2 middle = area.Center();
    area = {middle.x - size.x * scale.x / 2, middle.y - size.y * scale.y / 2, size.x * scale.x,
            size.y * scale.y};
  }
  const Sprite::Border& margin = sprite_->margin;
  if (margin == Sprite::Border{}) return area;
  // Edges that keep their size keep their shadow, too.
  if (sprite_->border != Sprite::Border{}) scale = {1, 1};
  // Margins are divided by the sprite's own scale, as Cells does with borders. Drawn at twice its
  // size with a sprite scale of 2, a margin of 12 takes 12 units.
  scale = scale / sprite_->scale;
  return {area.x - margin.left * scale.x, area.y - margin.bottom * scale.y,
          area.width + (margin.left + margin.right) * scale.x,
          area.height + (margin.top + margin.bottom) * scale.y};
}

std::vector<Image::Cell> Image::Cells(const Rect& area) const {
  if (!sprite_) return {{area, {}}};
  const Sprite& s = *sprite_;
  const Sprite::Border& b = s.border;
  if (b == Sprite::Border{}) return {{area, {s.x, s.y, s.width, s.height}}};

  // The borders keep their size as long as there is room for them.
  const float across = std::min(1.f, area.width * s.scale / std::max(b.left + b.right, 1.f));
  const float down = std::min(1.f, area.height * s.scale / std::max(b.top + b.bottom, 1.f));
  // One factor for both directions, so corners keep their shape. With borders of 20 and 20, scale
  // 1, a width of 30 and enough height it is 0.75: both corners are 15 wide, and the middle
  // column, now without width, is dropped below.
  const float unit = std::min(across, down) / s.scale;
  const std::array<float, 4> x{area.x, area.x + b.left * unit, area.Right() - b.right * unit,
                               area.Right()};
  // From the top down, because v counts down the picture while y grows upward.
  const std::array<float, 4> y{area.Top(), area.Top() - b.top * unit, area.y + b.bottom * unit,
                               area.y};
  const std::array<float, 4> u{s.x, s.x + b.left, s.x + s.width - b.right, s.x + s.width};
  const std::array<float, 4> v{s.y, s.y + b.top, s.y + s.height - b.bottom, s.y + s.height};
  std::vector<Cell> cells;
  for (size_t row = 0; row < 3; ++row) {
    for (size_t column = 0; column < 3; ++column) {
      const Cell cell{{x[column], y[row + 1], x[column + 1] - x[column], y[row] - y[row + 1]},
                      {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]}};
      if (cell.place.width > 0 && cell.place.height > 0) cells.push_back(cell);
    }
  }
  return cells;
}

Color Image::ColorAt(Vec2 place, const Rect& area) const {
  if (gradient.a <= 0) return color;
  const Vec2 along = Direction(gradientAngle);
  // The box's extent along the direction, so the gradient ends exactly at the outermost corners.
  // At 90 degrees and a width of 200, the left edge gets 0 and the right edge 1.
  const float length = std::abs(along.x) * area.width + std::abs(along.y) * area.height;
  if (length <= 0) return color;
  const Vec2 p = place - area.Center();
  return Lerp(color, gradient,
              std::clamp((p.x * along.x + p.y * along.y) / length + 0.5f, 0.f, 1.f));
}

// `plain` gives every corner one colour and leaves the gradient out; Build uses it for the border.
void Image::AddCells(Shape& shape, const Rect& area, uint8_t texture, const Color* plain) const {
  const bool colored = shape.IsColored();
  const auto point = [&](const Corner& c) -> Shape::Point {
    return {c.place, c.pixel, plain ? *plain : colored ? ColorAt(c.place, area) : Color{}};
  };
  // The part of the area that is shown, and room for the edge of a plain box to fade out in.
  Rect shown = area;
  if (fill == Fill::FromLeft || fill == Fill::FromRight) shown.width *= fillAmount;
  if (fill == Fill::FromRight) shown.x = area.Right() - shown.width;
  if (fill == Fill::FromBottom || fill == Fill::FromTop) shown.height *= fillAmount;
  if (fill == Fill::FromTop) shown.y = area.Top() - shown.height;
  if (fillAmount <= 0 && fill != Fill::None) return;
  const float room = texture == 0 && (radius > 0 || border > 0) ? 1.5f : 0;

  for (const Cell& cell : texture ? Cells(area) : std::vector<Cell>{{area, {}}}) {
    Rect place{std::max(cell.place.x, shown.x), std::max(cell.place.y, shown.y), 0, 0};
    place.width = std::min(cell.place.Right(), shown.Right()) - place.x;
    place.height = std::min(cell.place.Top(), shown.Top()) - place.y;
    if (place.width <= 0 || place.height <= 0) continue;
    // Pixels per unit, so that a partial fill cuts the picture instead of squeezing it: if 100
    // units show 40 pixels, a cut 25 units in begins 10 pixels in.
    const float across = cell.part.width / cell.place.width;
    const float down = cell.part.height / cell.place.height;
    const Rect part{cell.part.x + (place.x - cell.place.x) * across,
                    cell.part.y + (cell.place.Top() - place.Top()) * down, place.width * across,
                    place.height * down};
    // Only the area's own edges get room. Where a fill ends inside of it, the cut stays where it
    // is.
    const float left = place.x - (place.x == area.x ? room : 0);
    const float right = place.Right() + (place.Right() == area.Right() ? room : 0);
    const float bottom = place.y - (place.y == area.y ? room : 0);
    const float top = place.Top() + (place.Top() == area.Top() ? room : 0);
    const Polygon box{{{left, top}, {part.x, part.y}},
                      {{right, top}, {part.Right(), part.y}},
                      {{right, bottom}, {part.Right(), part.Top()}},
                      {{left, bottom}, {part.x, part.Top()}}};
    if (fill != Fill::Radial || fillAmount >= 1) {
      shape.AddFour(point(box[0]), point(box[1]), point(box[2]), point(box[3]), texture);
      continue;
    }
    const auto add = [&](const Polygon& piece, Vec2 edge, float fade) {
      const auto faded = [&](const Corner& c) {
        Shape::Point p = point(c);
        const Vec2 out = c.place - area.Center();
        p.color.a *= std::clamp(1 - std::abs(out.x * edge.y - out.y * edge.x) * fade, 0.f, 1.f);
        return p;
      };
      // A fan around the first corner, two triangles at a time; an odd one out repeats its last
      // corner. Five corners give 0 1 2 3 and 0 3 4 4.
      for (size_t i = 1; i + 1 < piece.size(); i += 2) {
        shape.AddFour(faded(piece[0]), faded(piece[i]), faded(piece[i + 1]),
                      faded(piece[std::min(i + 2, piece.size() - 1)]), texture);
      }
    };
    // In pieces of at most a quarter turn, each the overlap of two half planes.
    const Vec2 middle = area.Center();
    const float turn = 360 * fillAmount;
    // The sweep below runs clockwise either way. A quarter filled anticlockwise from 0 goes from
    // -90 to 0.
    const float first = fillClockwise ? fillStart : fillStart - turn;
    // Two half planes can't enclose more than half a turn. An amount of 0.3 is 108 degrees, in
    // pieces of 90 and 18.
    for (float from = 0; from < turn; from += 90) {
      const Vec2 low = Direction(first + from);
      const Vec2 high = Direction(first + std::min(from + 90, turn));
      // Right of `low` and, by the reversed direction, left of `high`.
      add(RightOf(RightOf(box, middle, low), middle, -high), {}, 0);
    }
    // Slanting ends fade out over one unit, or they would show steps.
    for (const float side : {-1.f, 1.f}) {
      const Vec2 edge = Direction(side < 0 ? first : first + turn);
      // Level and upright ends show no steps.
      if (std::abs(edge.x * edge.y) < 1e-3f) continue;
      const Vec2 right{edge.y, -edge.x};
      // Keeps the half the end points into, or the strip would go on behind the middle.
      const Polygon ahead = RightOf(box, middle, -right);
      // A strip one unit wide just outside of the filled part: before its first end, behind its
      // last.
      add(RightOf(RightOf(ahead, middle, edge * side), middle + right * side, edge * -side), edge,
          1);
    }
  }
}

// The ends of a partly filled ring are round.
void Image::AddRingEnds(Shape& shape, const Rect& area) const {
  const float width = std::min(area.width, area.height);
  // Needs a radius of at least half the width; with less, the border is no ring.
  if (fill != Fill::Radial || fillAmount <= 0 || fillAmount >= 1 || radius < width / 2) return;
  const float turn = 360 * (fillClockwise ? fillAmount : -fillAmount);
  for (const float angle : {fillStart, fillStart + turn}) {
    // On the middle line of the border: with a width of 100 and a border of 10, 45 from the
    // centre. The end is a circle as wide as the border.
    const Vec2 middle = area.Center() + Direction(angle) * ((width - border) / 2);
    const Rect end{middle.x - border / 2, middle.y - border / 2, border, border};
    shape.SetBox({end, border / 2});
    shape.AddRect(end, borderColor);
  }
}

// A partly filled bar is round at both ends, as long as it is no shorter than that.
Rect Image::RoundedPart(Rect area) const {
  const Rect whole = area;
  // With radius 20 and a size of 200 x 40, an amount of 0.05 would leave 10 units, too short for
  // the corners. The box stays 40 wide, and AddCells shows only the first 10 of it.
  const float round = std::min(2 * radius, std::min(area.width, area.height));
  if (fill == Fill::FromLeft || fill == Fill::FromRight)
    area.width = std::max(area.width * fillAmount, round);
  if (fill == Fill::FromRight) area.x = whole.Right() - area.width;
  if (fill == Fill::FromBottom || fill == Fill::FromTop)
    area.height = std::max(area.height * fillAmount, round);
  if (fill == Fill::FromTop) area.y = whole.Top() - area.height;
  return area;
}

void Image::Build(Shape& shape) {
  const Rect area = Area();
  if (area.width <= 0 || area.height <= 0) return;
  // Has to come before AddCells, which asks ColorAt only if the shape is coloured.
  if (gradient.a > 0 || border > 0) shape.KeepColors();
  if (radius > 0) shape.SetBox({RoundedPart(area), radius});
  if (color.a > 0 || gradient.a > 0)
    AddCells(shape, area, sprite_ ? shape.Use(sprite_->texture) : uint8_t{0}, nullptr);
  // Added after the filling, so that it lies on top; it is drawn even when the filling is clear.
  if (border > 0) {
    shape.SetBox({.rect = area, .radius = radius, .line = border});
    AddCells(shape, area, 0, &borderColor);
    AddRingEnds(shape, area);
  }
}

bool Image::IsOpaqueAt(Vec2 local) {
  const Rect area = Area();
  if (!sprite_) return area.Contains(local);
  for (const Cell& cell : Cells(area)) {
    if (!cell.place.Contains(local)) continue;
    // The way back from Cells: 50 units into a cell 100 wide that shows 20 pixels from 4 on is
    // pixel 14. How far the image is filled plays no part.
    const float x = (local.x - cell.place.x) / cell.place.width * cell.part.width + cell.part.x;
    const float y =
        (cell.place.Top() - local.y) / cell.place.height * cell.part.height + cell.part.y;
    return sprite_->texture->IsOpaqueAt(static_cast<int>(x), static_cast<int>(y));
  }
  return false;
}

}  // namespace engine
