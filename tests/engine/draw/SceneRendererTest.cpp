/*
 * Builds small scenes on the Stage, changes them step by step and looks at single places through
 * SceneRenderer::Capture, to see that the drawing follows. Nearly every look is a fresh capture,
 * so what is tested is the update from one state to the next, and the order of the steps within a
 * test matters. Tests about the cost of drawing run Stage::Frame with counting callbacks in
 * Stage::Outside(), and clear these at the end because they refer to local variables. Others cover
 * masks, fills, sliced pictures, meshes and texts.
 */
#include <gtest/gtest.h>

#include "engine/controls/LayoutGroup.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/ImageMesh.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/scene/Stage.h"
#include "engine/text/Text.h"
#include "tests/engine/Offscreen.h"
#include "tests/engine/SystemFonts.h"

namespace engine {
namespace {

constexpr Color kOpaqueRed{1, 0, 0, 1}, kOpaqueGreen{0, 1, 0, 1}, kOpaqueBlue{0, 0, 1, 1},
    kBlack{0, 0, 0, 1};

// A diamond that touches the middles of its rectangle's sides.
class Diamond : public ImageMesh {
  COMPONENT(Diamond, ImageMesh)
 protected:
  void BuildMesh(Mesh& mesh) override {
    // Points are measured from the middle of the rectangle, hence half its size to each side.
    const Vec2 half = Host().Size() / 2;
    mesh.points = {{{0, half.y}, {}}, {{half.x, 0}, {}}, {{0, -half.y}, {}}, {{-half.x, 0}, {}}};
    // Two triangles that share the line from the top point 0 to the bottom point 2.
    mesh.triangles = {0, 1, 2, 0, 2, 3};
  }
};
EXPOSE(Diamond)

class SceneRendererTest : public testing::Test {
 protected:
  // Each test gets a new stage, closed again in TearDown. The opaque black background makes an
  // empty place read as "#000000".
  void SetUp() override {
    NeedWindow();
    UseSystemFonts();
    Stage::Open(Canvas::Size());
    SceneRenderer::SetBackground({0, 0, 0, 1});
  }
  void TearDown() override { Stage::Close(); }

  // A box by its lower left corner in the parent.
  template <class T = Image>
  T* Box(const Rect& rect, const Color& color, SceneObject* parent = nullptr) {
    SceneObject* object = SceneObject::Create("box", parent ? parent : &Stage::Pages());
    object->SetSize(rect.Size());
    // Pins the left and the lower side. NAN leaves the other two free, so the size set above
    // stays.
    object->Pin(rect.x, NAN, NAN, rect.y);
    T* image = object->Add<T>();
    image->SetColor(color);
    return image;
  }

