#include "engine/draw/DrawList.h"

#include "engine/draw/Canvas.h"

namespace engine {
namespace {

uint32_t Times(uint32_t color, uint32_t tint) {
  uint32_t product = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const uint32_t part = (color >> shift & 255) * (tint >> shift & 255) + 128;
    product |= (part + (part >> 8)) >> 8 << shift;
  }
  return product;
}

// Places and colours of a shape's vertices; the rest of `out` is left alone.
void Write(Vertex* out, const Shape& shape, Affine place, Color tint) {
  if (shape.IsSharp() && place.b == 0 && place.c == 0 && place.a == 1 && place.d == 1) {
    const float scale = Canvas::PixelsPerUnit();
    place.tx = std::round(place.tx * scale) / scale;
    place.ty = std::round(place.ty * scale) / scale;
  }
  const uint32_t color = Pack(tint);
  const uint32_t fade = (color >> 24) * 0x01010101u;
  if (shape.IsWhite()) {
    for (const Vertex& v : shape.Vertices()) {
      const Vec2 p = place * Vec2{v.x, v.y};
      out->x = p.x;
      out->y = p.y;
      out->color = color;
      ++out;
    }
    return;
  }
  for (const Vertex& v : shape.Vertices()) {
    const Vec2 p = place * Vec2{v.x, v.y};
    out->x = p.x;
    out->y = p.y;
    out->color = Times(v.color, v.ownColor ? fade : color);
    ++out;
  }
}

using Slots = std::array<uint8_t, Shape::kTextures + 1>;

// The place of `wanted` in a list where 0 is free; past the end when there is no room.
template <class List, class T>
size_t PlaceOf(const List& list, const T& wanted) {
  const auto known = std::find(list.begin(), list.end(), wanted);
  const auto place = known != list.end() ? known : std::find(list.begin(), list.end(), T{});
  return static_cast<size_t>(place - list.begin());
}

// Where the shape's textures stand in the batch; false when there is no room for all.
bool Fit(const Shape& shape, DrawList::Batch& batch, Slots& slots) {
  const auto& known = batch.textures;
  const auto isNew = [&known](const auto& texture) {
    return std::find(known.begin(), known.end(), texture) == known.end();
  };
  const auto& textures = shape.Textures();
  if (std::count_if(textures.begin(), textures.end(), isNew) >
      std::count(known.begin(), known.end(), nullptr))
    return false;
  for (size_t i = 0; i < textures.size(); ++i) {
    const size_t slot = PlaceOf(known, textures[i]);
    batch.textures[slot] = textures[i];
    slots[i + 1] = static_cast<uint8_t>(slot + 1);
  }
  return true;
}

// Tells the copied vertices of a shape what they find where.
void Take(Vertex* out, size_t count, DrawList::Batch& batch, const Slots& slots, uint8_t clip) {
  for (size_t i = 0; i < count; ++i) {
    out[i].texture = slots[out[i].texture];
    out[i].clip = clip;
    if (out[i].texture && i % 4 == 0) ++batch.pieces[out[i].texture - 1u];
  }
}

bool IsUpright(const DrawList::Clip& clip) {
  return clip.radius <= 0 && clip.toBox.b == 0 && clip.toBox.c == 0;
}

// Whether the piece is a plain one that leaves nothing of the area free. Pieces begin at their
// upper left corner and go on to the right.
bool Fills(const Vertex* piece, const Rect& area) {
  constexpr float kHair = 0.1f;
  const auto isOpaque = [](const Vertex& v) {
    return v.color >> 24 == 255 && !v.texture && !v.halfWidth && !v.clip;
  };
  return std::all_of(piece, piece + 4, isOpaque) &&
         std::max(piece[0].x, piece[3].x) <= area.x + kHair &&
         std::min(piece[1].x, piece[2].x) >= area.Right() - kHair &&
         std::max(piece[2].y, piece[3].y) <= area.y + kHair &&
         std::min(piece[0].y, piece[1].y) >= area.Top() - kHair;
}

}  // namespace

bool DrawList::Clip::Holds(Vec2 place, float room) const {
  const Vec2 p = toBox * place;
  const Vec2 out{std::abs(p.x) - half.x + radius, std::abs(p.y) - half.y + radius};
  const float far = Vec2{std::max(out.x, 0.f), std::max(out.y, 0.f)}.Length() +
                    std::min(std::max(out.x, out.y), 0.f) - radius;
  // In the measure of the box, which may be larger than that of the canvas.
  const float unit =
      std::max(std::abs(toBox.a) + std::abs(toBox.b), std::abs(toBox.c) + std::abs(toBox.d));
  return far <= -room * unit;
}

