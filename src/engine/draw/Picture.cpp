/*
 * Makes, loads, saves, scales and cuts pictures, and prepares their pixels for blending. Decode
 * picks a decoder by the first bytes of the data, and Load and Save put files around decoding and
 * encoding. Scaled and Cropped leave their source alone and return a new picture, or none if
 * nothing would be left; Middle is built from these two. Pixels are shared between copies, so code
 * that writes goes through the non-const At, which separates them first and forgets that the
 * picture was known to be opaque.
 */
#include "engine/draw/Picture.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/PictureFormats.h"
#include "engine/services/Files.h"
#include "engine/services/Log.h"

namespace engine {
namespace {

// For each new place along one axis: which old pixels count, and how much. Covers what a new pixel
// covers when shrinking, and blends neighbours when growing.
struct Weights {
  int first = 0;
  std::vector<float> parts;
};

std::vector<Weights> MakeWeights(int from, int to) {
  const float step = static_cast<float>(from) / static_cast<float>(to);
  const float reach = std::max(1.f, step);
  std::vector<Weights> all(static_cast<size_t>(to));
  for (int i = 0; i < to; ++i) {
    const float center = (static_cast<float>(i) + 0.5f) * step - 0.5f;
    const int first = std::max(0, static_cast<int>(std::ceil(center - reach)));
    const int last = std::min(from - 1, static_cast<int>(std::floor(center + reach)));
    Weights& w = all[static_cast<size_t>(i)];
    w.first = std::min(first, from - 1);
    float sum = 0;
    for (int k = first; k <= last; ++k) {
      w.parts.push_back(1 - std::abs(static_cast<float>(k) - center) / reach);
      sum += w.parts.back();
    }
    if (sum <= 0) w.parts.assign(1, sum = 1);
    // Pixels beyond the edge were left out above; dividing by the sum keeps the border as bright
    // as the rest.
    for (float& part : w.parts) part /= sum;
  }
  return all;
}

}  // namespace

// Without an area there are no pixels, and the picture counts as none even if one side is above 0.
Picture::Picture(int width, int height) : width_(std::max(width, 0)), height_(std::max(height, 0)) {
  if (width_ > 0 && height_ > 0)
    pixels_ =
        std::make_shared<Pixels>(static_cast<size_t>(width_) * static_cast<size_t>(height_) * 4);
}

Picture Picture::Decode(std::string_view bytes, std::string_view name) {
  Picture picture;
  std::string why = "neither PNG, JPEG nor WebP";
  if (formats::IsPng(bytes))
    picture = formats::DecodePng(bytes, why);
  else if (formats::IsJpeg(bytes))
    picture = formats::DecodeJpeg(bytes, why);
  else if (formats::IsWebp(bytes))
    picture = formats::DecodeWebp(bytes, why);
  if (!picture) Log::Warning("picture " + std::string(name) + ": " + why);
  // Mostly on another thread: whoever shows a large photo need not look at all of it again.
  picture.isOpaque_ = picture.IsOpaque();
  return picture;
}

Picture Picture::Load(const std::string& path) {
  const auto bytes = Files::Read(path);
  if (bytes) return Decode(*bytes, path);
  Log::Warning("picture " + path + ": no such file");
  return {};
}

std::string Picture::EncodePng() const { return formats::EncodePng(*this); }
std::string Picture::EncodeJpeg(int quality) const { return formats::EncodeJpeg(*this, quality); }

// The ending is compared with its case, so ".JPG" is written as PNG. If encoding gives nothing, no
// file is touched.
bool Picture::Save(const std::string& path) const {
  const bool jpeg = path.ends_with(".jpg") || path.ends_with(".jpeg");
  const std::string bytes = jpeg ? EncodeJpeg() : EncodePng();
  return !bytes.empty() && Files::Write(path, bytes);
}

Picture Picture::Scaled(int width, int height) const {
  if (!*this || width <= 0 || height <= 0) return {};
  // Shares the pixels instead of copying them.
  if (width == width_ && height == height_) return *this;
  const auto across = MakeWeights(width_, width);
  const auto down = MakeWeights(height_, height);

  // Colours are weighted by their alpha, so that transparent pixels don't tint the edges.
  std::vector<float> rows(static_cast<size_t>(width) * static_cast<size_t>(height_) * 4);
  // First pass: every old row is brought to the new width. The second pass below works down the
  // columns of this buffer, where colours are still multiplied by alpha.
  float* out = rows.data();
  for (int y = 0; y < height_; ++y) {
    for (const Weights& w : across) {
      const uint8_t* in = At(w.first, y);
      for (const float part : w.parts) {
        const float alpha = part * static_cast<float>(in[3]);
        for (int c = 0; c < 3; ++c) out[c] += alpha * static_cast<float>(in[c]);
        out[3] += alpha;
        in += 4;
      }
      out += 4;
    }
  }
  Picture scaled(width, height);
  for (int y = 0; y < height; ++y) {
    const Weights& w = down[static_cast<size_t>(y)];
    for (int x = 0; x < width; ++x) {
      float sum[4] = {};
      const float* in = &rows[(static_cast<size_t>(w.first) * width + x) * 4];
      for (const float part : w.parts) {
        for (int c = 0; c < 4; ++c) sum[c] += part * in[c];
        in += static_cast<size_t>(width) * 4;
      }
      // Nothing visible counts here: the new pixel stays transparent, and the division by the
      // alpha below is avoided.
      if (sum[3] <= 0) continue;
      uint8_t* pixel = scaled.At(x, y);
      // Dividing by the alpha takes its weight out again. Half opaque red and half transparent
      // black gives a red of 255 with an alpha of 128, not a darker red.
      for (int c = 0; c < 3; ++c)
        pixel[c] = static_cast<uint8_t>(std::min(255.f, sum[c] / sum[3] + 0.5f));
      pixel[3] = static_cast<uint8_t>(std::min(255.f, sum[3] + 0.5f));
    }
  }
  return scaled;
}

Picture Picture::Cropped(int x, int y, int width, int height) const {
  // The far edges come first, while x and y are still as given: x = -10 with a width of 30 ends at
  // 20 and leaves 20 pixels, not 30.
  const int right = std::min(width_, x + width);
  const int bottom = std::min(height_, y + height);
  x = std::max(x, 0);
  y = std::max(y, 0);
  if (right <= x || bottom <= y) return {};
  Picture part(right - x, bottom - y);
  for (int row = y; row < bottom; ++row)
    std::copy_n(At(x, row), static_cast<size_t>(right - x) * 4, part.At(0, row - y));
  return part;
}

Picture Picture::Middle(int most) const {
  const int side = std::min(width_, height_);
  const Picture middle = Cropped((width_ - side) / 2, (height_ - side) / 2, side, side);
  // Only ever shrinks: 300 by 200 with `most` = 100 is cut to 200 by 200 and then scaled, but a
  // square of 80 stays at 80.
  return side > most ? middle.Scaled(most, most) : middle;
}

bool Picture::IsOpaque() const {
  // False in `isOpaque_` may just mean that nobody has looked yet, so the alphas are searched
  // then.
  if (isOpaque_ || !pixels_) return isOpaque_;
  for (size_t i = 3; i < pixels_->size(); i += 4)
    if ((*pixels_)[i] != 255) return false;
  return true;
}

void Picture::Premultiply() {
  if (premultiplied_ || !pixels_) return;
  isOpaque_ = IsOpaque();
  if (isOpaque_) return;
  // The non-const At gives this picture pixels of its own before they are changed, so copies keep
  // their colours.
  uint8_t* const first = At(0, 0);
  for (uint8_t* pixel = first; pixel < first + pixels_->size(); pixel += 4) {
    const unsigned alpha = pixel[3];
    if (alpha == 255) continue;
    // Adding 127 rounds to the nearest: 200 at an alpha of 128 becomes 100.
    for (int c = 0; c < 3; ++c) pixel[c] = static_cast<uint8_t>((pixel[c] * alpha + 127) / 255);
  }
  premultiplied_ = true;
}

}  // namespace engine
