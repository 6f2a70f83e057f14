/*
 * Carries a picture from its loader to the graphics memory. `Load` runs the loader at the first
 * need and hands the result to `Update`, which keeps it in `waiting_` until `Bind` uploads it.
 * From then on the pixels exist only in the graphics memory, and `Pixels` and `IsOpaqueAt` have to
 * read them back.
 */
#include "engine/draw/Texture.h"

#include <epoxy/gl.h>

#include "engine/draw/Canvas.h"
#include "engine/draw/Window.h"
#include "engine/scene/Event.h"

namespace engine {

Texture::Texture(Picture picture) { Update(std::move(picture)); }
Texture::Texture(std::function<Picture()> load) : load_(std::move(load)) {}

Texture::~Texture() {
  if (id_ && Window::IsOpen()) glDeleteTextures(1, &id_);
}

void Texture::Load() {
  if (!load_) return;
  // Taken out before the call, so the loader runs once, whether it fails or comes back here by
  // asking for the size.
  const auto load = std::move(load_);
  load_ = nullptr;
  Picture picture;
  try {
    picture = load();
  } catch (...) {
    ReportException(nullptr, "loading a picture");
  }
  Update(std::move(picture));
}

int Texture::Width() { return Load(), width_; }
int Texture::Height() { return Load(), height_; }

void Texture::Update(Picture picture) {
  // A loader that has not run yet is dropped, or it would later replace this picture.
  load_ = nullptr;
  // Nothing becomes a picture of one pixel, so the size is at least 1 by 1 and `waiting_` counts
  // as filled.
  waiting_ = picture ? std::move(picture) : Picture(1, 1);
  waiting_.Premultiply();
  width_ = waiting_.Width();
  height_ = waiting_.Height();
  tiles_.clear();
}

Picture Texture::Pixels() {
  Load();
  return waiting_ ? waiting_ : ReadBack(0, 0, width_, height_);
}

// OpenGL ES cannot read a texture directly, so it is hung into a framebuffer for a moment.
// Afterwards framebuffer 0 is bound, whatever was bound before.
Picture Texture::ReadBack(int x, int y, int width, int height) const {
  Picture pixels(width, height);
  unsigned target = 0;
  glGenFramebuffers(1, &target);
  glBindFramebuffer(GL_FRAMEBUFFER, target);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, id_, 0);
  glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.At(0, 0));
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glDeleteFramebuffers(1, &target);
  return pixels;
}

bool Texture::IsOpaqueAt(int x, int y) {
  constexpr int kFaint = 25, kTile = 128;
  Load();
  if (x < 0 || y < 0 || x >= width_ || y >= height_) return false;
  if (waiting_) return std::as_const(waiting_).At(x, y)[3] > kFaint;
  // Piece by piece: a whole sheet would keep the finger waiting.
  const int left = x / kTile * kTile, top = y / kTile * kTile;
  // Made empty at the first question about this corner, then kept until `Update`. In a picture 320
  // wide, x = 300 falls into the tile at 256, which is only 64 wide.
  Picture& tile = tiles_[{left, top}];
  if (!tile)
    tile = ReadBack(left, top, std::min(kTile, width_ - left), std::min(kTile, height_ - top));
  return tile.At(x - left, y - top)[3] > kFaint;
}

void Texture::Bind() {
  Load();
  const bool first = id_ == 0;
  if (first) glGenTextures(1, &id_);
  glBindTexture(GL_TEXTURE_2D, id_);
  // These settings belong to the texture object, so once is enough.
  if (first) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  }
  Upload(first);
}

void Texture::Upload(bool) {
  if (waiting_) {
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 std::as_const(waiting_).At(0, 0));
    waiting_ = {};
    // The smaller versions were made from the picture before this one.
    reduced_ = false;
  }
  // Tested at each `Bind`, so a window that shrinks later gets them too. Level 2 is the last: 1024
  // pixels have versions of 512 and 256.
  if (!reduced_ && Canvas::PixelsPerUnit() < 0.7f) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 2);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glGenerateMipmap(GL_TEXTURE_2D);
    reduced_ = true;
  }
}

}  // namespace engine