  std::string At(float x, float y, bool tips = true) {
    // Captures a single unit on every call, so a change made since the last look has to be taken
    // up here, without a frame in between.
    const Picture dot = SceneRenderer::Capture({x, y, 1, 1}, tips);
    const uint8_t* p = dot.At(0, 0);
    return Color{p[0] / 255.f, p[1] / 255.f, p[2] / 255.f, 1}.Hex().substr(0, 7);
  }
};

TEST_F(SceneRendererTest, FollowsEveryChange) {
  Image* box = Box({100, 100, 100, 100}, kOpaqueRed);
  // Lies at 100 + 200 = 300 from the left of the stage, outside of its parent. It still follows
  // the parent's place, opacity and end.
  Image* child = Box({200, 0, 50, 50}, kOpaqueGreen, &box->Host());
  EXPECT_EQ(At(150, 150), "#FF0000");
  EXPECT_EQ(At(310, 110), "#00FF00");

  box->Host().SetPosition(box->Host().Position() + Vec2{0, 300});
  EXPECT_EQ(At(150, 150), "#000000");
  EXPECT_EQ(At(150, 450), "#FF0000");
  EXPECT_EQ(At(310, 410), "#00FF00");

  box->Host().SetOpacity(0.5f);
  // Opacity passes down to the child: half of 255 over black is 80 in hex, for the red and for the
  // green.
  EXPECT_EQ(At(150, 450), "#800000");
  EXPECT_EQ(At(310, 410), "#008000");
  child->SetColor(kOpaqueBlue);
  EXPECT_EQ(At(310, 410), "#000080");
  box->Host().SetOpacity(0);
  EXPECT_EQ(At(310, 410), "#000000");
  box->Host().SetOpacity(1);
  EXPECT_EQ(At(310, 410), "#0000FF");

  // Grown evenly about its middle at 450 the box would end at 750. Red at 790 needs it to grow
  // upwards from its pinned side.
  box->Host().SetSize({100, 600});
  EXPECT_EQ(At(150, 790), "#FF0000");
  // Switches off the image alone, while its object stays active.
  child->SetEnabled(false);
  EXPECT_EQ(At(310, 410), "#000000");
  box->Host().Destroy();
  EXPECT_EQ(At(150, 450), "#000000");
}

TEST_F(SceneRendererTest, ShowsWhatComesIntoSight) {
  SceneObject* view = SceneObject::Create("view", &Stage::Pages());
  view->SetSize({200, 200});
  view->Pin(0, NAN, NAN, 0);
  view->SetClips(true);
  SceneObject* content = SceneObject::Create("content", view);
  content->SetSize({200, 2000});
  content->Pin(0, NAN, NAN, 0);
  std::vector<SceneObject*> rows;
  for (int i = 0; i < 10; ++i) {
    SceneObject* row = SceneObject::Create("row", content);
    row->SetSize({200, 200});
    row->Pin(0, NAN, NAN, static_cast<float>(i) * 200);
    // The amount of red tells the rows apart: row i has i / 10 of it.
    Box({50, 50, 100, 100}, {static_cast<float>(i) / 10, 0, 1, 1}, row);
    rows.push_back(row);
  }
  EXPECT_EQ(At(100, 100), "#0000FF");
  EXPECT_EQ(At(100, 300), "#000000") << "cut off by the view";
  // Four vertices are one rectangle, the box of row 0. The other nine rows must not be in the list
  // at all.
  EXPECT_EQ(SceneRenderer::Update().Vertices().size(), 4u) << "rows out of sight cost nothing";
  for (int i = 1; i < 10; ++i) {
    // Moves the content down by the height of one row, which brings row i into the view.
    content->SetPosition(content->Position() - Vec2{0, 200});
    EXPECT_EQ(At(100, 100).substr(1, 2), Color{static_cast<float>(i) / 10}.Hex().substr(1, 2)) << i;
  }
  // One that was never seen is moved by itself.
  rows[2]->SetPosition(rows[9]->Position());
  rows[9]->SetActive(false);
  EXPECT_EQ(At(100, 100).substr(1, 2), Color{0.2f}.Hex().substr(1, 2));
  // One that grows into sight.
  rows[2]->SetActive(false);
  EXPECT_EQ(At(100, 100), "#000000");
  // Row 8 lies right below the view. Its box starts 150 under the lower edge and with a height of
  // 900 reaches across the view, though the row itself has not moved.
  rows[8]->Child(0)->SetSize({100, 900});
  EXPECT_EQ(At(100, 100).substr(1, 2), Color{0.8f}.Hex().substr(1, 2));
}

// A page slides in while its picture, invisible until then, fades in.
TEST_F(SceneRendererTest, ShowsWhatFadesInWhileItMoves) {
  SceneObject* page = SceneObject::Create("page", &Stage::Pages());
  page->Pin(0, NAN, NAN, 0);
  SceneObject* group = SceneObject::Create("group", page);
  group->SetSize({0, 0});
  Image* card = Box({0, 0, 100, 100}, kOpaqueRed, group);
  card->Host().SetOpacity(0);
  // Taken before the move, while the card can't be seen, so the place expected afterwards is this
  // one plus 300.
  const Vec2 middle = card->Host().WorldRect().Center();
  EXPECT_EQ(At(middle.x, middle.y), "#000000");
  // The move and the fading in happen without a look in between. The card must show up at its new
  // place, not at the one it had when it was last left out.
  page->SetPosition(page->Position() + Vec2{300, 0});
  card->Host().SetOpacity(1);
  EXPECT_EQ(At(middle.x + 300, middle.y), "#FF0000");
}

TEST_F(SceneRendererTest, LeavesTheTipsOutOfPictures) {
  Box({0, 0, 100, 100}, kOpaqueRed);
  Box({0, 0, 100, 100}, kOpaqueBlue, &Stage::Tips());
  EXPECT_EQ(At(50, 50), "#0000FF");
  EXPECT_EQ(At(50, 50, false), "#FF0000");
}

// Round heads in a list that glides: round at its edge, too, and gone without a trace behind it.
TEST_F(SceneRendererTest, LiftsWhatStandsOutFromTheDark) {
  Image* board = Box({100, 100, 200, 100}, kOpaqueRed);
  Image* piece = Box({0, 0, 50, 50}, kOpaqueGreen, &board->Host());
  Image* next = Box({50, 0, 50, 50}, kOpaqueBlue, &board->Host());
  Image* veil = Box({0, 0, 500, 500}, kBlack);
  // The veil comes later and covers everything up to 500. Lifting draws the green piece above it,
  // while its blue neighbour stays dark.
  SceneRenderer::Lift(veil->Host(), {&piece->Host()});
  EXPECT_EQ(At(120, 120), "#00FF00");
  EXPECT_EQ(At(170, 120), "#000000");
  // The lifted piece has to be redrawn at its new place and the veil closed again where it was.
  piece->Host().SetPosition(piece->Host().Position() + Vec2{100, 0});
  EXPECT_EQ(At(220, 120), "#00FF00");
  EXPECT_EQ(At(120, 120), "#000000");
  // Being lifted doesn't keep a piece in sight when its parent is switched off.
  board->SetActive(false);
  EXPECT_EQ(At(220, 120), "#000000");
  board->SetActive(true);
  // A new call takes the place of the former one: blue is lifted now and green falls back into the
  // dark.
  SceneRenderer::Lift(veil->Host(), {&next->Host()});
  EXPECT_EQ(At(170, 120), "#0000FF");
  EXPECT_EQ(At(220, 120), "#000000");
  // One that comes with another is drawn once, and leaves nothing behind where it was.
  SceneRenderer::Lift(veil->Host(), {&board->Host(), &next->Host()});
  EXPECT_EQ(At(170, 120), "#0000FF");
  // Moves the blue box off (170, 120). The red board, lifted as well, must show there without a
  // leftover of the blue.
  next->Host().SetPosition(next->Host().Position() + Vec2{-50, 0});
  EXPECT_EQ(At(170, 120), "#FF0000");
  next->Host().SetPosition(next->Host().Position() + Vec2{50, 0});
  veil->SetActive(false);
  // Destroyed while still on the list of what is lifted. The next drawing has to manage without it
  // and show the board and the green piece.
  next->Host().Destroy();
  EXPECT_EQ(At(220, 120), "#00FF00");
  EXPECT_EQ(At(170, 120), "#FF0000");
}

TEST_F(SceneRendererTest, MasksStayAsTheyAreAtTheEdgeOfAnother) {
  // The outer mask reaches from 100 to 400 in height. The inner one is a circle of radius 50 whose
  // middle starts at (100, 200).
  SceneObject* view = &Box({0, 100, 200, 300}, kBlack)->Host();
  view->SetClips(true);
  Image* head = Box({50, 50, 100, 100}, kBlack, view);
  head->SetRadius(50);
  head->Host().SetClips(true);
  Box({0, 0, 100, 100}, kOpaqueRed, &head->Host());
  const Vec2 start = head->Host().Position();
  // The circle lies fully inside at first, is then cut by the lower edge, has its middle half a
  // unit above that edge and right on it, and ends beyond it. From 260 on it is above the upper
  // edge, where nothing red may remain.
  for (const float y : {0.f, -70.f, -99.5f, -100.f, -150.f, -220.f, 260.f, 300.f, 350.f}) {
    head->Host().SetPosition(start + Vec2{0, y});
    const Picture seen = SceneRenderer::Capture({0, 0, 200, 500});
    int wrong = 0;
    for (int row = 0; row < 500; ++row)
      for (int x = 0; x < 200; ++x) {
        // The middle of a pixel in stage units. Row 0 is the top one, at 499.5.
        const Vec2 place{static_cast<float>(x) + 0.5f, 499.5f - static_cast<float>(row)};
        const float out = Distance(place, {100, 200 + y}) - 50;
        const bool inside = out < 0 && place.y > 100 && place.y < 400;
        // Pixels within one unit of the round edge may be blended and are passed over. All others
        // have to be fully red or fully black, also along the straight edges of the outer mask.
        if (std::abs(out) > 1) wrong += seen.At(x, row)[0] != (inside ? 255 : 0);
      }
    EXPECT_EQ(wrong, 0) << y;
  }
}

TEST_F(SceneRendererTest, ReplacedPicturesGoWithTheNextDrawing) {
  // Each call makes a texture of its own, whose end can then be watched through a weak pointer.
  const auto photo = [] {
    return std::make_shared<Sprite>(std::make_shared<Texture>(Picture(9, 9)));
  };
  Image* seen = Box({0, 0, 100, 100}, kOpaqueRed);
  Image* outOfSight = Box({0, 5000, 100, 100}, kOpaqueRed);
  Image* hidden = Box({0, 0, 100, 100}, kOpaqueRed);
  for (Image* image : {seen, outOfSight, hidden}) image->SetSprite(photo());
  // Lets the renderer take up the first textures, so that it may hold on to them when they are
  // replaced.
  SceneRenderer::Update();
  hidden->SetActive(false);
  for (Image* image : {seen, outOfSight, hidden}) {
    // A weak pointer doesn't keep the texture alive. It expires after the update only if neither
    // the image nor the renderer still holds the old one, even for images out of sight or switched
    // off.
    const std::weak_ptr<Texture> old = image->GetSprite()->texture;
    image->SetSprite(photo());
    SceneRenderer::Update();
    EXPECT_TRUE(old.expired());
  }
}

TEST_F(SceneRendererTest, ACaptureLeavesNoChangeUnshown) {
  int drawn = 0;
  Stage::Outside().draw = [&] { ++drawn, SceneRenderer::Draw(); };
  SceneObject* row = SceneObject::Create("row", &Stage::Pages());
  row->Pin(0, NAN, NAN, 0);
  auto* layout = row->Add<LayoutGroup>();
  layout->direction = LayoutGroup::Direction::Row;
  Box({0, 0, 100, 100}, kOpaqueRed, row);
  Stage::Frame(0.01);
  layout->spacing.x = layout->left = 30;
  // The fields above are written directly, so the layout has to be told.
  layout->Changed();
  // The capture takes up the new layout before the frame does. The frame must still draw, as the
  // window hasn't shown the change yet.
  At(0, 0);
  Stage::Frame(0.01);
  EXPECT_EQ(drawn, 2);
  // The callback refers to the local `drawn`, so it is removed before that goes out of scope.
  Stage::Outside() = {};
}

TEST_F(SceneRendererTest, DrawsNothingWhenNothingChanges) {
  int drawn = 0;
  Stage::Outside().draw = [&] { ++drawn, SceneRenderer::Draw(); };
  Image* box = Box({0, 0, 100, 100}, kOpaqueRed);
  for (int i = 0; i < 3; ++i) Stage::Frame(0.01);
  EXPECT_EQ(drawn, 1);
  // Setting the colour it already has is no change, so the next frame doesn't draw.
  box->SetColor(kOpaqueRed);
  Stage::Frame(0.01);
  EXPECT_EQ(drawn, 1);
  box->SetColor(kOpaqueBlue);
  At(0, 0);
  Stage::Frame(0.01);
  EXPECT_EQ(drawn, 2) << "a capture in between doesn't count as shown";
  Stage::Outside() = {};
}

TEST_F(SceneRendererTest, ChangesBehindACoverWaitUntilTheyAreSeen) {
  int shown = 0;
  Stage::Outside().draw = SceneRenderer::Draw;
  Stage::Outside().show = [&] { ++shown; };
  const Vec2 canvas = Stage::CanvasSize();
  Image* below = Box({0, 0, 100, 100}, kOpaqueRed);
  // Made after `below`, so it lies above it. It is opaque and as large as the canvas, which lets
  // changes underneath go unshown.
  Image* cover = Box({0, 0, canvas.x, canvas.y}, kOpaqueGreen);
  Image* above = Box({200, 0, 100, 100}, kOpaqueRed);
  Stage::Frame(0.01);
  const auto move = [](Image* image, float by) {
    image->Host().SetPosition(image->Host().Position() + Vec2{0, by});
  };
  // The cases build on each other: each starts from the scene that the one before it left, so they
  // can't be reordered or run alone. `below` goes back and forth between the places checked as low
  // and high.
  const struct {
    const char* what;
    std::function<void()> change;
    bool isShown;
    const char *low, *high;  // at the places of `below`, before and after it has moved
  } cases[] = {
      {"a move below", [&] { move(below, 300); }, false, "#00FF00", "#00FF00"},
      {"a window that was uncovered", Stage::RequestDrawing, true, "#00FF00", "#00FF00"},
      {"a move above", [&] { move(above, 300); }, true, "#00FF00", "#00FF00"},
      {"the cover fades", [&] { cover->Host().SetOpacity(0.5f); }, true, "#008000", "#7F8000"},
      {"a move below what has faded", [&] { move(below, -300); }, true, "#7F8000", "#008000"},
      {"the cover is back", [&] { cover->Host().SetOpacity(1); }, true, "#00FF00", "#00FF00"},
      {"a colour below", [&] { below->SetColor(kOpaqueBlue); }, false, "#00FF00", "#00FF00"},
      {"the cover leaves", [&] { move(cover, 200); }, true, "#0000FF", "#00FF00"},
      {"a move beside it", [&] { move(below, 300); }, true, "#000000", "#00FF00"},
      {"round corners", [&] { move(cover, -200), cover->SetRadius(40); }, true, "#00FF00",
       "#00FF00"},
      {"a move below them", [&] { move(below, -300); }, true, "#00FF00", "#00FF00"},
  };
  for (const auto& c : cases) {
    // Counted anew for each case. `isShown` is compared as 0 or 1, so showing twice would fail
    // too.
    shown = 0;
    c.change();
    Stage::Frame(0.01);
    EXPECT_EQ(shown, c.isShown) << c.what;
    // The captures come after the frame, so they don't add to its count. Under the half faded
    // cover, green over black is "#008000" and green over red "#7F8000". With round corners the
    // cover no longer hides everything, so a move below is shown even though both places stay
    // green.
    EXPECT_EQ(At(60, 60), c.low) << c.what;
    EXPECT_EQ(At(60, 360), c.high) << c.what;
  }
  Stage::Outside() = {};
}

// An animation goes on in what has faded out, and is where it should be when that comes back.
TEST_F(SceneRendererTest, WhatHasFadedOutChangesNothing) {
  Stage::Outside().draw = SceneRenderer::Draw;
  Image* group = Box({0, 0, 10, 10}, kBlack);
  Image* child = Box({0, 0, 100, 100}, kOpaqueRed, &group->Host());
  group->Host().SetOpacity(0);
  Stage::Frame(0.01);
  for (int i = 0; i < 3; ++i) {
    child->Host().SetPosition(child->Host().Position() + Vec2{0, 100});
    // A move inside of a group that can't be seen must not ask for the scene to be put together
    // again.
    EXPECT_EQ(Stage::Drawing().structure, false);
    Stage::Frame(0.01);
  }
  group->Host().SetOpacity(1);
  Stage::Frame(0.01);
  // Three moves of 100 were made out of sight, so the child now spans 300 to 400 and nothing is
  // left at its start.
  EXPECT_EQ(At(60, 360), "#FF0000");
  EXPECT_EQ(At(60, 60), "#000000");
  Stage::Outside() = {};
}

TEST_F(SceneRendererTest, FillsImagesInPart) {
  Image* box = Box({0, 0, 100, 100}, kOpaqueRed);
  using Fill = Image::Fill;
  struct Case {
    Fill fill;
    float amount;
    const char* seen;  // at the right, top, left and bottom, each a little clockwise of the middle
  };
  // Radial starts at the top and goes clockwise. The right place lies at about 97 degrees, so 0.2
  // (72 degrees) misses it and 0.3 (108) reaches it. The bottom one at about 187 needs 0.6 (216),
  // the left one at about 277 even more.
  for (const Case& c : {Case{Fill::FromLeft, 0.4f, "..x."}, Case{Fill::FromRight, 0.4f, "x..."},
                        Case{Fill::FromTop, 0.4f, ".x.."}, Case{Fill::FromBottom, 0.4f, "...x"},
                        Case{Fill::Radial, 0.2f, ".x.."}, Case{Fill::Radial, 0.3f, "xx.."},
                        Case{Fill::Radial, 0.6f, "xx.x"}, Case{Fill::Radial, 1, "xxxx"},
                        Case{Fill::Radial, 0, "...."}}) {
    box->SetFill(c.fill, c.amount);
    std::string seen;
    // The places come in the order of the letters in `seen`: right, top, left, bottom.
    for (const Vec2 at : {Vec2{90, 45}, Vec2{55, 90}, Vec2{10, 55}, Vec2{45, 10}})
      seen += At(at.x, at.y) == "#FF0000" ? 'x' : '.';
    EXPECT_EQ(seen, c.seen) << static_cast<int>(c.fill) << " " << c.amount;
  }
}

TEST_F(SceneRendererTest, KeepsTheBordersOfNineSlicedPictures) {
  // 6 by 6: a blue frame one pixel wide around green.
  Picture frame(6, 6);
  for (int i = 0; i < 36; ++i) {
    // The outermost ring of pixels: first and last column, first and last row.
    const bool edge = i % 6 == 0 || i % 6 == 5 || i < 6 || i >= 30;
    uint8_t* p = frame.At(i % 6, i / 6);
    p[edge ? 2 : 1] = p[3] = 255;
  }
  Sprite sprite(std::make_shared<Texture>(frame));
  // The border takes two pixels of each side, the blue one and a green one next to it.
  sprite.border = {2, 2, 2, 2};
  sprite.scale = 0.1f;  // a pixel is ten units
  Image* box = Box({0, 0, 300, 200}, {});
  box->SetSprite(std::make_shared<const Sprite>(sprite));
  EXPECT_EQ(At(3, 100), "#0000FF");
  // Ten units a pixel put the blue at 0 to 10 and green from there on. Were the whole picture
  // stretched to 300, a pixel would be 50 wide and 17 still blue.
  EXPECT_EQ(At(17, 100), "#00FF00");
  EXPECT_EQ(At(296, 100), "#0000FF");
  EXPECT_EQ(At(150, 3), "#0000FF");
  EXPECT_EQ(At(150, 100), "#00FF00");
  // Six pixels of ten units each.
  EXPECT_FLOAT_EQ(box->PreferredWidth(), 60);
  box->SetNativeSize();
  EXPECT_EQ(box->Host().Size(), (Vec2{60, 60}));
}

TEST_F(SceneRendererTest, TurnsMirrorsAndHitsPictures) {
  Picture half(300, 150);  // left half red, the rest empty
  for (int y = 0; y < 150; ++y)
    for (int x = 0; x < 150; ++x) half.At(x, y)[0] = half.At(x, y)[3] = 255;
  Image* box = Box({0, 0, 200, 100}, {});
  // The picture has more pixels than the box has units, so places have to be converted between the
  // two.
  box->SetPicture(half);
  EXPECT_EQ(At(50, 50), "#FF0000");
  EXPECT_EQ(At(150, 50), "#000000");
  // IsOpaqueAt takes places from the middle of the box. Negative x is the red half and positive x
  // the empty one, tried close to the edges and to the line between them.
  for (const float y : {-49.f, 0.f, 49.f}) {
    for (const float x : {-99.f, -50.f, -1.f}) EXPECT_TRUE(box->IsOpaqueAt({x, y})) << x;
    for (const float x : {1.f, 50.f, 99.f}) EXPECT_FALSE(box->IsOpaqueAt({x, y})) << x;
  }
  // Half a turn about the upright axis shows the picture mirrored, so left and right change
  // places.
  box->Host().SetAngles({0, 180, 0});
  EXPECT_EQ(At(50, 50), "#000000");
  EXPECT_EQ(At(150, 50), "#FF0000");
  // Without a picture the box is filled with its own colour, white.
  box->SetPicture({});
  EXPECT_EQ(At(50, 50), "#FFFFFF");
}

TEST_F(SceneRendererTest, DrawsMeshesLinesAndGradients) {
  Diamond* diamond = Box<Diamond>({0, 0, 100, 100}, kOpaqueRed);
  EXPECT_EQ(At(50, 50), "#FF0000");
  // The corner of the rectangle lies outside of the mesh and has to stay empty.
  EXPECT_EQ(At(90, 90), "#000000");
  diamond->SetGradient(kOpaqueBlue, 180);
  // Near the tips the diamond is just a few units wide, so the gradient is read on its middle
  // line: red above, blue below.
  EXPECT_EQ(At(50, 96).substr(0, 2), "#F");
  EXPECT_EQ(At(50, 3).substr(5, 1), "F");

  // The colour has an alpha of 0, so the inside stays empty and just the border is seen.
  Image* ring = Box({200, 0, 100, 100}, {1, 1, 1, 0});
  const Member* border = Image::typeInfo.Find("border");
  border->kind->set(border->at(ring), Value(10));
  ring->SetRadius(50);
  ring->Changed();
  EXPECT_EQ(At(250, 50), "#000000");
  // With a radius of 50 and a border of 10, white lies between 40 and 50 from the middle (250,
  // 50). (250, 5) is 45 away, (250, 13) only 37, and the corner (203, 3) about 66.
  EXPECT_EQ(At(250, 5), "#FFFFFF");
  EXPECT_EQ(At(250, 13), "#000000");
  EXPECT_EQ(At(203, 3), "#000000");
}

TEST_F(SceneRendererTest, DrawsTextsWhereTheyStand) {
  Text* text = Box<Text>({100, 100, 300, 100}, kOpaqueRed);
  text->SetFontSize(80);
  text->SetText("一");  // one stroke at half its height
  // Counts the pixels of an area that are more than half red, which leaves out the faint edges of
  // the letters.
  const auto inked = [&](const Rect& area) {
    const Picture picture = SceneRenderer::Capture(area);
    int count = 0;
    for (int y = 0; y < picture.Height(); ++y)
      for (int x = 0; x < picture.Width(); ++x) count += picture.At(x, y)[0] > 128;
    return count;
  };
  // The letter is 80 wide and stands at the left, from 100 to 180. Aligned to the right it moves
  // to 320 to 400, the end of the box.
  EXPECT_GT(inked({100, 130, 80, 40}), 200);
  EXPECT_EQ(inked({180, 0, 400, 300}), 0);
  text->SetAlign(Text::Align::Right);
  EXPECT_GT(inked({320, 130, 80, 40}), 200);
  EXPECT_EQ(inked({0, 0, 320, 300}), 0);
  text->SetText("");
  EXPECT_EQ(inked({0, 0, 600, 300}), 0);
}

// Letters larger than what is kept of them, as in a game that shows one at a time.
TEST_F(SceneRendererTest, LettersGrowWithoutAnEnd) {
  Text* text = Box<Text>({40, 400, 1000, 1000}, kOpaqueRed);
  text->SetAlign(Text::Align::Center);
  // The distance between the outermost red columns, captured at half size. If nothing is drawn the
  // result is negative, and two empty pictures give a ratio of 1, which fails as well.
  const auto width = [&](const char* letter, float size) {
    text->SetFontSize(size);
    text->SetText(letter);
    const Picture picture = SceneRenderer::Capture({0, 0, 1080, 1920}, true, 0.5f);
    int low = picture.Width(), high = 0;
    for (int y = 0; y < picture.Height(); ++y)
      for (int x = 0; x < picture.Width(); ++x)
        if (picture.At(x, y)[0] > 128) low = std::min(low, x), high = std::max(high, x);
    return static_cast<float>(high - low);
  };
  // Twice the size must give twice the width, also where a letter is larger than its stored form.
  // The emoji goes through the same check as the plain stroke.
  EXPECT_NEAR(width("一", 1100) / width("一", 550), 2, 0.02);
  EXPECT_NEAR(width("😀", 900) / width("😀", 450), 2, 0.02);
}

}  // namespace
}  // namespace engine
