
/*
 * Tests how XML templates become scene objects with components, and how mistakes in them are
 * reported. The fixture feeds templates and tables from a map instead of files and loads a few
 * styles; Make then builds an object below the page layer, and CheckSource returns the faults of a
 * source as text. Small components, Row and Panel, have fields of many kinds, to show how
 * attributes, child elements and references fill them.
 */
#include "engine/draw/Image.h"
#include "engine/template/Assets.h"
#include "engine/template/Styles.h"
#include "engine/text/Text.h"
#include "tests/engine/StageTest.h"
#include "tests/engine/SystemFonts.h"

namespace game9 {

// Has the name of a component outside of this room.
class Row : public engine::Component {
  COMPONENT(Row, Component)
 public:
  int stars = 0;
};
EXPOSE(Row, stars)

}  // namespace game9

namespace {

using namespace engine;

class Row : public Component {
  COMPONENT(Row, Component)
 public:
  // A field looks for an object of its own name unless the template names another. A Ref must find
  // one, or the template is at fault; an Optional may stay empty when the template says nothing
  // about it.
  Ref<Text> title;
  Optional<Image> icon;
  Ref<Component> owner;
  // Counts the calls of Changed, so that a test can tell whether it came exactly once.
  int told = 0;
  void Changed() override { ++told; }
};
EXPOSE(Row, title, icon, owner)

struct Step {
  // A record is no component: it has no object of its own and is written as an element inside the
  // list that holds it.
  RECORD(Step)
  Ref<SceneObject> target;
  float time = 0;
  std::vector<int> ways;
};
EXPOSE_RECORD(Step, target, time, ways)

class Panel : public Component {
  COMPONENT(Panel, Component)
 public:
  Ref<Row> first;
  Optional<SceneObject> extra;
  // Filled from the children of the object called "rows", skipping those without a Row.
  std::vector<Ref<Row>> rows;
  std::vector<Step> steps;
  Touch mode = Touch::Normal;
  Color tint;
  bool isOpen = false;
  Text::Align side = Text::Align::Left;
};
EXPOSE(Panel, first, extra, rows, steps, mode, tint, isOpen, side)

class TemplateTest : public StageTest {
 protected:
  void SetUp() override {
    StageTest::SetUp();
    Assets::Current().templateSource = [this](std::string_view path) {
      // Counts the reads, which shows whether a template is kept once it is known.
      ++read_;
      // An unknown path gives an empty text, which the faults test expects to count as a missing
      // template or table.
      return sources_[std::string(path)];
    };
    // "title" builds on "soft", so it brings a color that it doesn't mention itself.
    Template::LoadStyles(R"(<Styles>
      <Style name="soft" color="#6D7396"/>
      <Style name="title" style="soft" fontSize="52" bold="true"/>
      <Style name="box" size="200 100" radius="8"/>
    </Styles>)");
  }
  void TearDown() override {
    // Templates and styles are kept beyond one creation, and the next test must not find them.
    Template::ForgetAll();
    // The callback uses this fixture, so it has to be gone before the fixture is.
    Assets::Current() = {};
    StageTest::TearDown();
  }
  SceneObject* Make(const std::string& source) {
    // "made" is the name under which faults in this source are reported.
    return Template::CreateFrom(source, "made", &Stage::Pages());
  }
  std::map<std::string, std::string> sources_;
  int read_ = 0;
};

// The ^ looks upwards: the owner is the component that the row is placed under. Used alone, the
// row has none and can't be made.
const char* const kRow = R"(
  <Row owner="^">
    <Image name="icon" size="10 10"/>
    <Text name="title" size="100 40" text="one"/>
  </Row>)";

