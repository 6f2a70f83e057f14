/*
 * Builds the whole style page from its XML, gives the widgets sample data, lets their animations
 * run and then, if a folder is named, photographs the page screen by screen. Much of the test is
 * set-up for the pictures: apart from the source check and the null check, building and filling
 * the page without a crash is what it proves. Widgets are found by type or by the names used in
 * the XML, so renaming an element there means changing it here.
 */
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/template/Styles.h"
#include "tests/engine/Offscreen.h"
#include "tests/ui/UiTest.h"
#include "ui/BrokenLineDiagram.h"
#include "ui/BrokenLineSelectItem.h"
#include "ui/CommonTextTipNode.h"
#include "ui/DataContral.h"
#include "ui/GrowBar.h"
#include "ui/ImageEnlarge.h"
#include "ui/PagedList.h"
#include "ui/PanelScrollRectCenter.h"
#include "ui/ScrollRectChildCenter.h"
#include "ui/SequenceAnimation.h"
#include "ui/TextUtils.h"
#include "ui/TextWithSprite.h"
#include "ui/WaitingButton.h"

namespace {

// The page that shows the style and every widget: StylePage.xml beside this file. To look at it,
// name a folder for its pictures: TESSEL_PICTURES=/tmp ./test_ui --gtest_filter='StylePage*'
class StylePageTest : public UiTest {
 protected:
  void SetUp() override {
    UiTest::SetUp();
    std::filesystem::path checkout = std::filesystem::current_path();
    // Climbs from the working directory, so the test also runs from a build folder inside the
    // checkout. If the root is reached without finding the file, page stays empty.
    while (!exists(checkout / "tests/ui/StylePage.xml") && checkout != checkout.root_path())
      checkout = checkout.parent_path();
    std::ifstream file(checkout / "tests/ui/StylePage.xml");
    std::ostringstream source;
    source << file.rdbuf();
    page = source.str();
  }
  std::string page;
};

TEST_F(StylePageTest, ShowsEveryWidget) {
  EXPECT_EQ(Template::CheckSource(page, "StylePage"), std::vector<std::string>{});
  SceneObject* made =
      Template::CreateFrom(page, "StylePage", &PageManager::Instance().currentPage->Host());
  ASSERT_TRUE(made);
  made->Fill();
  // The columns need their items before choose can centre one by name.
  for (auto* column : made->GetAllBelow<DataContral>()) column->InitItemWithType();
  for (auto* button : made->GetAllBelow<WaitingButton>()) button->WaitFor(Pending(button));
  Pass(0.4);
  const auto choose = [&](const char* column, const char* value) {
    made->FindBelow("columns")->Find(column)->Get<ScrollRectChildCenter>()->SetCenter(value);
  };
  choose("year", "1960");
  choose("month", "01");
  choose("day", "29");
  auto* carousel = made->GetBelow<PanelScrollRectCenter>();
  carousel->onItemChanged.Add(carousel, [made](SceneObject& card) {
    // Cards and dots are matched by name, so both sets must use the same ones.
    made->FindBelow("dots")->Find(card.Name())->Get<Toggle>()->SetOn(true);
  });
  for (const char* medal : {"gold", "silver", "bronze"})
    made->GetBelow<SequenceAnimation>()->SpriteFrames.push_back(
        BundleManager::Instance().GetSprite(std::string("Common/OtherSprite/") + medal));
  made->GetBelow<TextWithSprite>()->SetData(
      "刚才的图里没有哪一个？Which of these was not in the picture?",
      BundleManager::Instance().GetSprite("Common/OtherSprite/brain"));
  TextUtils::NumRollAnimation(made->FindBelow("rolling")->Get<Text>(), 1840, "{0:F0}");
  made->GetBelow<PagedList>()->Show(
      std::vector<std::string>{"拉过底边再松手，就取下一页", "昨天 19:40　记忆拼图",
                               "昨天 19:32　小鱼炮塔", "周一 08:15　凑数", "周日 21:02　拼一拼"},
      [](const std::string& text) { return text; },
      [](Text& row, const std::string& text) { row.SetText(text); });
  // Values and axis go in before CreateDiagram, which draws from them. The chart is returned so
  // that a caller can change it further.
  const auto draw = [made](const char* name, std::vector<float> values, float from, float to) {
    auto* chart = made->FindBelow(name)->Get<BrokenLineDiagram>();
    chart->values = std::move(values);
    chart->axisYMin = from, chart->axisYMax = to;
    chart->CreateDiagram();
    return chart;
  };
  // The axis lies close around the values, 571 to 618.5; starting from 0 would flatten the curve.
  draw("curve", {571, 576, 574, 583, 588, 585, 594.2f, 599, 597, 606, 611, 618.5f}, 560, 625);
  draw("memoryCurve", {40, 55, 52, 70, 30, 64, 90}, 0, 100)->SetColor(Styles::ColorOf("memory"));
  // listLine is read only after CreateDiagram has run for this chart.
  made->FindBelow("memoryCurve")->Get<BrokenLineDiagram>()->listLine[2]->Get<Toggle>()->SetOn(true);
  // A single value is the edge case: there is no second point to draw a line to.
  draw("newUser", {60}, 0, 100);
  for (auto* bar : made->GetAllBelow<GrowBar>()) bar->Grow(0.7f);
  Pass(1);

  const char* folder = std::getenv("TESSEL_PICTURES");
  // Window and renderer are set up below this point, so an ordinary run needs neither.
  if (!folder) return;
  engine::NeedWindow();
  SceneRenderer::Install();
  const auto save = [folder](const std::string& name) {
    const Vec2 size = Stage::CanvasSize();
    const std::string path = std::string(folder) + "/" + name + ".png";
    EXPECT_TRUE(SceneRenderer::Capture({0, 0, size.x, size.y}).Save(path));
  };
  auto* list = made->Find("list")->Get<ScrollView>();
  const float room = list->content->Height() - list->Host().Height();
  // With a room of 4000, 4000 / 1800 rounds up to 3, plus 1 makes four pictures, at 0, 1800, 3600
  // and the end.
  const int screens = static_cast<int>(std::ceil(room / 1800)) + 1;
  for (int i = 0; i < screens; ++i) {
    // Position 1 is the top and 0 the bottom: 1800 of 4000 gives 0.55. The last step would give 1
    // - 5400 / 4000 = -0.35, past the end, so it is set to 0.
    list->SetPosition({0, 1 - static_cast<float>(i) * 1800 / room});
    if (i == screens - 1) list->SetPosition({0, 0});
    Frames(2);
    save("style" + std::to_string(i + 1));
  }
  CommonTextTipNode::CreateTextTip({900, 1000}, "脑力值由最近 30 天的训练算出。");
  Pass(0.3);
  save("bubble");
  // Closed, with time to go, so that the bubble isn't in the next picture.
  NodeManager::CloseNode<CommonTextTipNode>();
  Pass(0.3);
  ImageEnlargeNode::OpenImageEnlargeNode(
      BundleManager::Instance().GetSprite("Common/OtherSprite/trophy"), 900);
  Pass(0.3);
  save("enlarged");
}

}  // namespace
