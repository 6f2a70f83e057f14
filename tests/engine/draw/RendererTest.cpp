/*
 * Fills a DrawList with shapes, clips and textures, lets Renderer capture it into a Picture or
 * draw it to the window, and compares single pixels with colours worked out by hand. The fixture
 * captures on the first call of At and keeps that picture, so everything must be added before it.
 * Canvas and Renderer hold static state shared by all tests, and those that change it set it back
 * at their end. Canvas units count upwards from the lower left, picture rows downwards from the
 * top.
 */
#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include "engine/draw/Canvas.h"
#include "engine/draw/Renderer.h"
#include "tests/engine/Offscreen.h"

namespace engine {
namespace {

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};
constexpr Affine kHere{};

class RendererTest : public testing::Test {
 protected:
  void SetUp() override { NeedWindow(); }

  // Clip 0 means no clip. A box is set just for round corners, so that plain rectangles go without
  // one.
  void Add(const Rect& rect, const Shape::Colors& colors, float radius = 0,
           const Affine& place = kHere, int clip = 0, Color tint = {}) {
    Shape shape;
    if (radius > 0) shape.SetBox({rect, radius});
    shape.AddRect(rect, colors);
    list.Add(shape, place, tint, clip);
  }

  // The colour at a place of the canvas, as "#RRGGBBAA", in a picture of the lower left 200 units.
  std::string At(int x, int y) {
    // Captured once and then kept. A test that changes the list after a look must empty `picture`
    // first, or it sees the old state.
    if (!picture) picture = Renderer::Capture(list, {0, 0, 0, 1}, {0, 0, 200, 200}, 1);
    // Row 0 is the top of the picture, so height 0 is found in row 199.
    const uint8_t* p = picture.At(x, 199 - y);
    return Color{p[0] / 255.f, p[1] / 255.f, p[2] / 255.f, p[3] / 255.f}.Hex().substr(0, 7);
  }