TEST_F(TemplateTest, PlacesAreThoseOfThePlayAreaSeenFromTheEdges) {
  // The play area is 1080 by 1920 and y grows upwards. Without edges an object is centred: (1080 -
  // 100) / 2 is 490. A top of 20 gives 1920 - 20 - 50 = 1850, and left with right gives the width,
  // 1080 - 10 - 20 = 1050. x and y are added at the end: 1080 - 10 - 100 - 5 = 965. A column of
  // 880 is centred first, so its left edge is at 100 and left='10' means 110.
  const struct {
    const char* attributes;
    Rect expected;
  } cases[] = {
      {"size='100 50'", {490, 935, 100, 50}},
      {"size='100 50' left='10' top='20'", {10, 1850, 100, 50}},
      {"left='10' right='20' height='50' bottom='5'", {10, 5, 1050, 50}},
      {"left='0' right='0' top='0' bottom='0'", {0, 0, 1080, 1920}},
      {"size='100 50' right='10' x='-5' y='7'", {965, 942, 100, 50}},
      {"size='100 50' left='10' top='20' pivot='0 1'", {10, 1850, 100, 50}},
      {"size='100 50' left='10' top='20' column='880'", {110, 1850, 100, 50}},
      {"size='100 50' scale='2'", {440, 910, 200, 100}},
      {"size='100 50' angles='90'", {515, 910, 50, 100}},
      {"style='box' width='300'", {390, 910, 300, 100}},
      {"style='box' size='50'", {515, 935, 50, 50}},
  };
  for (const auto& c : cases) {
    const SceneObject* made = Make("<Image " + std::string(c.attributes) + "/>");
    ASSERT_TRUE(made) << c.attributes;
    // The rectangle as seen on the stage: scaling doubles it, and a turn by 90 degrees swaps its
    // sides. The pivot must not move an object that is placed by its edges.
    const Rect rect = made->WorldRect();
    EXPECT_NEAR(rect.x, c.expected.x, 0.01f) << c.attributes;
    EXPECT_NEAR(rect.y, c.expected.y, 0.01f) << c.attributes;
    EXPECT_NEAR(rect.width, c.expected.width, 0.01f) << c.attributes;
    EXPECT_NEAR(rect.height, c.expected.height, 0.01f) << c.attributes;
  }
  // A group with neither size nor content fills its parent.
  EXPECT_EQ(Make("<Group/>")->Size(), (Vec2{1080, 1920}));
}

TEST_F(TemplateTest, WithoutASizeTheContentCounts) {
  UseSystemFonts();
  SceneObject* list = Make(R"(
    <Group layout="column" padding="10 20 30 40" spacing="5" align="start stretch">
      <Group name="row" layout="row" spacing="8" align="center">
        <Image name="a" size="50 80"/>
        <Image name="b" size="70 20"/>
      </Group>
      <Text name="text" fontSize="30" text="some words"/>
      <Image name="free" size="900 900" ignoresLayout="true"/>
    </Group>)");
  auto* text = list->Find("text")->Get<Text>();
  const float height = text->PreferredHeight(1000);
  // The first two paddings belong to the width, the last two to the height. The row needs 50 + 8 +
  // 70 = 128, and the wider of row and text decides. The free image of 900 must not count.
  EXPECT_EQ(list->Width(), 10 + std::max(128.f, std::ceil(text->PreferredWidth())) + 20);
  // The row is as high as its tallest picture, 80, and the spacing of 5 occurs once, between the
  // two children.
  EXPECT_EQ(list->Height(), 30 + 80 + 5 + std::ceil(height) + 40);
  EXPECT_EQ(list->Find("row/b")->WorldRect().Center().y,
            list->Find("row/a")->WorldRect().Center().y);
  text->SetText("many more words than before");
  // The size must follow a new text at once, without a frame between.
  EXPECT_EQ(list->Width(), 10 + std::ceil(text->PreferredWidth()) + 20);

  const SceneObject* bubble =
      Make("<Text fontSize='30' text='one seventeen three' maxSize='170 0'/>");
  // No wider than the longest word, which stands alone.
  EXPECT_LT(bubble->Width(), 160);
  EXPECT_GT(bubble->Width(), 120);
  // More than one and a half times the height of a single line proves that the text was broken.
  EXPECT_GT(bubble->Height(), height * 1.5f);
}