void DrawList::Clear() {
  vertices_.clear();
  batches_.clear();
  clips_.clear();
}

int DrawList::AddClip(const Affine& place, const Rect& box, float radius, int outer) {
  Clip clip;
  clip.half = box.Size() / 2;
  clip.radius = std::min({radius, clip.half.x, clip.half.y});
  clip.toBox = (place * Affine{1, 0, 0, 1, box.Center().x, box.Center().y}).Inverse();
  clip.bounds = place.Around(box);
  if (outer) clip.bounds = clip.bounds.CutTo(ClipAt(outer).bounds);
  constexpr float kHair = 0.01f;
  const std::array<Vec2, 4> corners{place * Vec2{box.x, box.y}, place * Vec2{box.Right(), box.y},
                                    place * Vec2{box.x, box.Top()},
                                    place * Vec2{box.Right(), box.Top()}};
  for (; outer; outer = ClipAt(outer).outer) {
    const Clip& around = ClipAt(outer);
    if (IsUpright(clip) && IsUpright(around)) {
      // Together they are a box again.
      clip.half = clip.bounds.Size() / 2;
      clip.toBox = {1, 0, 0, 1, -clip.bounds.Center().x, -clip.bounds.Center().y};
    } else if (!std::all_of(corners.begin(), corners.end(),
                            [&](Vec2 corner) { return around.Holds(corner, -kHair); })) {
      break;  // both are convex, so that the corners decide
    }
  }
  // More than one call holds: those far out no longer count.
  size_t depth = 1;
  for (int above = outer; above; above = ClipAt(above).outer) ++depth;
  clip.outer = depth <= kClips ? outer : 0;
  clips_.push_back(clip);
  return static_cast<int>(clips_.size());
}

// The clip's place in the batch, together with those around it; -1 when there is no room.
int DrawList::Fit(int clip, Batch& batch) const {
  if (!clip) return 0;
  const size_t slot = PlaceOf(batch.clips, clip);
  const bool known = slot < kClips && batch.clips[slot] == clip;
  if (known) return static_cast<int>(slot + 1);
  if (slot == kClips) return -1;
  batch.clips[slot] = clip;
  return Fit(ClipAt(clip).outer, batch) < 0 ? -1 : static_cast<int>(slot + 1);
}

size_t DrawList::Add(const Shape& shape, const Affine& place, Color tint, int clip) {
  const size_t first = vertices_.size();
  if (shape.IsEmpty()) return first;
  Slots slots{};
  int clipSlot = -1;
  const auto fits = [&](Batch& batch) {
    clipSlot = Fit(clip, batch);
    return clipSlot >= 0 && engine::Fit(shape, batch, slots);
  };
  if (batches_.empty() || !fits(batches_.back())) {
    batches_.emplace_back().first = first;
    fits(batches_.back());
  }
  vertices_.insert(vertices_.end(), shape.Vertices().begin(), shape.Vertices().end());
  Take(&vertices_[first], shape.Vertices().size(), batches_.back(), slots,
       static_cast<uint8_t>(clipSlot));
  Write(&vertices_[first], shape, place, tint);
  return first;
}

void DrawList::Move(size_t first, const Shape& shape, const Affine& place, Color tint) {
  if (!shape.IsEmpty()) Write(&vertices_[first], shape, place, tint);
}

bool DrawList::Change(size_t first, const Shape& shape, const Affine& place, Color tint) {
  if (shape.IsEmpty()) return true;
  size_t index = batches_.size() - 1;
  while (batches_[index].first > first) --index;
  Batch& batch = batches_[index];
  // Pictures that nobody shows any more go now.
  Vertex* out = &vertices_[first];
  for (size_t i = 0; i < shape.Vertices().size(); i += 4)
    if (const size_t slot = out[i].texture; slot && --batch.pieces[slot - 1] == 0)
      batch.textures[slot - 1] = nullptr;
  Slots slots{};
  if (!engine::Fit(shape, batch, slots)) return false;
  const uint8_t clip = out->clip;
  std::copy(shape.Vertices().begin(), shape.Vertices().end(), out);
  Take(out, shape.Vertices().size(), batch, slots, clip);
  Write(out, shape, place, tint);
  return true;
}

size_t DrawList::Hidden(const Rect& area, size_t count) const {
  while (count > 0 && !Fills(&vertices_[count - 4], area)) count -= 4;
  return count > 0 ? count - 4 : 0;
}

}  // namespace engine
