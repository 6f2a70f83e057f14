#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "tests/engine/StageTest.h"

namespace engine {
namespace {

class ScrollViewTest : public StageTest {
 protected:
  // A view of 400 x 400 at the corner of the screen, its content pinned to the upper left.
  static ScrollView* View(Vec2 content, SceneObject* parent = &Stage::Pages()) {
    auto* view = Box("view", {0, 0, 400, 400}, parent)->Add<ScrollView>();
    SceneObject* object = SceneObject::Create("content", &view->Host());
    object->SetSize(content);
    object->Pin(0, NAN, 0, NAN);
    view->content = object;
    return view;
  }
  // How far the content has moved up.
  static float Scrolled(const ScrollView* view) {
    return view->content->WorldRect().Top() - view->Host().WorldRect().Top();
  }
  static int FramesUntilStill(const ScrollView* view) {
    int frames = 0;
    for (float last = NAN; Scrolled(view) != last && frames < 1000; ++frames) {
      last = Scrolled(view);
      Frames();
    }
    return frames;
  }
};

TEST_F(ScrollViewTest, ADragScrollsAndDoesNotClick) {
  ScrollView* view = View({400, 2000});
  auto* row = Box("row", {0, 1600, 400, 200}, view->content.Get())->Add<Button>();
  int clicks = 0;
  row->onClick.Add(row, [&] { ++clicks; });
  EXPECT_EQ(view->Position(), (Vec2{0, 1}));
  Tap({200, 100});
  EXPECT_EQ(clicks, 1);
  Drag({200, 100}, {200, 300});
  Up({200, 300});
  EXPECT_EQ(clicks, 1);

  // Held still before it is let go, it stays; flung, it glides on and slows down.
  view->SetPosition({0, 1});
  Drag({200, 100}, {200, 200});
  EXPECT_EQ(Scrolled(view), 80);  // the first step showed that it is a drag
  Frames(10);
  Up({200, 200});
  FramesUntilStill(view);
  EXPECT_EQ(Scrolled(view), 80);
  Drag({200, 100}, {200, 300});
  EXPECT_NEAR(view->Speed().y, 1000, 1);
  Up({200, 300});
  Frames(10);
  EXPECT_GT(Scrolled(view), 400);
  EXPECT_LT(view->Speed().y, 800);

  // A finger catches it, and that is all it does.
  Down({200, 300});
  const float caught = Scrolled(view);
  Frames(5);
  Up({200, 300});
  Frames(5);
  EXPECT_EQ(Scrolled(view), caught);
  EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollViewTest, ItsEndsAreElastic) {
  for (const float height : {2000.f, 300.f}) {  // also with less than the view holds
    ScrollView* view = View({400, height});
    float highest = 0;
    view->onChanged.Add(view, [&](Vec2 position) { highest = std::max(highest, position.y); });
    Drag({200, 390}, {200, 90});
    const float pulled = -Scrolled(view);
    EXPECT_GT(pulled, 60);
    EXPECT_LT(pulled, 200);
    EXPECT_FLOAT_EQ(view->Overshoot().y, pulled);
    EXPECT_GT(highest, 1);
    // Taken again on its way back, it does not jump.
    Up({200, 90});
    Frames(2);
    Down({200, 300});
    const float on = Scrolled(view);
    EXPECT_LT(on, -20);
    Move({200, 299});
    EXPECT_NEAR(Scrolled(view), on, 2);
    Up({200, 299});
    EXPECT_LT(FramesUntilStill(view), 40);
    EXPECT_EQ(Scrolled(view), 0);
    // Flung against the end it comes back as well.
    view->SetSpeed({0, -5000});
    Frames(3);
    EXPECT_LT(Scrolled(view), -50);
    EXPECT_LT(FramesUntilStill(view), 60);
    EXPECT_EQ(Scrolled(view), 0);
    Stage::Drawing().any = false;
    Frames(3);
    EXPECT_FALSE(Stage::Drawing().any);
    view->Host().Destroy();
  }
}

TEST_F(ScrollViewTest, NestedViewsShareByDirection) {
  ScrollView* pages = View({1200, 400});
  pages->horizontal = true, pages->vertical = false;
  ScrollView* list = View({400, 2000}, pages->content.Get());
  Drag({200, 100}, {205, 200});
  EXPECT_TRUE(list->IsDragged());
  EXPECT_FALSE(pages->IsDragged());
  Move({390, 200});  // it stays with the one that began
  EXPECT_EQ(pages->Position().x, 0);
  EXPECT_GT(Scrolled(list), 50);
  Up({390, 200});
  list->SetSpeed({0, 1000});
  Drag({300, 100}, {200, 110});  // sideways on a list that still glides
  EXPECT_FALSE(list->IsDragged());
  EXPECT_TRUE(pages->IsDragged());
  EXPECT_GT(pages->Position().x, 0.05f);
  Up({200, 110});

  pages->SetPosition({0, 0});
  list->SetPosition({0, 1});
  Pointers::Wheel({200, 200}, {0, -1});
  Frames(60);
  EXPECT_GT(Scrolled(list), 100);
  Pointers::Wheel({200, 200}, {1, 0});
  Frames(60);
  EXPECT_GT(pages->Position().x, 0.1f);
}

TEST_F(ScrollViewTest, PositionsCanBeSetAtAnyTime) {
  ScrollView* view = View({400, 2000});
  view->SetPosition({0, 0.25f});
  EXPECT_FLOAT_EQ(view->Position().y, 0.25f);
  EXPECT_EQ(Scrolled(view), 1200);
  Drag({200, 100}, {200, 150});
  view->SetPosition({0, 1});  // under the finger, as when a list is filled anew
  Move({200, 200});
  EXPECT_EQ(Scrolled(view), 50);
  Frames(10);
  Up({200, 200});
  // A page that opens from nothing must not throw its lists about.
  view->Host().SetScale(0);
  Frames(5);
  view->Host().SetScale(1);
  EXPECT_EQ(Scrolled(view), 50);
}

}  // namespace
}  // namespace engine
