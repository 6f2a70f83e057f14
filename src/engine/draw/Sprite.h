#pragma once
#include <memory>

#include "engine/Geometry.h"
#include "engine/draw/Texture.h"

namespace engine {

// A texture or a part of one, as an image shows it.
class Sprite {
 public:
  // Widths of the edges that keep their size when the middle is stretched, in pixels.
  struct Border {
    float left = 0, top = 0, right = 0, bottom = 0;
    friend bool operator==(const Border&, const Border&) = default;
  };

  std::shared_ptr<Texture> texture;
  float x = 0, y = 0, width = 0, height = 0;  // pixels, y from the top
  Border border;
  Border margin;    // what is drawn outside of the object's rectangle, such as a shadow
  float scale = 1;  // pixels a canvas unit

  Sprite() = default;
  explicit Sprite(std::shared_ptr<Texture> whole)
      : texture(std::move(whole)),
        width(static_cast<float>(texture->Width())),
        height(static_cast<float>(texture->Height())) {}
  // The size in canvas units at which its pixels are drawn as they are, without the margin.
  Vec2 Size() const {
    return {(width - margin.left - margin.right) / scale,
            (height - margin.top - margin.bottom) / scale};
  }
};
using SpriteRef = std::shared_ptr<const Sprite>;

}  // namespace engine
