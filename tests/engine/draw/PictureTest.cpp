/*
 * Builds small pictures in memory, turns them into PNG, JPEG or WebP bytes and reads these back
 * through Picture::Decode, then compares pixels, sides and shared memory. A pixel is four bytes
 * with alpha last, and a Picture that tests as false stands for a failed read. Some tests encode a
 * real picture, while GreyPhoto and WhiteWebp write a file bit by bit, so that a few bytes can
 * claim a huge picture.
 */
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
      // Green is not written, so the zeros expected of it rest on a new picture starting out
      // empty.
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
  // WebP allocates the buffer, so the bytes are copied before WebPFree takes it back.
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
  // JPEG has no alpha and loses a little, hence the tolerance. Half-transparent blue over white
  // leaves 255 * (1 - 128 / 255) = 127 of red.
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
    // Each copy has one byte inverted. The first four stay whole, so the start that tells the
    // formats apart is kept.
    for (size_t i = 4; i < whole.size(); i += 7) {
      std::string bent = whole;
      bent[i] = static_cast<char>(~bent[i]);
      Picture::Decode(bent, "bent");  // none or some picture, but no crash
    }
  }
}

std::string Bytes(std::initializer_list<int> values) {
  std::string bytes;
  for (const int value : values) bytes += static_cast<char>(value);
  return bytes;
}

// The corner that is red tells how a photo was turned.
TEST(Picture, TurnsPhotosAsTheCameraWasHeld) {
  Picture photo(32, 16);
  for (int y = 0; y < 16; ++y)
    for (int x = 0; x < 32; ++x) {
      // The red corner fills exactly one JPEG block of eight by eight, so it stays clear of its
      // neighbours.
      const uint8_t pixel[] = {static_cast<uint8_t>(x < 8 && y < 8 ? 250 : 0), 0, 0, 255};
      std::copy_n(pixel, 4, photo.At(x, y));
    }
  const std::string file = photo.EncodeJpeg();
  constexpr bool kRight = true, kLow = true;
  // Indexed by the Exif orientation minus one: where the upper left corner of the stored photo
  // ends up. Orientation 6, a quarter turn clockwise, brings it to the upper right.
  const std::pair<bool, bool> corners[] = {{false, false}, {kRight, false}, {kRight, kLow},
                                           {false, kLow},  {false, false},  {kRight, false},
                                           {kRight, kLow}, {false, kLow}};
  for (int held = 1; held <= 8; ++held) {
    // The length 34 counts itself (2), the Exif mark (6) and 26 bytes of big-endian TIFF with a
    // single entry, tag 0x0112, the orientation. The mark needs its explicit length of 6, or its
    // two zeros would be lost.
    const std::string facts = Bytes({0xFF, 0xE1, 0, 34}) + std::string("Exif\0\0", 6) +
                              Bytes({'M', 'M', 0, 42, 0, 0, 0,    8, 0, 1, 0x01, 0x12, 0,
                                     3,   0,   0, 0,  1, 0, held, 0, 0, 0, 0,    0,    0});
    const Picture read = Picture::Decode(file.substr(0, 2) + facts + file.substr(2), "held");
    // Orientations 5 to 8 swap the sides, so 32 by 16 becomes 16 by 32.
    ASSERT_EQ(read.Width(), held > 4 ? 16 : 32) << held;
    const auto& [isRight, isLow] = corners[held - 1];
    EXPECT_GT(read.At(isRight ? read.Width() - 4 : 3, isLow ? read.Height() - 4 : 3)[0], 200)
        << held;
  }
}

// A grey progressive photo, one bit for each eight by eight pixels, followed by empty scans.
std::string GreyPhoto(int side, int emptyScans) {
  // Sides are written as two bytes, high one first. Blocks are counted with the sides rounded up
  // to whole blocks: 2000 gives 250 * 250 = 62500.
  const int high = side >> 8, low = side & 255, blocks = (side + 7) / 8 * ((side + 7) / 8);
  std::string photo = Bytes({0xFF, 0xD8, 0xFF, 0xDB, 0, 67, 0}) + std::string(64, 1);
  photo += Bytes({0xFF, 0xC2, 0, 11, 8, high, low, high, low, 1, 1, 0x11, 0});
  // One code of one bit and none longer, so a zero bit stands for the table's sole value and the
  // scans can be filled with zero bytes.
  const std::string oneCode = Bytes({1}) + std::string(15, 0);
  photo += Bytes({0xFF, 0xC4, 0, 20, 0x00}) + oneCode + Bytes({0});     // no change of the grey
  photo += Bytes({0xFF, 0xC4, 0, 20, 0x10}) + oneCode + Bytes({0xE0});  // 16384 empty blocks
  photo += Bytes({0xFF, 0xDA, 0, 8, 1, 1, 0x00, 0, 0, 0});
  photo += std::string(static_cast<size_t>((blocks + 7) / 8), 0);
  for (int i = 0; i < emptyScans; ++i) {
    // Each scan covers a single coefficient, going from 1 to 60 and then round again.
    photo += Bytes({0xFF, 0xDA, 0, 8, 1, 1, 0x00, 1 + i % 60, 1 + i % 60, 0});
    // A run takes 15 bits, one for the code and 14 for its extra length. The 22 adds the last,
    // partial run and rounds up to bytes: 62500 blocks need 4 runs, 60 bits, 8 bytes.
    photo += std::string(static_cast<size_t>((blocks / 16384 * 15 + 22) / 8), 0);
  }
  return photo + Bytes({0xFF, 0xD9});
}

