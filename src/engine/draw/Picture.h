#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A picture in memory: rows from the top, four bytes a pixel (red, green, blue, alpha, not
// premultiplied). One without pixels stands for "none".
class Picture {
 public:
  Picture() = default;
  // All pixels transparent.
  Picture(int width, int height);

  // PNG, JPEG or WebP. A broken one gives none and a log line with `name`. Photos of more than 16
  // million pixels are read smaller, other pictures of that size are refused.
  static Picture Decode(std::string_view bytes, std::string_view name);
  static Picture Load(const std::string& path);
  std::string EncodePng() const;
  std::string EncodeJpeg(int quality = 90) const;
  // By the ending of the name, ".jpg" and ".jpeg" or else PNG.
  bool Save(const std::string& path) const;

  explicit operator bool() const { return !pixels_.empty(); }
  int Width() const { return width_; }
  int Height() const { return height_; }
  uint8_t* At(int x, int y) { return &pixels_[(static_cast<size_t>(y) * width_ + x) * 4]; }
  const uint8_t* At(int x, int y) const {
    return &pixels_[(static_cast<size_t>(y) * width_ + x) * 4];
  }

  Picture Scaled(int width, int height) const;
  // The part that lies inside the picture.
  Picture Cropped(int x, int y, int width, int height) const;
  // For textures: the colours as they are blended. Does nothing the second time.
  void Premultiply();

 private:
  int width_ = 0;
  int height_ = 0;
  bool premultiplied_ = false;
  std::vector<uint8_t> pixels_;
};

}  // namespace engine