TEST_F(TemplateTest, ReferencesFindTheirObjects) {
  sources_["Prefab/Row"] = kRow;
  // Two objects are called "first", one of them deeper and without a Row; "b" also occurs twice,
  // so the step gives a path to say which one it means.
  SceneObject* made = Make(R"(
    <Panel mode="Opaque" tint="#FF000080" isOpen="true" side="Right">
      <steps>
        <Step target="list/b" time="0.5" ways="1 2 3"/>
        <Step target="first"/>
      </steps>
      <Group name="deep"><Group name="first"/></Group>
      <Use name="first" template="Prefab/Row" opacity="0.5"/>
      <Group name="rows">
        <Use name="a" template="Prefab/Row"/>
        <Image name="line"/>
        <Use name="b" template="Prefab/Row"/>
      </Group>
      <Group name="list"><Group name="b"/></Group>
    </Panel>)");
  ASSERT_TRUE(made);
  // Used for the original and for its copy, so every expected object is looked up from the one
  // passed in.
  const auto check = [](const SceneObject& object) {
    auto* panel = object.Get<Panel>();
    EXPECT_EQ(&panel->first->Host(), object.Find("first"));  // the nearest one
    EXPECT_EQ(panel->first->Host().Opacity(), 0.5f);
    EXPECT_EQ(panel->first->owner.Get(), panel);
    EXPECT_EQ(panel->first->title->GetText(), "one");
    // Told once, although several fields were set.
    EXPECT_EQ(panel->first->told, 1);
    EXPECT_FALSE(panel->extra);
    // The image between the two rows has no Row and is left out.
    ASSERT_EQ(panel->rows.size(), 2u);
    EXPECT_EQ(panel->rows[1]->icon->Host().Path(), object.Path() + "/rows/b/icon");
    ASSERT_EQ(panel->steps.size(), 2u);
    EXPECT_EQ(panel->steps[0].target.Get(), object.Find("list/b"));
    EXPECT_EQ(panel->steps[0].time, 0.5f);
    EXPECT_EQ(panel->steps[0].ways, (std::vector{1, 2, 3}));
    EXPECT_EQ(panel->mode, Touch::Opaque);
    EXPECT_EQ(panel->tint.a, 128 / 255.f);
    EXPECT_EQ(panel->side, Text::Align::Right);
    EXPECT_TRUE(panel->isOpen);
  };
  check(*made);
  SceneObject* copy = made->Clone(&Stage::Pages());
  // Destroyed before the copy is checked, since a reference that still led to the original would
  // then fail.
  made->Destroy();
  check(*copy);
}

TEST_F(TemplateTest, StylesGiveWhatAnElementLeavesOut) {
  // What the element says itself wins over its style: 40 and red instead of 52 and the color from
  // "soft".
  const auto* text = Make("<Text style='title' color='#FF0000' fontSize='40'/>")->Get<Text>();
  EXPECT_EQ(text->FontSize(), 40);
  EXPECT_EQ(text->GetColor(), (Color{1, 0, 0, 1}));
  // Replaces "soft" alone. "title" must still be there and take the new blue through it.
  Template::LoadStyles("<Styles><Style name='soft' color='#0000FF'/></Styles>");
  text = Make("<Text style='title'/>")->Get<Text>();
  EXPECT_EQ(text->FontSize(), 52);
  EXPECT_EQ(text->GetColor(), (Color{0, 0, 1, 1}));
  EXPECT_EQ(Styles::ColorOf("title"), (Color{0, 0, 1, 1}));
}

TEST_F(TemplateTest, TablesMakeTheirRows) {
  sources_["Prefab/Row"] = kRow;
  // Each entry makes one row. A key is the field's place within the template, such as
  // "title/text", and "name" names the row itself. An empty value changes nothing, so the second
  // row keeps the template's "one".
  sources_["Shop/Goods"] = R"([{"name":"tea","title/text":"Tea","title/style":"title"},
                               {"name":"nuts","title/text":"","icon/size":"30 20"}])";
  // The panel's "first" points at a row that exists only once the table has been read.
  const char* const shop =
      "<Panel first='tea'><Group name='rows' layout='column'>"
      "<Use template='Prefab/Row' table='Shop/Goods' height='80'/></Group></Panel>";
  const auto& rows = Make(shop)->Get<Panel>()->rows;
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0]->title->GetText(), "Tea");
  EXPECT_EQ(rows[0]->title->FontSize(), 52);
  EXPECT_EQ(rows[1]->title->GetText(), "one");
  EXPECT_EQ(rows[1]->icon->Host().Size(), (Vec2{30, 20}));
  // An attribute at the place of use holds for the rows of the table too.
  EXPECT_EQ(rows[1]->Host().Size().y, 80);
  // A misspelt key must be reported under the table's name, not silently ignored.
  sources_["Shop/Goods"] = R"([{"titel/text":"Tea"}])";
  EXPECT_EQ(Template::CheckSource("<Group><Use template='Prefab/Row' table='Shop/Goods'/></Group>",
                                  "made"),
            std::vector<std::string>{"made:1: 'Shop/Goods' names 'titel', which no row has"});
}

TEST_F(TemplateTest, SourcesAreReadOnceAndGamesHaveTypesOfTheirOwn) {
  // Both Row classes are written alike in a template. "Game9" in the path selects the one from the
  // namespace game9, the only one with stars.
  sources_["UIResources/Page/Game9Page/Prefab/Stars"] = "<Row stars='3'/>";
  for (int i = 0; i < 3; ++i) {
    SceneObject* made =
        Template::Create("UIResources/Page/Game9Page/Prefab/Stars", &Stage::Pages());
    // The object is named after the last part of the path.
    EXPECT_EQ(made->Name(), "Stars");
    EXPECT_EQ(made->Get<game9::Row>()->stars, 3);
  }
  // Three objects were made, but the source was asked for once.
  EXPECT_EQ(read_, 1);
}