  DrawList list;
  Picture picture;
};

TEST_F(RendererTest, RoundsCorners) {
  // The lower left corner is rounded about (80, 80). (55, 55) is some 35 away and outside of the
  // radius 30, (62, 62) some 25 and inside.
  Add({50, 50, 100, 100}, kRed, 30);
  EXPECT_EQ(At(100, 100), "#FF0000");
  EXPECT_EQ(At(50, 100), "#FF0000") << "straight edges are sharp";
  EXPECT_EQ(At(49, 100), "#000000");
  EXPECT_EQ(At(55, 55), "#000000");
  EXPECT_EQ(At(62, 62), "#FF0000");
}

TEST_F(RendererTest, LinesThinnerThanAPixelAreSeenWhereverTheyLie) {
  // A line is 2 * 0.36 = 0.72 pixels high and the next follows after about 3.5 pixels, so the
  // lines fall on ever different fractions of a pixel.
  constexpr float kScale = 0.36f, kBetween = 9.7f;
  for (int i = 0; i < 20; ++i) Add({0, kBetween * static_cast<float>(i) + 3, 200, 2}, kRed, 1);
  picture = Renderer::Capture(list, {0, 0, 0, 1}, {0, 0, 200, 200}, kScale);
  for (int i = 0; i < 20; ++i) {
    // The middle of line i lies at 9.7 * i + 4 from below, thus at 196 - 9.7 * i from the top.
    const float middle = (196 - kBetween * static_cast<float>(i)) * kScale;
    int red = 0;
    // A line may be spread over neighbouring rows, so three are summed. Together they should hold
    // 0.72 * 255, about 184, wherever the line lies.
    for (int row = -1; row <= 1; ++row) red += picture.At(30, static_cast<int>(middle) + row)[0];
    EXPECT_NEAR(red, 2 * kScale * 255, 40) << i;
  }
}

TEST_F(RendererTest, RunsFromColourToColour) {
  // The first colour is at the top and the second at the bottom, with no change from left to
  // right.
  Add({0, 0, 200, 200}, {kRed, kBlue});
  EXPECT_EQ(At(10, 199).substr(0, 2), "#F");
  EXPECT_EQ(At(10, 100), At(190, 100));
  EXPECT_NEAR(std::stoi(At(10, 100).substr(1, 2), nullptr, 16), 128, 2);
  EXPECT_NEAR(std::stoi(At(10, 0).substr(5, 2), nullptr, 16), 255, 2);
}

TEST_F(RendererTest, BlendsByOpacity) {
  Add({0, 0, 200, 200}, kRed);
  Add({0, 0, 100, 200}, kBlue, 0, kHere, 0, {1, 1, 1, 0.5f});
  // Half of 255 is 127.5, which ends as 7F of the red below and 80 of the blue above.
  EXPECT_EQ(At(50, 50), "#7F0080");
  EXPECT_EQ(At(150, 50), "#FF0000");
}

// AddClip returns a number that serves for shapes and as the parent of further clips. The inner
// clip reaches from 60 to 160, but its parent ends it at 120, so (125, 100) stays black.
TEST_F(RendererTest, CutsToNestedAndRoundClips) {
  const int outer = list.AddClip(kHere, {20, 20, 100, 100}, 0, 0);
  const int inner = list.AddClip(kHere, {60, 60, 100, 100}, 0, outer);
  const int round = list.AddClip({1, 0, 0, 1, 150, 150}, {-40, -40, 80, 80}, 40, 0);
  Add({0, 0, 200, 200}, kRed, 0, kHere, outer);
  Add({0, 0, 200, 200}, kGreen, 0, kHere, inner);
  Add({0, 0, 200, 200}, kBlue, 0, kHere, round);
  EXPECT_EQ(At(19, 50), "#000000");
  EXPECT_EQ(At(20, 50), "#FF0000");
  EXPECT_EQ(At(90, 90), "#00FF00");
  EXPECT_EQ(At(125, 100), "#000000") << "outside of the outer clip, though inside of the inner";
  EXPECT_EQ(At(150, 150), "#0000FF");
  EXPECT_EQ(At(187, 187), "#000000");
}

// Masks that cross each other: what is seen lies inside of all.
TEST_F(RendererTest, CutsToAllFormsAround) {
  constexpr float kHalf = 0.70710678f;
  const Affine turned{kHalf, kHalf, -kHalf, kHalf, 150, 50};  // a diamond
  const int rows = list.AddClip(kHere, {0, 0, 200, 50}, 0, 0);
  const int head = list.AddClip(kHere, {10, 10, 80, 80}, 40, rows);
  // This clip covers everything and cuts nothing by itself. It must still hand on the round edge
  // of `head` and the upper end of `rows`.
  const int inside = list.AddClip(kHere, {0, 0, 200, 200}, 0, head);
  // Half the diagonal of the turned square is about 42. (120, 20) is 30 off in both directions, a
  // sum of 60, and so outside.
  const int diamond = list.AddClip(turned, {-30, -30, 60, 60}, 0, rows);
  // Lies from 60 to 100 while its parent ends at 50, so nothing is left, not even a line along the
  // edge.
  const int away = list.AddClip(kHere, {0, 60, 200, 40}, 0, rows);
  const int round = list.AddClip(kHere, {0, 100, 100, 100}, 50, 0);
  // The circles are centred at (50, 150) and (100, 150). (75, 196) is about 52 from both centres,
  // just beyond the radius 50.
  const int rounder = list.AddClip(kHere, {50, 100, 100, 100}, 50, round);
  Add({0, 0, 100, 200}, kRed, 0, kHere, inside);
  Add({100, 0, 100, 200}, kGreen, 0, kHere, diamond);
  Add({0, 0, 200, 200}, kBlue, 0, kHere, away);
  Add({0, 0, 200, 200}, kBlue, 0, kHere, rounder);
  struct Case {
    int x, y;
    const char* color;
    const char* why;
  };
  for (const Case& c :
       {Case{50, 40, "#FF0000", "inside of the head"},
        Case{13, 13, "#000000", "beside its round edge"}, Case{50, 55, "#000000", "above the list"},
        Case{150, 40, "#00FF00", "inside of the diamond"},
        Case{120, 20, "#000000", "beside its slanting edge"},
        Case{150, 55, "#000000", "above the list"},
        Case{20, 60, "#000000", "at the edge of a mask out of sight"},
        Case{20, 59, "#000000", "at the edge of a mask out of sight"},
        Case{75, 150, "#0000FF", "inside of both circles"},
        Case{75, 196, "#000000", "above where they cross"},
        Case{30, 150, "#000000", "inside of one only"}})
    EXPECT_EQ(At(c.x, c.y), c.color) << c.why;
}

TEST_F(RendererTest, DrawsManyTexturesMirroredAndInOrder) {
  // More than one draw call holds; each picture is red on its left and green on its right.
  for (int i = 0; i < 20; ++i) {
    Picture two(2, 1);
    two.At(0, 0)[0] = two.At(1, 0)[1] = two.At(0, 0)[3] = two.At(1, 0)[3] = 255;
    Shape shape;
    // The shape is gone before the capture, so the list has to keep the texture alive.
    const uint8_t texture = shape.Use(std::make_shared<Texture>(two));
    shape.AddRect({-5, -5, 10, 10}, Color{}, texture, {0, 0, 2, 1});
    // A negative first factor mirrors the odd pictures about their own middle, which puts green on
    // the left.
    const float side = i % 2 ? -1.f : 1.f;
    list.Add(shape, {side, 0, 0, 1, 5 + i * 10.f, 5}, {}, 0);
  }
  EXPECT_EQ(list.Batches().size(), 3u);
  for (int i = 0; i < 20; ++i) {
    EXPECT_EQ(At(i * 10 + 1, 5), i % 2 ? "#00FF00" : "#FF0000") << i;
    EXPECT_EQ(At(i * 10 + 8, 5), i % 2 ? "#FF0000" : "#00FF00") << i;
  }
}

TEST_F(RendererTest, WritesMovedAndChangedShapesInPlace) {
  Shape box;
  box.AddRect({0, 0, 10, 10}, Color{});
  const size_t first = list.Add(box, kHere, kRed, 0);
  Add({0, 100, 10, 10}, kBlue);
  // Writes over the entry that Add returned. The old place must turn black, and the blue shape
  // added after it must stay untouched.
  list.Move(first, box, {1, 0, 0, 1, 50, 0}, kGreen);
  EXPECT_EQ(At(5, 5), "#000000");
  EXPECT_EQ(At(55, 5), "#00FF00");
  EXPECT_EQ(At(5, 105), "#0000FF");

  Shape other;
  const auto white = [] {
    Picture dot(1, 1);
    std::fill_n(dot.At(0, 0), 4, 255);
    return std::make_shared<Texture>(dot);
  };
  other.AddRect({0, 0, 20, 20}, Color{}, other.Use(white()), {0, 0, 1, 1});
  // The new shape has one rectangle like the old one, so it fits into the same room, though it
  // brings a texture along.
  EXPECT_TRUE(list.Change(first, other, kHere, kRed));
  // Drops the kept picture, so that At captures the changed list.
  picture = {};
  EXPECT_EQ(At(15, 15), "#FF0000");
  // As often as one likes: the pictures before give their room away.
  for (int i = 0; i < 20; ++i) {
    other.Clear();
    other.AddRect({0, 0, 20, 20}, Color{}, other.Use(white()), {0, 0, 1, 1});
    ASSERT_TRUE(list.Change(first, other, kHere, kRed)) << i;
  }
}

// What a processor gets in many small calls looks like what a graphics card gets in one.
TEST_F(RendererTest, LooksTheSameInSoftware) {
  // The edges lie on fractions of pixels and the second clip is turned, since rounding is where
  // two ways of drawing would differ.
  const int rows = list.AddClip(kHere, {10.3f, 10.6f, 150, 150.2f}, 0, 0);
  const int head = list.AddClip({0.9f, 0.3f, -0.3f, 0.9f, 60, 60}, {-30, -30, 70, 70}, 25, rows);
  std::vector<std::shared_ptr<Texture>> textures;
  for (int i = 0; i < 12; ++i) {
    Picture two(2, 2);
    for (int k = 0; k < 16; ++k)
      two.At(0, 0)[k] = static_cast<uint8_t>(k % 4 == 3 ? 255 : 37 * (i + k));
    textures.push_back(std::make_shared<Texture>(two));
  }
  // The remainders mix plain, round, soft and outlined boxes with and without textures and with
  // three clips. The shapes overlap and are partly transparent, so a wrong order would show as
  // well.
  for (int i = 0; i < 60; ++i) {
    Shape shape;
    const Rect box{0, 0, 40, 25};
    if (i % 4 == 1) shape.SetBox({box, 9});
    if (i % 4 == 2) shape.SetBox({.rect = box, .radius = 9, .softness = 5});
    if (i % 4 == 3) shape.SetBox({.rect = box, .radius = 9, .line = 4});
    const uint8_t texture = i % 3 ? shape.Use(textures[static_cast<size_t>(i) % 12]) : uint8_t{0};
    shape.AddRect(box, {kRed, kGreen}, texture, {0, 0, 2, 2});
    const auto x = static_cast<float>(i * 37 % 170), y = static_cast<float>(i * 53 % 180);
    list.Add(shape, {1, 0.1f, -0.1f, 1, x, y}, {1, 1, 1, 0.8f},
             std::array{0, rows, head}[i / 3 % 3]);
  }
  // The flag is static, so its value is kept and put back for the tests that follow.
  const bool before = Renderer::inSoftware;
  Picture pictures[2];
  for (const bool inSoftware : {false, true}) {
    Renderer::inSoftware = inSoftware;
    pictures[inSoftware] = Renderer::Capture(list, {}, {0, 0, 200, 200}, 1.7f);
  }
  Renderer::inSoftware = before;
  int largest = 0;
  // 200 units at 1.7 are 340 pixels a side. A difference of one step in a channel is allowed for
  // rounding.
  for (int i = 0; i < 340 * 340 * 4; ++i)
    largest = std::max(largest, std::abs(pictures[0].At(0, 0)[i] - pictures[1].At(0, 0)[i]));
  EXPECT_LE(largest, 1);
}

TEST_F(RendererTest, WhatLiesBesideTheCanvasGoesOnAsItsEdgeIs) {
  Add({0, 0, 1080, 960}, kRed);
  Add({0, 960, 540, 960}, kGreen);
  Add({540, 960, 540, 960}, kBlue);
  const auto at = [](int x, int y) {
    uint8_t p[4];
    glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, p);
    return Color{p[0] / 255.f, p[1] / 255.f, p[2] / 255.f, 1}.Hex().substr(0, 7);
  };
  const auto draw = [this](int width, int height) {
    // Measure sets the size of the canvas and Fit then places it in the window, so they are called
    // in this order before drawing.
    Canvas::Measure(width, height);
    Canvas::Fit(Window::Width(), Window::Height());
    Renderer::Draw(list, {0, 0, 0, 1}, 0);
  };
  Canvas::Measure(1080, 1920);
  draw(1080, 3840);  // half as wide as the window
  // A canvas of 1080 by 3840 is halved to fit the height, which leaves 270 pixels free on either
  // side. These strips take the colour of the nearest edge.
  EXPECT_EQ(Canvas::Viewport(), (Rect{270, 0, 540, 1920}));
  EXPECT_EQ(at(3, 100) + at(1077, 100), "#FF0000#FF0000");
  EXPECT_EQ(at(3, 900) + at(1077, 900), "#00FF00#0000FF");
  draw(1440, 1920);  // lower than the window
  // 1440 by 1920 is scaled by 0.75 to a height of 1440, leaving 240 below and above. glReadPixels
  // counts rows from the bottom.
  EXPECT_EQ(Canvas::Viewport().y, 240);
  EXPECT_EQ(at(10, 3) + at(10, 1917), "#FF0000#00FF00");
  EXPECT_EQ(glGetError(), 0u);
  Canvas::Measure(1080, 1920);
}

