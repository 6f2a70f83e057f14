// What the growth page makes of the server's values.
#include "engine/controls/Toggle.h"
#include "engine/services/Preferences.h"
#include "net/protocol/wrappers.pb.h"
#include "reports/growth/BrainCreater.h"
#include "reports/growth/BrainProgress.h"
#include "reports/growth/BrainProgressItem.h"
#include "reports/growth/MapItem.h"
#include "reports/growth/ProgressItem.h"
#include "reports/growth/ScaleMapItem.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"
#include "ui/BrokenLineDiagram.h"
#include "ui/BrokenLineImage.h"
#include "ui/BrokenLineSelectItem.h"
#include "ui/GrowBar.h"
#include "ui/PanelScrollRectCenter.h"
#include "ui/RowList.h"
#include "ui/ShapedImages.h"

namespace {

// Builds single pages from their templates and hands them replies as the server would send them.
// The preferences are read again before the UI starts, so that each test begins from its own
// folder.
class GrowthTest : public UiTest {
 protected:
  TempFolder folder;
  void SetUp() override {
    Preferences::Reload();
    UiTest::SetUp();
  }
  // The short pass lets the new page start before the test touches it. The page hangs below
  // Stage::Pages, and the test only borrows the reference.
  template <class T>
  static T& Make(const std::string& name) {
    T& made = *Template::Create("Prefab/Reports/" + name, &Stage::Pages())->Get<T>();
    Pass(0.1);
    return made;
  }
  // Takes the way of a real message, wrapped and then handed out by MessageProcessor, so whichever
  // page listens gets it. The second that follows leaves time for movements to end.
  static void Reply(const google::protobuf::Message& reply) {
    MessageProcessor::AnalysisMessage(wire::WrapReply(reply));
    Pass(1);
  }
};

// ---- The figure

wire::BrainValue ValueOf(const std::array<float, 6>& progress) {
  // The order of the array is that of the figure's corners; index 3 is memory and 4 attention.
  wire::BrainValue value;
  value.set_computing_progress(progress[0]);
  value.set_reasoning_progress(progress[1]);
  value.set_space_imagine_progress(progress[2]);
  value.set_memory_progress(progress[3]);
  value.set_attention_progress(progress[4]);
  value.set_reaction_progress(progress[5]);
  return value;
}

TEST_F(GrowthTest, AFigureReachesAsFarAsItsAbilities) {
  auto* object = SceneObject::Create("figure", &Stage::Pages());
  auto* image = object->Add<CustomImage>();
  auto* figure = object->Add<BrainCreater>();
  // An empty figure, a full one, an uneven one with a value above 1, and a single long corner,
  // where an outline would most easily grow a spike.
  const std::array<float, 6> cases[] = {{0, 0, 0, 0, 0, 0},
                                        {1, 1, 1, 1, 1, 1},
                                        {0.1f, 0.9f, 0.5f, 0.3f, 1.2f, 0.7f},
                                        {0, 0, 0, 1, 0, 0}};
  for (const auto& progress : cases) {
    // A width of 0 gives the bare figure, whose corners are compared with those of the widened one
    // below.
    figure->RefreshBrainImg(ValueOf(progress), 0);
    const std::vector<Vec2> inside = image->allPoints;
    figure->RefreshBrainImg(ValueOf(progress), 0.004f);
    const std::vector<Vec2> outline = image->allPoints;
    ASSERT_EQ(inside.size(), 6u);
    for (size_t i = 0; i < 6; ++i) {
      // Progress 0.5 puts the corner at 0.23 from the centre, and 1.2 at 0.552: values above 1 are
      // not cut off.
      EXPECT_NEAR(inside[i].Length(), 0.46f * progress[i], 1e-5f);
      // Around all of it, and nowhere a spike.
      EXPECT_GT(outline[i].Length(), inside[i].Length() + 0.004f);
      // Moving the sides of a regular hexagon out by 0.004 moves its corners by about 0.0046.
      // Sharper corners move further, and 0.03 is the most allowed.
      EXPECT_LT(outline[i].Length(), inside[i].Length() + 0.03f);
    }
    // With no progress the corner lies in the centre and has no direction to check.
    if (progress[3] > 0) EXPECT_TRUE(inside[3].x < 0 && inside[3].y < 0) << "memory";
  }
}

TEST_F(GrowthTest, AComparisonTakesTheLastEntryOfEachAbility) {
  BrainCreater::Comparison list;
  for (const auto& [type, process] : std::initializer_list<std::pair<wire::BRAIN_TYPE, float>>{
           {wire::BRAIN_SUM, 1}, {wire::MEMORY, 0.2f}, {wire::FOCUS, 0.5f}, {wire::MEMORY, 0.8f}}) {
    wire::BrainCompare& entry = *list.Add();
    entry.set_type(type);
    entry.set_process(process);
  }
  auto* figure = SceneObject::Create("figure", &Stage::Pages())->Add<BrainCreater>();
  const std::vector<Vec2> points = figure->GetNewTargetPoints(list);
  // The sum has no corner of its own, memory takes 0.8 and not the earlier 0.2, and abilities
  // missing from the list stay at 0.
  const float lengths[] = {0, 0, 0, 0.8f, 0.5f, 0};
  for (size_t i = 0; i < 6; ++i) EXPECT_NEAR(points.at(i).Length(), 0.46f * lengths[i], 1e-5f);
}

// ---- The curves

wire::RequestBrainCurve_S2C Curves(wire::TimeUnit unit, const std::vector<float>& before,
                                   float today, int top) {
  wire::RequestBrainCurve_S2C reply;
  // Two curves with the same numbers, so a section gets two pages that differ only in their
  // ability.
  for (const wire::BRAIN_TYPE type : {wire::BRAIN_SUM, wire::MEMORY}) {
    wire::BrainCurve& curve = *reply.add_brain_curves();
    curve.set_unit(unit);
    curve.set_brain_type(type);
    for (const float value : before) curve.add_data(value);
    // Today's score is not part of the data; the chart adds it as its last point.
    curve.set_current_score(today);
    curve.set_y_max(top);
  }
  return reply;
}

TEST_F(GrowthTest, ACurveFillsTheHeightOfItsChart) {
  struct Case {
    std::vector<float> before;
    float today;
    int top;
    // The scores as drawn, rounded to whole numbers with halves going up: 574.5 becomes 575 and
    // 618.5 becomes 619.
    std::vector<float> values;
    // The expected lower end of the axis. It lies below the lowest value, as with 560 for 570,
    // except that a lowest value of 0 stays on the edge.
    float bottom;
  };
  const Case cases[] = {
      {{571.4f, 576, 574.5f}, 618.5f, 620, {571, 576, 575, 619}, 570},
      {{570, 576}, 618, 620, {570, 576, 618}, 560},  // the lowest value lies above the edge
      {{0}, 35.3f, 40, {0, 35}, 0},
      {{}, 87.5f, 88, {88}, 87},
      {{300, 300}, 300, 301, {300, 300, 300}, 299},
  };
  for (const Case& test : cases) {
    auto& page = Make<MapItem>("Curve");
    page.InitData(Curves(wire::DAY, test.before, test.today, test.top).brain_curves(0));
    EXPECT_EQ(page.BrokenLineDiagram->values, test.values);
    EXPECT_EQ(page.BrokenLineDiagram->axisYMin, test.bottom);
    EXPECT_EQ(page.BrokenLineDiagram->listLine.size(), test.values.size());
    EXPECT_FALSE(page.newcomer->ActiveSelf());
  }
  auto& page = Make<MapItem>("Curve");
  // No earlier scores and none today: only then does the chart give way to the newcomer's hint.
  page.InitData(Curves(wire::DAY, {}, 0, 1).brain_curves(0));
  EXPECT_TRUE(page.newcomer->ActiveSelf());
}

TEST_F(GrowthTest, CurvesBelongToTheirOwnSpanHoweverLateAndOftenTheyCome) {
  auto& section = Make<ProgressItem>("Progress");
  const auto pagesOf = [](const Ref<PanelScrollRectCenter>& view) {
    return view->content->Get<RowList>()->Rows();
  };
  EXPECT_FALSE(section.sinceTxt->IsActive()) << "nothing is known";
  Tap(section.weekTab->Host());
  Pass(0.5);
  // The week is open, but this reply speaks of days. It has to fill the hidden day view and leave
  // the week empty.
  Reply(Curves(wire::DAY, {10, 20}, 30, 40));  // what was asked for before the tap
  EXPECT_EQ(pagesOf(section.panelViewD).size(), 2u);
  EXPECT_TRUE(pagesOf(section.panelViewW).empty());
  Reply(Curves(wire::WEEK, {5, 10, 20}, 30, 40));
  // The same reply twice must still leave two pages, not four.
  Reply(Curves(wire::WEEK, {5, 10, 20}, 30, 40));
  ASSERT_EQ(pagesOf(section.panelViewW).size(), 2u);

  // The same again leaves the value that the user is looking at.
  const auto& chart = *pagesOf(section.panelViewW)[0]->Get<MapItem>()->BrokenLineDiagram;
  Tap(chart.listLine.at(1)->Host());
  EXPECT_TRUE(chart.listLine.at(1)->tip->IsActive());
  // Rebuilding the pages would close the tip and also end the chart that the reference above
  // points to.
  section.RequestBrainCurve(Curves(wire::WEEK, {5, 10, 20}, 30, 40));
  Pass(1);
  EXPECT_TRUE(chart.listLine.at(1)->tip->IsActive());

  // A page has its title and its dot.
  const std::string total = section.powerNameText->GetText();
  // Moving to the second page must change the title and switch on the second dot instead of the
  // first.
  section.panelViewW->SetCenter(pagesOf(section.panelViewW)[1], true);
  Pass(1);
  EXPECT_NE(section.powerNameText->GetText(), total);
  EXPECT_TRUE(section.tips->Child(1)->Get<Toggle>()->IsOn());
  EXPECT_FALSE(section.tips->Child(0)->Get<Toggle>()->IsOn());
  Tap(section.dayTab->Host());
  Pass(1);
  // The day view still stands on its first page, so the title goes back to the one from before.
  EXPECT_EQ(section.powerNameText->GetText(), total);
}

TEST_F(GrowthTest, ALineThatRisesTakesTheNewestPoints) {
  auto& section = Make<ProgressItem>("Progress");
  section.RequestBrainCurve(Curves(wire::DAY, {10}, 20, 40));
  // Stops while the first line is still rising, so that the second reply meets a movement under
  // way.
  Pass(0.1);
  section.RequestBrainCurve(Curves(wire::DAY, {10, 20}, 60, 80));
  Pass(2);
  const auto& chart = *section.panelViewD->GetCenter()->Get<MapItem>()->BrokenLineDiagram;
  // Three values at x = 0, 1 and 2, between two points on the base line that close the area below
  // them. Points left from the first reply would show here.
  const std::vector<Vec2> expected = {{0, 0}, {0, 10}, {1, 20}, {2, 60}, {2, 0}};
  EXPECT_EQ(chart.lineImg->allPoints, expected);
}

// ---- The place among all

TEST_F(GrowthTest, TheUsersRangeIsMarkedWithTheScore) {
  auto& section = Make<ScaleMapItem>("Distribution");
  wire::RequestBrainDistribute_S2C reply;
  // Four ranges from 0 to 400 with the parts 0.25, 0.5, 0.75 and 1, so each bar can be told by its
  // height.
  for (int i = 0; i < 4; ++i) {
    wire::BrainDistribute& range = *reply.add_data();
    range.set_min(static_cast<float>(i) * 100);
    range.set_max(static_cast<float>(i + 1) * 100);
    range.set_proportion(static_cast<float>(i + 1) / 4);
  }
  *reply.mutable_current_user() = reply.data(2);
  reply.set_score(287.9f);
  for (const int label : {0, 100, 200, 300, 400}) reply.add_x_values(label);
  Reply(reply);

  const auto bars = section.scaleMapParent->Rows();
  ASSERT_EQ(bars.size(), 4u);
  for (size_t i = 0; i < 4; ++i)
    EXPECT_EQ(bars[i]->Get<GrowBar>()->Part(), reply.data(static_cast<int>(i)).proportion());
  // The score is cut, not rounded: 287.9 reads 287.
  EXPECT_EQ(section.scoreTxt->GetText(), "287");
  const Rect tip = section.tipsItem->WorldRect(), bar = bars[2]->WorldRect();
  EXPECT_NEAR(tip.Center().x, bar.Center().x, 1);
  // The third range is the user's and its bar is filled to 0.75, so the mark stands where that
  // part ends.
  EXPECT_NEAR(tip.y, bar.y + 0.75f * bar.height, 1);

  // Labels that don't fit are left out.
  reply.mutable_x_values()->RemoveLast();
  // Four ranges need five labels and now there are four. The 7 would give away a list that was
  // used all the same; the old 0 has to stay.
  reply.set_x_values(0, 7);
  section.RequestBrainDistributede(reply);
  EXPECT_EQ(section.xDataPar->Child(0)->Get<Text>()->GetText(), "0");
}

// ---- The abilities

wire::RequestBrainProgress_S2C Progress(float part, int count = 7) {
  wire::RequestBrainProgress_S2C reply;
  for (int i = 0; i < count; ++i) {
    wire::BrainCompare& entry = *reply.add_data();
    // The types run 60, 50 and so on down to 0. With a count of 6 the last one, 0, is missing.
    entry.set_type(static_cast<wire::BRAIN_TYPE>(60 - i * 10));
    entry.set_process(part);
    entry.set_value(1);
  }
  return reply;
}

TEST_F(GrowthTest, AbilityBarsAreThoseOfTheirUser) {
  // The user is given in the markup, so that the bars know him before they first ask.
  auto& section = *Template::CreateFrom("<Use template='Prefab/Reports/AbilityBars' userId='7'/>",
                                        "bars", &Stage::Pages())
                       ->Get<BrainProgress>();
  Pass(0.1);
  const auto text = [&](const char* ability) {
    return section.brainProPar->Need(ability).Get<BrainProgressItem>()->percentTxt->GetText();
  };
  section.userId = "8";  // before the server has told of the one before
  section.Changed();
  // Two answers are under way. The first still belongs to user 7 and must not be shown as that of
  // user 8, so the dash stays until the second.
  Reply(Progress(0.1f));
  EXPECT_EQ(text("MEMORY"), "–");
  Reply(Progress(0.456f));
  EXPECT_EQ(text("MEMORY"), "46%");
  // The sum keeps one decimal, while the single abilities are rounded to whole percents.
  EXPECT_NE(text("BRAIN_SUM").find("45.6"), std::string::npos);
  section.InitBrainProgress(Progress(0.9f, 6));
  EXPECT_EQ(text("MEMORY"), "46%") << "a list of another length";
}

}  // namespace
