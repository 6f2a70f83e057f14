#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// A picture in memory: rows from the top, four bytes a pixel (red, green, blue, alpha, not
// premultiplied). One without pixels stands for "none". Copies share their pixels until one of them
// is written to.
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

  explicit operator bool() const { return pixels_ != nullptr; }
  int Width() const { return width_; }
  int Height() const { return height_; }
  // To write there, for as long as nobody copies the picture.
  uint8_t* At(int x, int y) {
    if (pixels_.use_count() > 1) pixels_ = std::make_shared<Pixels>(*pixels_);
    isOpaque_ = false;
    return &(*pixels_)[Index(x, y)];
  }
  const uint8_t* At(int x, int y) const { return &std::as_const(*pixels_)[Index(x, y)]; }

  // Whether nothing shines through anywhere.
  bool IsOpaque() const;
  Picture Scaled(int width, int height) const;
  // The part that lies inside the picture.
  Picture Cropped(int x, int y, int width, int height) const;
  // The square in its middle, at most so many pixels wide.
  Picture Middle(int most) const;
  // For textures: the colours as they are blended. Does nothing the second time.
  void Premultiply();

 private:
  using Pixels = std::vector<uint8_t>;
  size_t Index(int x, int y) const { return (static_cast<size_t>(y) * width_ + x) * 4; }

  int width_ = 0;
  int height_ = 0;
  bool premultiplied_ = false;
  bool isOpaque_ = false;  // known to be: nothing is left to premultiply
  std::shared_ptr<Pixels> pixels_;
};

}  // namespace engine