TEST_F(TemplateTest, FaultsNameLineAndReasonAndMakeNothing) {
  sources_["Loop"] = "<Group><Use template='Loop'/></Group>";
  sources_["Prefab/Row"] = kRow;
  const struct {
    const char* source;
    std::vector<std::string> faults;
  } cases[] = {
      {"<Group>\n<Image></Group>", {"made:2: Start-end tags mismatch"}},
      {"", {"made:1: No document element found"}},
      {"<Group>\n\n<Imago/>\n<Text colour='#FFFFFF'/></Group>",
       {"made:3: there is no component 'Imago'", "made:4: Text has no field 'colour'"}},
      {"<Text fontSize='big' align='Middle' left='a'/>",
       {"made:1: left: 'a' is not a number", "made:1: fontSize: 'big' is not a number",
        "made:1: align: 'Middle' is none of Left, Center, Right"}},
      {"<Text style='huge'/>", {"made:1: there is no style 'huge'"}},
      {"<Panel/>", {"made:1: Panel needs 'first': no object below has that name"}},
      {"<Panel><Group name='first'/></Panel>", {"made:1: 'first' has no Row"}},
      {"<Panel extra='gone'><Use name='first' template='Prefab/Row'/></Panel>",
       {"made:1: Panel needs 'gone': no object below has that name"}},
      {"<Panel first='b'><Group name='extra'/><Group name='extra'/>"
       "<Use name='b' template='Prefab/Row'/></Panel>",
       {"made:1: 'extra' is meant by Panel, but two objects on one level have that name"}},
      {"<Panel first='b' steps='1'><steps><Step speed='1' target='b'/></steps>"
       "<Use name='b' template='Prefab/Row'/></Panel>",
       {"made:1: 'steps' is a list: write it as an element", "made:1: Step has no field 'speed'"}},
      {"<Use template='Loop'/>", {"Loop:1: 'Loop' uses itself"}},
      {"<Group>\n<Use template='Prefab/Row' left='a' colour='red'/></Group>",
       {"made:2: left: 'a' is not a number", "made:2: Row has no field 'colour'"}},
      {"<Use template='None'/>", {"made:1: there is no template 'None'"}},
      {"<Group><Use template='None' table='No'/></Group>", {"made:1: there is no table 'No'"}},
      {"<Image><With><Text/></With></Image>",
       {"made:1: one object can't show both a picture and a text, or two of them"}},
  };
  // Checking and making must agree: whatever has a fault yields no object at all.
  for (const auto& c : cases) {
    EXPECT_EQ(Template::CheckSource(c.source, "made"), c.faults) << c.source;
    EXPECT_FALSE(Make(c.source)) << c.source;
  }
  // Such deep nesting has to end in one fault; working through it by recursion could exhaust the
  // stack.
  std::string deep;
  for (int i = 0; i < 100000; ++i) deep += "<Group>";
  for (int i = 0; i < 100000; ++i) deep += "</Group>";
  EXPECT_EQ(Template::CheckSource(deep, "made").size(), 1u);
  // Only the place where it is used can tell whether there is an owner.
  EXPECT_EQ(Template::CheckSource(kRow, "made"), std::vector<std::string>());
  EXPECT_TRUE(Make(kRow) == nullptr);
  // Nothing half made may be left on the stage by all the failed attempts.
  EXPECT_EQ(Stage::Pages().ChildCount(), 0);
}

TEST_F(TemplateTest, CheckFindsPicturesAndTextsThatAreMissing) {
  Assets::Current().sprite = [](std::string_view) { return nullptr; };
  // An unknown id comes back unchanged, and that is how a missing text is recognised: "1" gives
  // "One", but "2" gives "2".
  Assets::Current().text = [](std::string_view id) { return std::string(id == "1" ? "One" : id); };
  EXPECT_EQ(Template::CheckSource("<Group><Image sprite='a/b'/><Text textId='1'/>"
                                  "<Text textId='2'/></Group>",
                                  "made"),
            (std::vector<std::string>{"made:1: there is no picture 'a/b'",
                                      "made:1: there is no text '2'"}));
}

}  // namespace
