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

// Where the shape's textures stand in the batch; false when there is no room for all.
bool Fit(const Shape& shape, DrawList::Batch& batch, Slots& slots) {
  for (size_t i = 0; i < shape.Textures().size(); ++i) {
    const auto& texture = shape.Textures()[i];
    size_t slot = 0;
    while (slot < DrawList::kTextures && batch.textures[slot] && batch.textures[slot] != texture)
      ++slot;
    if (slot == DrawList::kTextures) return false;
    batch.textures[slot] = texture;
    slots[i + 1] = static_cast<uint8_t>(slot + 1);
  }
  return true;
}

DrawList::Clip MakeClip(const Affine& place, const Rect& box, float radius,
                        const DrawList::Clip* outer) {
  DrawList::Clip clip;
  clip.half = box.Size() / 2;
  clip.radius = std::min({radius, clip.half.x, clip.half.y});
  clip.bounds = place.Around(box);
  clip.toBox = (place * Affine{1, 0, 0, 1, box.Center().x, box.Center().y}).Inverse();
  if (!outer) return clip;

  const Rect both = clip.bounds.CutTo(outer->bounds);
  if (both == clip.bounds) return clip;
  if (both == outer->bounds) return *outer;
  // Two that cross each other: exact for upright ones, whose overlap has square corners.
  clip.bounds = both;
  clip.half = both.Size() / 2;
  clip.radius = 0;
  clip.toBox = {1, 0, 0, 1, -both.Center().x, -both.Center().y};
  return clip;
}

}  // namespace

void DrawList::Clear() {
  vertices_.clear();
  batches_.clear();
  clips_.clear();
}

int DrawList::AddClip(const Affine& place, const Rect& box, float radius, int outer) {
  clips_.push_back(MakeClip(place, box, radius, outer ? &ClipAt(outer) : nullptr));
  return static_cast<int>(clips_.size());
}

size_t DrawList::Add(const Shape& shape, const Affine& place, Color tint, int clip) {
  const size_t first = vertices_.size();
  const size_t count = shape.Vertices().size();
  if (count == 0) return first;

  const size_t clipIndex = clip ? static_cast<size_t>(clip) - 1 : 0;
  Slots slots{};
  const bool clipFits =
      !batches_.empty() && (!clip || (clipIndex >= batches_.back().firstClip &&
                                      clipIndex < batches_.back().firstClip + kClips));
  if (!clipFits || !Fit(shape, batches_.back(), slots)) {
    Batch batch;
    batch.first = first;
    batch.firstClip = clipIndex;
    Fit(shape, batch, slots);
    batches_.push_back(std::move(batch));
  }
  const uint8_t clipSlot =
      clip ? static_cast<uint8_t>(clipIndex - batches_.back().firstClip + 1) : uint8_t{0};

  vertices_.insert(vertices_.end(), shape.Vertices().begin(), shape.Vertices().end());
  Vertex* out = &vertices_[first];
  for (size_t i = 0; i < count; ++i) {
    out[i].texture = slots[out[i].texture];
    out[i].clip = clipSlot;
  }
  Write(out, shape, place, tint);
  return first;
}

void DrawList::Move(size_t first, const Shape& shape, const Affine& place, Color tint) {
  if (!shape.IsEmpty()) Write(&vertices_[first], shape, place, tint);
}

bool DrawList::Change(size_t first, const Shape& shape, const Affine& place, Color tint) {
  if (shape.IsEmpty()) return true;
  size_t batch = batches_.size() - 1;
  while (batches_[batch].first > first) --batch;
  Slots slots{};
  if (!Fit(shape, batches_[batch], slots)) return false;
  Vertex* out = &vertices_[first];
  const uint8_t clip = out->clip;
  std::copy(shape.Vertices().begin(), shape.Vertices().end(), out);
  for (size_t i = 0; i < shape.Vertices().size(); ++i) {
    out[i].texture = slots[out[i].texture];
    out[i].clip = clip;
  }
  Write(out, shape, place, tint);
  return true;
}

}  // namespace engine