TEST(Canvas, FollowsTheShapeOfTheWindowOnce) {
  struct Case {
    int width, height;
    Vec2 size;
  };
  // The first three keep the width of 1080: 540 by 1170 is doubled to 1080 by 2340. The others
  // keep the height of 1920, and a window wider than three to four gets no more than 1440.
  for (const Case& c : {Case{1080, 1920, {1080, 1920}}, Case{540, 1170, {1080, 2340}},
                        Case{1000, 1600, {1080, 1728}}, Case{1200, 1600, {1440, 1920}},
                        Case{1920, 1080, {1440, 1920}}, Case{1300, 1920, {1300, 1920}}}) {
    Canvas::Measure(c.width, c.height);
    EXPECT_NEAR(Canvas::Size().x, c.size.x, 0.01) << c.width;
    EXPECT_NEAR(Canvas::Size().y, c.size.y, 0.01) << c.width;
  }
  Canvas::Measure(1080, 1920);
  Canvas::Fit(1000, 960);
  EXPECT_EQ(Canvas::Size(), (Vec2{1080, 1920}));
  // Half size gives 540 by 960, and (1000 - 540) / 2 = 230 is left on each side.
  EXPECT_EQ(Canvas::Viewport(), (Rect{230, 0, 540, 960}));
  // Window places count downwards, so the window's lower end at 960 is height 0 of the canvas.
  EXPECT_EQ(Canvas::FromWindow({230, 960}), (Vec2{0, 0}));
  EXPECT_EQ(Canvas::FromWindow({770, 0}), (Vec2{1080, 1920}));
  Canvas::Fit(1080, 1920);
}

}  // namespace
}  // namespace engine