// A white one without a single bit for its pixels.
std::string WhiteWebp(int side) {
  uint64_t bits = 0x2F;
  int count = 8;
  // Bits fill up from the lowest. Flushing in between keeps the count within the 64 there are; it
  // is 43 at its highest.
  const auto add = [&](int value, int length) {
    bits |= static_cast<uint64_t>(value) << count;
    count += length;
  };
  add(side - 1, 14);
  add(side - 1, 14);
  std::string data;
  const auto flush = [&] {
    for (; count >= 8; count -= 8, bits >>= 8) data += static_cast<char>(bits & 255);
  };
  add(0, 7);  // opaque, no transform, no cache, one set of codes
  flush();
  // The codes for green, red, blue, alpha and distance. A code with one value takes no bits when
  // used, so the pixels add nothing to the file.
  for (const int color : {255, 255, 255, 255, 0}) {
    add(color ? 5 : 1, 3);  // a code of one value, of eight bits or of one
    add(color, color ? 8 : 1);
    flush();
  }
  // Rounds the 3 bits left over up to a last byte. The data is 12 bytes for any side, so the
  // lengths below fit into one byte.
  count += 8;
  flush();
  const auto length = static_cast<int>(data.size());
  const std::string chunk =
      "WEBPVP8L" + Bytes({length, 0, 0, 0}) + data + std::string(data.size() % 2, 0);
  return "RIFF" + Bytes({static_cast<int>(chunk.size()), 0, 0, 0}) + chunk;
}

// A few kilobytes can stand for gigabytes.
TEST(Picture, RefusesWhatTakesTooMuchToUnpack) {
  const Picture small = Picture::Decode(WhiteWebp(300), "small");
  ASSERT_EQ(small.Width(), 300);
  EXPECT_EQ(At(small, 299, 299), (Pixel{255, 255, 255, 255}));
  // Unpacked it would take 16383 * 16383 * 4 bytes, over a gigabyte, from a file of 32.
  EXPECT_FALSE(Picture::Decode(WhiteWebp(16383), "large"));

  const Picture photo = Picture::Decode(GreyPhoto(6000, 5), "photo of a camera");
  ASSERT_EQ(photo.Width(), 3000) << "read smaller";
  EXPECT_EQ(At(photo, 2999, 2999), (Pixel{128, 128, 128, 255}));
  EXPECT_FALSE(Picture::Decode(GreyPhoto(20000, 0), "large"));
  // Here the sides are modest, but 5000 scans over 62500 blocks make more than 300 million steps.
  EXPECT_FALSE(Picture::Decode(GreyPhoto(2000, 5000), "slow"));
}

TEST(Picture, CopiesShareTheirPixelsUntilOneIsChanged) {
  Picture half(2, 1);
  for (int i = 0; i < 4; ++i) half.At(0, 0)[i] = 200, half.At(1, 0)[i] = 255;
  const Picture photo = Picture::Decode(half.EncodePng(), "half");
  Picture shown = photo, changed = photo;
  // The pointers are compared through const access, since asking for writable pixels separates a
  // copy from the others.
  EXPECT_EQ(std::as_const(shown).At(0, 0), photo.At(0, 0));
  shown.Premultiply();
  changed.At(0, 0)[3] = 255;
  EXPECT_EQ(At(photo, 0, 0), (Pixel{200, 200, 200, 200}));
  // 200 * 200 / 255 = 156.9, rounded to 157.
  EXPECT_EQ(At(shown, 0, 0), (Pixel{157, 157, 157, 200}));
  EXPECT_TRUE(changed.IsOpaque());

  // What is opaque is left alone, and looked at again once it has been written to.
  Picture opaque = changed;
  opaque.Premultiply();
  EXPECT_EQ(std::as_const(opaque).At(0, 0), std::as_const(changed).At(0, 0));
  opaque.At(1, 0)[3] = 0;
  opaque.Premultiply();
  EXPECT_EQ(At(opaque, 1, 0), (Pixel{0, 0, 0, 0}));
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
  // One new pixel covers eight old ones. Column 2 covers 16 to 23, half red and half empty: its
  // alpha halves, but its red stays 200 because empty pixels have no weight in the colour.
  const Picture small = picture.Scaled(5, 5);
  EXPECT_EQ(At(small, 0, 2), (Pixel{200, 0, 0, 255}));
  EXPECT_EQ(small.At(2, 2)[0], 200);
  EXPECT_NEAR(small.At(2, 2)[3], 128, 10);
  EXPECT_EQ(At(small, 4, 2)[3], 0);
  EXPECT_EQ(At(picture.Scaled(80, 80), 10, 70), (Pixel{200, 0, 0, 255}));
  // The part is cut to the picture: columns 18 to 39 make 22, rows 0 to 4 make 5. Its column 1 is
  // the old 19, the last red one.
  const Picture part = picture.Cropped(18, -5, 100, 10);
  EXPECT_EQ(part.Width(), 22);
  EXPECT_EQ(part.Height(), 5);
  EXPECT_EQ(part.At(1, 0)[3], 255);
  EXPECT_EQ(part.At(2, 0)[3], 0);
}

}  // namespace
}  // namespace engine
