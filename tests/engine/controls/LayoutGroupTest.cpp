/*
 * Checks how layout groups place, stretch and size their children, and how a change deep inside
 * travels out to the groups around it. The tests build trees of groups and plain children, change
 * a size, a text or a switch, and read sizes straight away without running a frame, so the layout
 * has to be settled by the time it is read. Tests with texts use the fonts of the machine and
 * therefore allow small tolerances.
 */
#include "engine/controls/LayoutGroup.h"
#include "engine/text/Text.h"
#include "tests/engine/StageTest.h"
#include "tests/engine/SystemFonts.h"

namespace engine {
namespace {

using Direction = LayoutGroup::Direction;
using Align = LayoutGroup::Align;

class LayoutGroupTest : public StageTest {
 protected:
  // Fields set on the group afterwards are plain writes, made here before its children are added
  // or followed by a call of Changed.
  static LayoutGroup* Group(Direction direction, Vec2 size, SceneObject* parent = &Stage::Pages()) {
    SceneObject* object = SceneObject::Create("group", parent);
    object->SetSize(size);
    auto* group = object->Add<LayoutGroup>();
    group->direction = direction;
    return group;
  }
  static SceneObject* Child(LayoutGroup* group, Vec2 size) {
    SceneObject* child = SceneObject::Create("child", &group->Host());
    child->SetSize(size);
    return child;
  }
  // The children's boxes from the group's upper left corner: "x,y wxh", hidden ones left out.
  static std::string Places(const LayoutGroup* group) {
    // Stage heights count upwards from the pivot, while the text counts downwards from the group's
    // top. So a child's upper edge, its position plus the top of its own box, is taken from the
    // group's top.
    std::string text;
    const Rect outer = group->Host().LocalRect();
    for (const SceneObject* child : group->Host().Children()) {
      if (!child->ActiveSelf()) continue;
      const Rect box = child->LocalRect();
      const Vec2 at = child->Position();
      char part[80];
      std::snprintf(part, sizeof part, "%g,%g %gx%g|", at.x + box.x - outer.x,
                    outer.Top() - at.y - box.Top(), box.width, box.height);
      text += part;
    }
    return text;
  }
};

TEST_F(LayoutGroupTest, PlacesChildrenAsItsSettingsSay) {
  struct Case {
    const char* what;
    std::function<void(LayoutGroup&)> set;
    const char* places;
  };
  // In a box of 400 x 300 with children of 100x50, 60x80 and 40x20.
  const Case cases[] = {
      {"row", [](auto& g) { g.direction = Direction::Row; }, "0,0 100x50|100,0 60x80|160,0 40x20|"},
      {"row, padded and spaced",
       [](auto& g) {
         g.direction = Direction::Row;
         // The 99 is the gap between lines and must not show in a row: 5 + 100 + 10 = 115 and 115
         // + 60 + 10 = 185.
         g.spacing = {10, 99};
         g.left = 5, g.top = 7;
       },
       "5,7 100x50|115,7 60x80|185,7 40x20|"},
      {"row, centred across, at its end",
       [](auto& g) {
         g.direction = Direction::Row;
         // The children are 200 long together, so they begin at 400 - 200. Across, a child of 50
         // lies at (300 - 50) / 2 = 125.
         g.align = Align::End, g.crossAlign = Align::Center;
       },
       "200,125 100x50|300,110 60x80|360,140 40x20|"},
      {"row, stretched, the second grows",
       [](auto& g) {
         g.direction = Direction::Row;
         g.stretch = true, g.bottom = 100;
         // The growing child gets what the others leave, 400 - 100 - 40 = 260, and all are
         // stretched to 300 - 100 = 200.
         g.Host().Child(1)->SetGrow(1);
       },
       "0,0 100x200|100,0 260x200|360,0 40x200|"},
      {"column", [](auto& g) { g.direction = Direction::Column; },
       "0,0 100x50|0,50 60x80|0,130 40x20|"},
      {"row, the first pinned on both sides along it",
       [](auto& g) {
         g.direction = Direction::Row;
         // Its share of the row is 400 - 60 - 40 = 300. The pins take 10 and 20 from that, which
         // leaves 270, and the next child still begins at 300.
         g.Host().Child(0)->Pin(10, 20, NAN, NAN);
       },
       "10,0 270x50|300,0 60x80|360,0 40x20|"},
      {"column, the second pinned to both sides",
       [](auto& g) {
         g.direction = Direction::Column;
         g.left = 10;
         // The pins count from inside the padding: x is 10 + 30, and the width is 390 - 30 - 20 =
         // 340. Along the column the child keeps its turn.
         g.Host().Child(1)->Pin(30, 20, NAN, NAN);
       },
       "10,0 100x50|40,50 340x80|10,130 40x20|"},
      {"column, hidden and left out ones",
       [](auto& g) {
         g.direction = Direction::Column;
         g.Host().Child(0)->SetActive(false);
         // A child left out of the layout follows its own pins, 1 from the left and 2 from the
         // top, and takes no room, so the third child comes first.
         g.Host().Child(1)->SetIgnoresLayout(true);
         g.Host().Child(1)->Pin(1, NAN, 2, NAN);
       },
       "1,2 60x80|0,0 40x20|"},
      {"grid, as many columns as fit",
       [](auto& g) {
         g.direction = Direction::Grid;
         // Two cells and a gap fill the box exactly: 190 + 20 + 190 = 400. An exact fit must still
         // count as two columns.
         g.cell = {190, 90}, g.spacing = {20, 10};
       },
       "0,0 190x90|210,0 190x90|0,100 190x90|"},
      {"grid of two rows, by columns",
       [](auto& g) {
         g.direction = Direction::Grid;
         // Filling goes down before it goes right, so the second child is below the first and the
         // third opens a new column.
         g.cell = {50, 60}, g.rows = 2, g.byColumns = true;
       },
       "0,0 50x60|0,60 50x60|50,0 50x60|"},
      {"grid of two columns that share the breadth, in the middle",
       [](auto& g) {
         g.direction = Direction::Grid;
         g.cell = {50, 50}, g.columns = 2, g.spacing = {20, 0};
         // The columns share the breadth, (400 - 20) / 2 = 190 instead of 50. Two lines of 50 in a
         // height of 300 leave 100 above them.
         g.stretch = true, g.crossAlign = Align::Center;
       },
       "0,100 190x50|210,100 190x50|0,150 190x50|"},
      {"grid whose first child takes what is left over",
       [](auto& g) {
         g.direction = Direction::Grid;
         g.cell = {90, 50}, g.columns = 2, g.spacing = {20, 10};
         // The first child spans both columns, 90 + 20 + 90 = 200, and the other two fill the next
         // line.
         g.wideFirst = true;
       },
       "0,0 200x50|0,60 90x50|110,60 90x50|"},
      {"grid that is larger than its box, centred",
       [](auto& g) {
         g.direction = Direction::Grid;
         // Three cells need 600 of 400, so half of the excess, 100, hangs out on the left.
         g.cell = {200, 100}, g.columns = 3, g.align = Align::Center;
       },
       "-100,0 200x100|100,0 200x100|300,0 200x100|"},
  };
  for (const Case& c : cases) {
    LayoutGroup* group = Group(Direction::None, {400, 300});
    for (const Vec2 size : {Vec2{100, 50}, {60, 80}, {40, 20}}) Child(group, size);
    c.set(*group);
    // The fields were written directly, so the group learns of them here.
    group->Changed();
    EXPECT_EQ(Places(group), c.places) << c.what;
  }
}

TEST_F(LayoutGroupTest, FitsToItsContentThroughAllLevels) {
  LayoutGroup* list = Group(Direction::Column, {600, 0});
  list->fitHeight = list->stretch = true;
  list->spacing = {0, 10}, list->top = list->bottom = 20;
  LayoutGroup* last = nullptr;
  for (int i = 0; i < 3; ++i) {
    LayoutGroup* row = last = Group(Direction::Row, {10, 0}, &list->Host());
    row->fitHeight = true;
    Child(row, {50, 40});
    Child(row, {50, 30})->SetGrow(1);
  }
  // Three rows as high as their highest child, two gaps and the padding: 3 * 40 + 2 * 10 + 2 * 20
  // = 180.
  EXPECT_EQ(list->Host().Size(), (Vec2{600, 180}));
  EXPECT_EQ(Places(list), "0,20 600x40|0,70 600x40|0,120 600x40|");
  EXPECT_EQ(Places(last), "0,0 50x40|50,0 550x30|");
  last->Host().Child(0)->SetHeight(100);
  // The last row grows from 40 to 100, and the list, two levels above the changed child, grows by
  // the same 60.
  EXPECT_EQ(list->Host().Height(), 240);
  last->SetActive(false);
  // With the hidden row goes its gap as well: 20 + 40 + 10 + 40 + 20 = 130.
  EXPECT_EQ(list->Host().Height(), 130);
  list->Host().DestroyChildren();
  // An empty list is as high as its padding.
  EXPECT_EQ(list->Host().Height(), 40);

  // A bubble around its widest line, within limits.
  LayoutGroup* bubble = Group(Direction::Column, {1, 1});
  bubble->fitWidth = bubble->fitHeight = bubble->stretch = true;
  // The 0 in the largest size sets no limit: the bubble still gets its height of 30.
  bubble->minSize = {120, 0}, bubble->maxSize = {300, 0};
  LayoutGroup* line = Group(Direction::Row, {0, 30}, &bubble->Host());
  SceneObject* word = Child(line, {80, 30});
  // Pairs of a word's width and the bubble's: 80 is raised to 120, 200 stays, 500 is cut to 300.
  for (const auto& [width, whole] : {std::pair(80.f, 120.f), {200, 200}, {500, 300}}) {
    word->SetWidth(width);
    EXPECT_EQ(bubble->Host().Size(), (Vec2{whole, 30})) << width;
  }
}

TEST_F(LayoutGroupTest, TextsWrapAtTheWidthTheyGet) {
  UseSystemFonts();
  const auto text = [](LayoutGroup* group, const char* words) {
    Text* made = Child(group, {0, 0})->Add<Text>();  // as large as its words
    made->SetText(words);
    return made;
  };
  LayoutGroup* card = Group(Direction::Column, {400, 0});
  card->fitHeight = card->stretch = true;
  Text* words = text(card, "再来");
  const float line = card->Host().Height();
  EXPECT_GT(line, 38);
  EXPECT_EQ(words->Host().Width(), 400);
  words->SetText("再来一局，看看今天能不能超过昨天的自己，再来一局，看看今天能不能");
  // At a width of 400 the sentence takes four lines; at 2000 it fits into one.
  EXPECT_NEAR(card->Host().Height(), 4 * line, 4);
  card->Host().SetWidth(2000);
  EXPECT_FLOAT_EQ(card->Host().Height(), line);

  // A chat bubble: as wide as its words up to a limit, then higher.
  LayoutGroup* bubble = Group(Direction::Column, {0, 0});
  bubble->fitWidth = bubble->fitHeight = bubble->stretch = true;
  bubble->maxSize = {300, 0};
  bubble->left = bubble->right = 20;
  Text* said = text(bubble, "你好");
  // Two characters of about 38 and a padding of 20 on both sides.
  EXPECT_NEAR(bubble->Host().Width(), 2 * 38 + 40, 1);
  EXPECT_FLOAT_EQ(bubble->Host().Height(), line);
  said->SetText("你好你好你好你好你好");
  // Ten characters need about 380, but 300 less the padding leaves 260, so they break into two
  // lines.
  EXPECT_EQ(bubble->Host().Width(), 300);
  EXPECT_NEAR(bubble->Host().Height(), 2 * line, 2);
  said->SetText("好");
  // The bubble must also shrink again and not hold on to its earlier width.
  EXPECT_NEAR(bubble->Host().Width(), 38 + 40, 1);
}

TEST_F(LayoutGroupTest, ATextThatGrowsIsAsHighAsItsWords) {
  UseSystemFonts();
  const auto column = [](float grow) {
    LayoutGroup* card = Group(Direction::Column, {400, 0});
    card->fitHeight = card->stretch = true;
    // The growing child starts with a height of 10, which must not remain in the result once the
    // text knows its width.
    SceneObject* child = Child(card, {100, grow > 0 ? 10.f : 0});
    child->SetGrow(grow);
    child->Add<Text>()->SetText("再来一局，看看今天能不能超过昨天的自己，再来一局，看看今天能不能");
    return &card->Host();
  };
  SceneObject *grown = column(1), *plain = column(0);
  EXPECT_GT(grown->Height(), 150);
  for (const float width : {400.f, 300.f, 500.f}) {
    grown->SetWidth(width);
    plain->SetWidth(width);
    EXPECT_EQ(grown->Height(), plain->Height()) << width;
    // The column has no height to share out beyond the text's own, so the child fills the card
    // exactly.
    EXPECT_EQ(grown->Child(0)->Size(), grown->Size()) << width;
  }

  LayoutGroup* row = Group(Direction::Row, {800, 0});
  SceneObject* child = Child(row, {0, 0});
  child->SetGrow(1);
  child->Add<Text>()->SetText("再来一局，看看今天能不能超过昨天的自己，再来一局，看看今天能不能");
  const float before = child->Height();
  row->Host().SetWidth(300);
  // The child's width comes from growing in the row, so narrowing the row must wrap the text anew.
  EXPECT_GT(child->Height(), before * 2);
}

// Two that always find something to change in each other.
class Restless : public Layout {
  COMPONENT(Restless, Layout)
 public:
  SceneObject* other = nullptr;
  // Arranging one asks for the layout of the other, so the requests have no end of their own.
  void Arrange() override { other->RequestLayout(); }
};
EXPOSE(Restless)

TEST_F(LayoutGroupTest, LayoutsThatNeverSettleAreNamed) {
  SceneObject* above = SceneObject::Create("above", &Stage::Pages());
  SceneObject* below = SceneObject::Create("below", above);
  above->Add<Restless>()->other = below;
  below->Add<Restless>()->other = above;
  std::string told;
  Log::SetListener([&](Log::Level, std::string_view text) { told += text; });
  above->RequestLayout();
  // This has to return although the two go on asking.
  Stage::SettleLayouts();
  // The listener writes to a local string by reference, so it must be gone before the test ends.
  Log::SetListener({});
  EXPECT_NE(told.find("above"), told.npos) << told;
}

TEST_F(LayoutGroupTest, DeepNestsFollowTheirInnermostContent) {
  LayoutGroup* outer = Group(Direction::Column, {0, 0});
  LayoutGroup* inner = outer;
  for (int depth = 0; depth < 30; ++depth) {
    if (depth > 0)
      inner = Group(depth % 2 ? Direction::Row : Direction::Column, {0, 0}, &inner->Host());
    inner->fitWidth = inner->fitHeight = true;
    inner->left = inner->top = 1;
  }
  SceneObject* child = Child(inner, {50, 40});
  // Each of the 30 levels adds 1 on the left and 1 at the top: 50 + 30 and 40 + 30.
  EXPECT_EQ(outer->Host().Size(), (Vec2{80, 70}));
  child->SetSize({60, 20});
  EXPECT_EQ(outer->Host().Size(), (Vec2{90, 50}));
  EXPECT_EQ(child->WorldRect().Right(), outer->Host().WorldRect().Right());
  inner->SetActive(false);
  // The innermost group no longer counts, which leaves the padding of the 29 around it.
  EXPECT_EQ(outer->Host().Size(), (Vec2{29, 29}));
}

TEST_F(LayoutGroupTest, ALongListIsRightWhenFirstRead) {
  LayoutGroup* list = Group(Direction::Column, {1000, 0});
  list->fitHeight = list->stretch = true;
  for (int i = 0; i < 500; ++i) {
    LayoutGroup* row = Group(Direction::Row, {0, 100}, &list->Host());
    for (int k = 0; k < 4; ++k) Child(row, {100, 80});
    row->Host().Child(1)->SetGrow(1);
  }
  EXPECT_EQ(list->Host().Height(), 50000);
  // The growing child gets 1000 - 3 * 100 = 700, so the last one spans 900 to 1000. Its centre at
  // 950 is 450 right of the row's centre.
  EXPECT_EQ(list->Host().Child(499)->Child(3)->Position().x, 450);
}

}  // namespace
}  // namespace engine
