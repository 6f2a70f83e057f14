#pragma once
#include <array>
#include <memory>
#include <vector>

#include "engine/draw/Shape.h"

namespace engine {

// All that a frame shows, in canvas units and in drawing order, as the graphics card takes it. Kept
// from frame to frame: what only moved or changed its tint is written again in its place. Knows
// nothing of the scene and needs no window.
class DrawList {
 public:
  static constexpr size_t kTextures = Shape::kTextures;
  static constexpr size_t kClips = 24;

  // What lies outside of it is not seen: a box, perhaps turned or with round corners.
  struct Clip {
    Affine toBox;  // from the canvas to the box, whose middle is at 0
    Vec2 half;
    float radius = 0;
    Rect bounds;    // on the canvas, cut to those of all around it
    int outer = 0;  // cuts as well; only where this one doesn't lie inside of it

    // Whether a place on the canvas lies inside, at least `room` away from the edge.
    bool Holds(Vec2 place, float room) const;
  };
  // What is drawn in one call. Vertices count textures and clips by their places here, from 1 on.
  struct Batch {
    size_t first = 0;  // vertex
    std::array<std::shared_ptr<Texture>, kTextures> textures;
    std::array<size_t, kTextures> pieces{};  // that show each
    std::array<int, kClips> clips{};
  };

  void Clear();
  // Cuts to `box` (in the units of `place`) and to `outer`, the clip around it. 0 stands for none.
  int AddClip(const Affine& place, const Rect& box, float radius, int outer);
  const Clip& ClipAt(int clip) const { return clips_[static_cast<size_t>(clip) - 1]; }

  // Appends a shape and returns its first vertex, for `Move` and `Change`.
  size_t Add(const Shape& shape, const Affine& place, Color tint, int clip);
  // The same shape at another place or in another tint.
  void Move(size_t first, const Shape& shape, const Affine& place, Color tint);
  // Another shape in place of one with as many pieces. False when the textures don't fit in: then
  // the list has to be built anew.
  bool Change(size_t first, const Shape& shape, const Affine& place, Color tint);

  // How many of the first `count` vertices lie behind something opaque that fills the area.
  size_t Hidden(const Rect& area, size_t count) const;

  const std::vector<Vertex>& Vertices() const { return vertices_; }
  const std::vector<Batch>& Batches() const { return batches_; }

 private:
  int Fit(int clip, Batch& batch) const;

  std::vector<Vertex> vertices_;
  std::vector<Batch> batches_;
  std::vector<Clip> clips_;
};

}  // namespace engine
