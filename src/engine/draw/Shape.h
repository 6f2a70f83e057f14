#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/Geometry.h"
#include "engine/draw/Texture.h"

namespace engine {

// One corner of a piece, as the shader reads it. Four of them make a piece; a triangle repeats its
// last one.
struct Vertex {
  float x = 0, y = 0;
  uint16_t u = 0, v = 0;       // quarters of a pixel of the texture, from its top
  uint32_t color = 0;          // premultiplied, red in the lowest byte
  int16_t boxX = 0, boxY = 0;  // place in the rounded box, from its middle, in the box's measure
  int16_t halfWidth = 0, halfHeight = 0;  // of the rounded box; 0: none
  uint16_t radius = 0, softness = 0;
  uint8_t texture = 0;   // 0: plain colour
  uint8_t clip = 0;      // 0: none
  uint8_t ownColor = 0;  // is only faded, never tinted
  uint8_t line = 0;      // only the edge of the box, `softness` wide
};
static_assert(sizeof(Vertex) == 32);

uint32_t Pack(Color color);

// What one object draws, in its own units, kept until its look changes. Moving, fading and tinting
// the object leave it as it is.
class Shape {
 public:
  struct Colors {
    Color topLeft, topRight, bottomRight, bottomLeft;
    Colors() = default;
    Colors(Color all) : Colors(all, all) {}
    Colors(Color top, Color bottom)
        : topLeft(top), topRight(top), bottomRight(bottom), bottomLeft(bottom) {}
  };
  // A box with round corners that cuts all pieces that are added while it is set. With softness its
  // edge fades out over that distance to both sides; with a line only its edge is left, that wide.
  struct Box {
    Rect rect;
    float radius = 0;
    float softness = 0;
    float line = 0;
  };
  struct Point {
    Vec2 place;
    Vec2 pixel;  // in the texture, from its top
    Color color;
  };

  void Clear();
  bool IsEmpty() const { return vertices_.empty(); }
  const std::vector<Vertex>& Vertices() const { return vertices_; }
  // As many as one drawing call takes: a long text in large letters needs several pages of them.
  static constexpr size_t kTextures = 8;
  // From 1 on; 0 when there is no room for another one.
  uint8_t Use(const std::shared_ptr<Texture>& texture);
  const std::vector<std::shared_ptr<Texture>>& Textures() const { return textures_; }
  // For one that is built anew before it is drawn again.
  void ForgetTextures() { textures_.clear(); }

  void SetBox(const Box& box);
  // `texture` is what `Use` returned, `part` the piece of it in pixels from the top.
  void AddRect(const Rect& place, const Colors& colors, uint8_t texture = 0, const Rect& part = {});
  void AddTriangle(const Point& a, const Point& b, const Point& c, uint8_t texture = 0);
  void AddFour(const Point& a, const Point& b, const Point& c, const Point& d, uint8_t texture = 0);
  // A letter: all white or, with its own colour, never tinted.
  void AddGlyph(const Rect& place, uint8_t texture, const Rect& part, uint32_t color, bool own);

  // Text stays on whole pixels as long as its object is neither turned nor scaled.
  void KeepSharp() { sharp_ = true; }
  bool IsSharp() const { return sharp_; }
  // For how large an object the letters were drawn: more than 1 where it is scaled up.
  void SetDetail(float detail) { detail_ = detail; }
  float Detail() const { return detail_; }
  // The colours of the object are in the pieces already: only its opacity counts.
  void KeepColors() { colored_ = true; }
  bool IsColored() const { return colored_; }
  // All pieces are white: the tint is their colour.
  bool IsWhite() const { return white_; }
  void Reserve(size_t pieces) { vertices_.reserve(pieces * 4); }

 private:
  Vertex Make(Vec2 place, Vec2 pixel, uint32_t color, uint8_t texture) const;

  std::vector<Vertex> vertices_;
  std::vector<std::shared_ptr<Texture>> textures_;
  Box box_;
  float boxMeasure_ = 0;
  float detail_ = 1;
  bool sharp_ = false;
  bool colored_ = false;
  bool white_ = true;
};

}  // namespace engine
