/*
 * Builds a line chart and a growing bar from their templates and checks the geometry they end up
 * with. Values given to Draw become an outline in the line image and one column each in listLine;
 * the mesh test skips the chart and feeds outlines straight to the image. The bar is measured in
 * the middle of its growth as well as at its end.
 */
#include "engine/controls/Toggle.h"
#include "tests/ui/UiTest.h"
#include "ui/BrokenLineDiagram.h"
#include "ui/BrokenLineImage.h"
#include "ui/BrokenLineSelectItem.h"
#include "ui/GrowBar.h"

namespace {

// Shows what it is built of.
class OpenImage : public BrokenLineImage {
  COMPONENT(OpenImage, BrokenLineImage)
 public:
  using BrokenLineImage::BuildMesh;
};
EXPOSE(OpenImage)

class ChartTest : public UiTest {
 protected:
  void SetUp() override {
    UiTest::SetUp();
    SceneObject* made = Template::CreateFrom("<Use template='Prefab/Common/Chart' size='823 200'/>",
                                             "chart", &Stage::Pages());
    chart = made->Get<BrokenLineDiagram>();
    chart->axisYMax = 100;
  }
  void Draw(std::vector<float> values) {
    chart->values = std::move(values);
    chart->CreateDiagram();
    Frames(1);
  }
  BrokenLineDiagram* chart = nullptr;
};

TEST_F(ChartTest, ValuesBecomeAMesh) {
  struct Case {
    std::vector<Vec2> outline;
    size_t points;
    std::vector<int> triangles;
  };
  // An outline runs from the left foot over the tops to the right foot. Each inner top gets a foot
  // of its own, added after the outline from right to left: in the last case point 6 lies under
  // point 3 and point 7 under point 2. Three strips of two triangles then make 18 indexes.
  // Outlines with fewer than two tops give no triangles.
  const Case cases[] = {
      {{{0, 0}, {-1, 0}}, 2, {}},
      {{{0, 0}, {0, 5}, {0, 0}}, 3, {}},
      {{{0, 0}, {0, 5}, {1, 10}, {1, 0}}, 4, {2, 3, 0, 2, 0, 1}},
      {{{0, 0}, {0, 5}, {1, 10}, {2, 5}, {2, 0}}, 6, {3, 4, 5, 3, 5, 2, 2, 5, 0, 2, 0, 1}},
      {{{0, 0}, {0, 5}, {1, 10}, {2, 5}, {3, 5}, {3, 0}},
       8,
       {4, 5, 6, 4, 6, 3, 3, 6, 7, 3, 7, 2, 2, 7, 0, 2, 0, 1}}};
  auto* object = SceneObject::Create("image", &Stage::Pages());
  object->SetSize({200, 100});
  auto* image = object->Add<OpenImage>();
  for (const Case& c : cases) {
    image->allPoints = c.outline;
    image->width = c.outline.back().x;
    image->height = 10;
    ImageMesh::Mesh mesh;
    image->BuildMesh(mesh);
    ASSERT_EQ(mesh.points.size(), c.points);
    EXPECT_EQ(mesh.triangles, c.triangles);
    // The shortest outline has only two points, so reading points[2] below would run past the end.
    if (mesh.triangles.empty()) continue;
    // Point 2 is the top at (1, 10) in each case left. With width 2 it stands at -100 + 200 / 2 =
    // 0, half way across the picture.
    const ImageMesh::Point& highest = mesh.points[2];
    EXPECT_NEAR(highest.place.x, -100 + 200 / image->width, 0.001);
    EXPECT_NEAR(highest.picture.x, 1 / image->width, 0.001);
    EXPECT_EQ(highest.place.y, 50);
    EXPECT_EQ(highest.picture.y, 1);
  }
}

TEST_F(ChartTest, ATappedColumnShowsItsValue) {
  Draw({20, 50, 12.5f, 100, 60});
  ASSERT_EQ(chart->listLine.size(), 5u);
  EXPECT_EQ(chart->list.size(), 5u);
  // Where the bubble stands from its column's foot, whether it opens to the left, and what it says.
  const auto tip = [&]() -> std::string {
    // Every open bubble is added to the text, so a second one left open would fail the comparison.
    std::string all;
    for (const auto& column : chart->listLine) {
      const SceneObject& bubble = *column->tip;
      if (!bubble.IsActive()) continue;
      const bool isLeft = bubble.Child(0)->Scale().x > 0;
      const Vec2 place = bubble.Offset();
      EXPECT_NEAR(place.x, bubble.Width() / (isLeft ? -2 : 2), 0.01);
      all += column->valueTxt->GetText() + (isLeft ? " left " : " right ") +
             std::to_string(std::lround(place.y)) + " ";
    }
    return all;
  };
  // The last column is open before any tap. The bubble stands at twice the value plus 8, as 100 on
  // the axis fills a height of 200: 60 * 2 + 8 = 128.
  EXPECT_EQ(tip(), "60 left 128 ");
  const auto tap = [&](size_t i) { Tap(chart->listLine[i]->Host()); };
  tap(1);
  EXPECT_EQ(tip(), "50 right 108 ");
  tap(3);
  EXPECT_EQ(tip(), "100 left 208 ");
  tap(2);
  EXPECT_EQ(tip(), "12.5 left 33 ") << "in the middle";
  for (size_t i = 0; i < 5; ++i)
    EXPECT_NEAR(chart->listLine[i]->Host().WorldRect().Center().x,
                chart->lineImg->Host().WorldRect().x + 200 * static_cast<float>(i), 0.01);

  Draw({1, 2});
  EXPECT_EQ(chart->SelectLineParent->ChildCount(), 3) << "the old columns are gone";
}

TEST_F(ChartTest, ANewUsersChartIsFlat) {
  Draw({40});
  ASSERT_EQ(chart->listLine.size(), 1u);
  const Rect area = chart->lineImg->Host().WorldRect();
  EXPECT_NEAR(chart->listLine[0]->Host().WorldRect().Center().x, area.Center().x, 0.01);
  EXPECT_EQ(chart->lineImg->allPoints, (std::vector<Vec2>{{0, 0}, {0, 40}, {1, 40}, {1, 0}}));
  // An axis that ends at 0 must not lead to a division by it: a NaN equals nothing and would fail
  // here, while -100 is the lower edge.
  chart->axisYMax = 0;
  Draw({0, 0, 0});
  for (const Vec2 point : chart->lineImg->allPoints)
    EXPECT_EQ(chart->lineImg->PlaceOf(point).y, -100);
  Draw({});
  EXPECT_TRUE(chart->listLine.empty());
}

TEST_F(ChartTest, BarsGrowFromWhatTheyShow) {
  SceneObject* made = Template::CreateFrom(
      "<Use template='Prefab/Common/GrowBar' width='400' tint='memory'/>", "bar", &Stage::Pages());
  auto* bar = made->Get<GrowBar>();
  EXPECT_FALSE(bar->bar->IsActive());
  bar->Grow(0.5f);
  Pass(0.2);
  const float before = bar->bar->Host().Width();
  EXPECT_GT(before, 16);
  EXPECT_LT(before, 200);
  Pass(1);
  EXPECT_EQ(bar->bar->Host().Width(), 200);
  bar->Grow(0.25f);
  Pass(0.1);
  EXPECT_GT(bar->bar->Host().Width(), 100);
  Pass(1);
  EXPECT_EQ(bar->bar->Host().Width(), 100);
  bar->Grow(1);
  Pass(0.1);
  // SetPart cuts off the growth towards 400. The part alone would be 400 * 0.001 = 0.4 wide, so
  // the least width of 16 holds, and it still does a second later.
  bar->SetPart(0.001f);
  Pass(1);
  EXPECT_EQ(bar->bar->Host().Width(), 16) << "round, and to be seen";
}

}  // namespace
