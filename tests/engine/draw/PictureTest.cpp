#include <gtest/gtest.h>
#include <webp/encode.h>

#include <array>

#include "engine/draw/Picture.h"

namespace engine {
namespace {

using Pixel = std::array<int, 4>;
Pixel At(const Picture& picture, int x, int y) {
  const uint8_t* p = picture.At(x, y);
  return {p[0], p[1], p[2], p[3]};
}

// Left half red, right half half-transparent blue.
Picture TwoHalves(int width, int height) {
  Picture picture(width, height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      uint8_t* p = picture.At(x, y);
      const bool left = x < width / 2;
      p[0] = left ? 255 : 0;
      p[2] = left ? 0 : 255;
      p[3] = left ? 255 : 128;
    }
  }
  return picture;
}

std::string Webp(const Picture& picture) {
  uint8_t* out = nullptr;
  const size_t size = WebPEncodeLosslessRGBA(picture.At(0, 0), picture.Width(), picture.Height(),
                                             picture.Width() * 4, &out);
  std::string bytes(reinterpret_cast<char*>(out), size);
  WebPFree(out);
  return bytes;
}

TEST(Picture, KeepsItsPixelsInEveryFormat) {
  const Picture picture = TwoHalves(64, 32);
  for (const std::string& bytes : {picture.EncodePng(), Webp(picture)}) {
    const Picture read = Picture::Decode(bytes, "test");
    ASSERT_EQ(read.Width(), 64);
    ASSERT_EQ(read.Height(), 32);
    EXPECT_EQ(At(read, 3, 5), (Pixel{255, 0, 0, 255}));
    EXPECT_EQ(At(read, 60, 31), (Pixel{0, 0, 255, 128}));
  }
  const Picture photo = Picture::Decode(picture.EncodeJpeg(), "test");
  ASSERT_EQ(photo.Width(), 64);
  EXPECT_NEAR(photo.At(8, 8)[0], 250, 8);
  EXPECT_NEAR(photo.At(56, 8)[0], 127, 8) << "transparent parts turn white";
}

TEST(Picture, GivesNoneForBrokenFiles) {
  const Picture picture = TwoHalves(200, 100);
  for (const std::string& whole : {picture.EncodePng(), picture.EncodeJpeg(), Webp(picture)}) {
    for (const size_t length : {size_t{0}, size_t{3}, size_t{20}, whole.size() / 2})
      EXPECT_FALSE(Picture::Decode(whole.substr(0, length), "cut off")) << length;
    for (size_t i = 4; i < whole.size(); i += 7) {
      std::string bent = whole;
      bent[i] = static_cast<char>(~bent[i]);
      Picture::Decode(bent, "bent");  // none or some picture, but no crash
    }
  }
}

TEST(Picture, ScalesWithoutTintFromTransparentPixels) {
  Picture picture(40, 40);
  for (int y = 0; y < 40; ++y) {
    for (int x = 0; x < 40; ++x) {
      uint8_t* p = picture.At(x, y);
      p[0] = x < 20 ? 200 : 0;  // black, but not to be seen
      p[3] = x < 20 ? 255 : 0;
    }
  }
  const Picture small = picture.Scaled(5, 5);
  EXPECT_EQ(At(small, 0, 2), (Pixel{200, 0, 0, 255}));
  EXPECT_EQ(small.At(2, 2)[0], 200);
  EXPECT_NEAR(small.At(2, 2)[3], 128, 10);
  EXPECT_EQ(At(small, 4, 2)[3], 0);
  EXPECT_EQ(At(picture.Scaled(80, 80), 10, 70), (Pixel{200, 0, 0, 255}));
  const Picture part = picture.Cropped(18, -5, 100, 10);
  EXPECT_EQ(part.Width(), 22);
  EXPECT_EQ(part.Height(), 5);
  EXPECT_EQ(part.At(1, 0)[3], 255);
  EXPECT_EQ(part.At(2, 0)[3], 0);
}

}  // namespace
}  // namespace engine
