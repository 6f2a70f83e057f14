/*
 * Tests the smaller controls one by one, on the stage that UiTest sets up. A test writes its
 * control as markup, has Make build it among the pages, then taps, lets time pass and looks at
 * places, texts and counters. Much of what is expected depends on time, so the order and length of
 * the Pass calls are part of each test. Places are measured from the bottom: a larger y lies
 * higher, and Top is the upper edge.
 */
#include <algorithm>

#include "engine/controls/Button.h"
#include "engine/controls/LayoutGroup.h"
#include "engine/controls/TextField.h"
#include "foundation/device/ScriptedDevice.h"
#include "tests/ui/UiTest.h"
#include "ui/BarSlide.h"
#include "ui/CommonTextTipNode.h"
#include "ui/DataContral.h"
#include "ui/ImageEnlarge.h"
#include "ui/PointerListener.h"
#include "ui/RadioButton.h"
#include "ui/ScrollRectChildCenter.h"
#include "ui/Tab.h"
#include "ui/TextNonBreakingSpace.h"
#include "ui/TextWithSprite.h"
#include "ui/TipItem.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"
#include "ui/WaitingPage.h"

namespace {

// Stands for a page that asks a server. It counts the questions and keeps the latest reply, so
// that a test can refuse it or leave it open until the time is up.
class AskingPage : public Component {
  COMPONENT(AskingPage, Component)
 public:
  int asked = 0;
  Pending reply;
  Pending Ask() {
    ++asked;
    return reply = Pending(this);
  }
};
EXPOSE(AskingPage)

class WidgetTest : public UiTest {
 protected:
  // Two frames run before the result is handed out, so that tests measure places after the layout
  // has been worked out. Null is passed on when nothing was made.
  static SceneObject* Make(const std::string& source) {
    SceneObject* made = Template::CreateFrom(source, "made", &Stage::Pages());
    if (made) Frames(2);
    return made;
  }
};

TEST_F(WidgetTest, FormsAndToastsKeepAboveTheKeyboard) {
  ScriptedDevice& device = ScriptedDevice::Use();
  // The empty 900 pushes the field to 200 + 900 = 1100 below the top, low enough for the keyboard
  // to matter. The button below it has to come into view as well, though the field is what was
  // tapped.
  SceneObject* made = Make(R"(
    <Group left="0" right="0" top="0" bottom="0">
      <ScrollView name="form" content="rows" left="0" right="0" top="200" bottom="0" clip="true">
        <With><AboveKeyboard/></With>
        <Group name="rows" width="900" top="0" layout="column" padding="0 0 0 80" fit="height">
          <Group size="900 900"/>
          <Image name="field" size="900 130">
            <With><TextField/></With><Text name="label" size="800 80"/>
          </Image>
          <Group name="button" size="900 130"/>
        </Group>
      </ScrollView>
    </Group>)");
  ASSERT_TRUE(made);
  const SceneObject &form = *made->Find("form"), &button = *made->Find("form/rows/button");
  const Rect before = form.WorldRect();
  Tap(*made->Find("form/rows/field"));
  device.keyboard = 0.5f;
  Pass(0.4);
  const float keyboard = Stage::Root().Height() / 2;
  // The form gives way at its lower edge only. If it were moved as a whole, its top would leave
  // its place.
  EXPECT_EQ(form.WorldRect().Top(), before.Top());
  EXPECT_GE(button.WorldRect().y, keyboard);
  TipManager::Toast("toast");
  // The reference is used again after the second toast, so both toasts must show in the same
  // object.
  const SceneObject& toast = *TipManager::GetCurrentShowTip()->background;
  EXPECT_GE(toast.WorldRect().y, keyboard);
  device.keyboard = 0;
  Pass(0.4);
  EXPECT_EQ(form.WorldRect(), before);

  // The next one stands in its usual place, until a sheet comes up there.
  TipManager::Toast("toast");
  EXPECT_LT(toast.WorldRect().y, keyboard);
  SceneObject* sheet =
      Make("<Image style='sheet' height='700'><Button name='any' size='900 600'/></Image>");
  EXPECT_GE(toast.WorldRect().y, sheet->WorldRect().Top());
  Device::Use(nullptr);
}

TEST_F(WidgetTest, AToastLiesBesideWhatCanBeTapped) {
  const auto place = [] {
    TipManager::Toast("toast");
    Frames(2);
    return TipManager::GetCurrentShowTip()->background->WorldRect();
  };
  const Rect usual = place();
  // The button reaches from 20 below the toast's usual lower edge to 110 above it, so the two
  // would overlap if the toast stayed.
  SceneObject* made =
      Make("<Button size='900 130' bottom='" + std::to_string(usual.y - 20) + "'/>");
  EXPECT_FALSE(place().Overlaps(made->WorldRect()));
  EXPECT_LT(std::abs(place().y - usual.y), 200);
  made->Destroy();
  // Among the rows of a list there is no better place, and what is above them is too far away.
  Make(R"(<Group left="0" right="0" bottom="0" height="1260" layout="column" spacing="20">
    <Button size="900 300"/><Button size="900 300"/><Button size="900 300"/>
    <Button size="900 300"/></Group>)");
  EXPECT_EQ(place(), usual);
}

TEST_F(WidgetTest, AToastStepsAsideAgainWhenAnotherPanelIsInFront) {
  TipManager::Toast("toast");
  Frames(2);
  const SceneObject& toast = *TipManager::GetCurrentShowTip()->background;
  const Rect usual = toast.WorldRect();
  // The template has to be in the map before OpenNode asks for it. The numbers give the lower edge
  // and the height of the row that the toast must avoid.
  const auto open = [&](const char* name, float bottom, float height) {
    templates[std::string("UIResources/Node/") + name] =
        "<Node><Image style='page'/><Button name='row' width='900' height='" +
        std::to_string(height) + "' bottom='" + std::to_string(bottom) + "'/></Node>";
    Node* panel = NodeManager::OpenNode(name);
    Frames(2);
    return panel;
  };
  const auto isBeside = [&](const Node* panel) {
    return !toast.WorldRect().Overlaps(panel->Find("row")->WorldRect());
  };
  // This row ends 40 above the toast's usual lower edge, so the toast has to rise by at least that
  // much.
  const Node* low = open("Low", usual.y - 60, 100);
  EXPECT_TRUE(isBeside(low));
  EXPECT_GT(toast.WorldRect().y, usual.y);
  // This row begins 10 above the usual upper edge. The toast, raised by 40 or more, would now lie
  // in it, while its usual place is free. When this panel closes, the lower row counts again and
  // the toast must rise once more.
  Node* high = open("High", usual.Top() + 10, 390);
  EXPECT_TRUE(isBeside(high)) << "the nearest place is below";
  EXPECT_LT(toast.WorldRect().y, usual.Top());
  high->Close();
  Frames(3);
  EXPECT_TRUE(isBeside(low));
}

TEST_F(WidgetTest, RowsAboveButtonsTellThatMoreFollows) {
  constexpr float kButtons = 320, kHint = 40;
  // The height of the rows decides where the buttons cut them. Ten heights, 180 to 234, make sure
  // that a good cut isn't there just by luck.
  for (int height = 180; height < 240; height += 6) {
    SceneObject* made = Make(R"(
      <Group left="0" right="0" top="0" bottom="0">
        <ScrollView name="view" content="rows" left="0" right="0" top="0" bottom="0">
          <With><GoesOn/></With>
          <Group name="rows" width="900" top="0" layout="column" spacing="28" padding="0 0 0 320" fit="height"/>
        </ScrollView>
      </Group>)");
    SceneObject& rows = *made->Find("view/rows");
    const auto add = [&](int count) {
      for (int i = 0; i < count; ++i)
        SceneObject::Create("row", &rows)->SetSize({900, static_cast<float>(height)});
      Pass(0.1);
    };
    // Four rows need at most 4 * 234 + 3 * 28 = 1020, plus 320 of padding. Nothing is hidden, so
    // the spacing must be left alone.
    add(4);
    EXPECT_EQ(rows.Get<LayoutGroup>()->spacing.y, 28) << "all of them can be seen";
    add(6);
    // One row has to be cut visibly: its lower edge at 280 or less and its upper edge at 360 or
    // more, 40 on either side of the line where the buttons begin.
    EXPECT_TRUE(std::ranges::any_of(rows.Children(), [&](const SceneObject* row) {
      const Rect place = row->WorldRect();
      return place.y + kHint <= kButtons && place.Top() - kHint >= kButtons;
    })) << height;
    made->Destroy();
  }
}

TEST_F(WidgetTest, TabsShowOnePageAndTheBarFollows) {
  SceneObject* made = Make(R"(
    <TabGroup size="900 500"><With><BarSlide horizontal="true" slideTime="0.2"/></With>
      <Group name="targetItems" size="900 80" top="0" layout="row">
        <Tab name="a" size="300 80"/>
        <Tab name="b" size="300 80" isOn="true"/>
        <Tab name="c" size="300 80"/>
      </Group>
      <Image name="slider" size="100 8" x="-20" y="100"/>
      <Group name="pages"><Group name="a"/><Group name="b"/><Group name="c"/></Group>
    </TabGroup>)");
  ASSERT_TRUE(made);
  const SceneObject& bar = *made->Find("slider");
  const auto shown = [&] {
    std::string names;
    for (const SceneObject* page : made->Find("pages")->Children())
      if (page->ActiveSelf()) names += page->Name();
    return names;
  };
  EXPECT_EQ(shown(), "b");
  // The x of -20 in the markup is replaced by the middle of the tab that is on, while y stays.
  // Tabs are 300 wide, so the others are at -300 and 300.
  EXPECT_EQ(bar.Position(), (Vec2{0, 100})) << "it begins under its tab";
  Tap(*made->Find("targetItems/c"));
  EXPECT_EQ(shown(), "c");
  EXPECT_EQ(made->Get<TabGroup>()->currentSelectTab->Name(), "c");
  Pass(0.3);
  EXPECT_EQ(bar.Position(), (Vec2{300, 100}));
  // A second tap on the chosen tab must not switch it off, or no page would be left.
  Tap(*made->Find("targetItems/c"));
  EXPECT_EQ(shown(), "c");

  // Without a tab the bar hides. The next choice brings it back right under its tab: no time
  // passes before the check, so it can't have slid there.
  made->Get<BarSlide>()->PlaySlide(nullptr);
  EXPECT_FALSE(bar.IsActive());
  Tap(*made->Find("targetItems/a"));
  EXPECT_TRUE(bar.IsActive());
  EXPECT_EQ(bar.Position(), (Vec2{-300, 100}));
}

TEST_F(WidgetTest, ARadioButtonTellsEverySetting) {
  SceneObject* made = Make("<Use template='Prefab/Common/RadioButton' isTrue='true'/>");
  auto* button = made->Get<RadioButton>();
  std::string told;
  // This records calls, not changes. The tap tells 0, SetValue(false) tells 0 again although it
  // was off already, and the last two steps together add a single 1.
  button->onValueChanged = Bind(button, [&](bool on) { told += on ? '1' : '0'; });
  EXPECT_TRUE(button->trueOption->ActiveSelf());
  Tap(*made);
  EXPECT_FALSE(button->trueOption->ActiveSelf());
  EXPECT_TRUE(button->falseOption->ActiveSelf());
  button->SetValue(false);
  button->SetInteractable(false);
  Tap(*made);
  EXPECT_EQ(told, "001");
}

TEST_F(WidgetTest, AButtonThatWaitsTakesOneTap) {
  SceneObject* made = Make(R"(
    <Group><Image name="btn" style="mainButton" width="400"><With><WaitingButton/></With>
      <Text name="label" style="mainLabel" text="Buy"/></Image></Group>)");
  SceneObject& object = *made->Find("btn");
  auto* button = object.Get<WaitingButton>();
  auto* label = object.GetBelow<Text>();
  auto* panel = SceneObject::Create("panel", made);
  int taps = 0;
  Pending answer;
  // The answer stays open until the test ends it, and it belongs to `panel`, so its life also ends
  // with that object.
  PointerListener::Get(button)->onClick.Add(panel, [&] {
    ++taps;
    button->WaitFor(answer = Pending(panel));
  });
  Tap(object);
  // Being made interactable must not cut the waiting short: the second tap still may not count.
  button->SetInteractable(true);  // the panel's own rules go on
  Tap(object);
  EXPECT_EQ(taps, 1);
  EXPECT_TRUE(label->IsEnabled()) << "a quick answer doesn't make it flicker";
  Pass(0.4);
  EXPECT_FALSE(label->IsEnabled());
  // Switching the object off and on must neither end the waiting nor lose the ring.
  made->SetActive(false);
  made->SetActive(true);
  Pass(0.4);
  EXPECT_TRUE(object.Find("WaitingRing"));
  answer.End();
  Pass(0.1);
  EXPECT_TRUE(label->IsEnabled());
  EXPECT_FALSE(object.Find("WaitingRing"));

  // This answer never comes. After 9 seconds a tap is still ignored, and after 10 the button is
  // free again, so the third tap counts and starts another wait.
  Tap(object);
  Pass(9);
  Tap(object);
  EXPECT_EQ(taps, 2);
  Pass(1);
  Tap(object);
  EXPECT_EQ(taps, 3) << "ten seconds are enough";
  // The third answer is still open. It goes with its owner, and the button must not stay blocked
  // for the rest of the ten seconds.
  panel->Destroy();
  EXPECT_TRUE(button->IsInteractable());
}

TEST_F(WidgetTest, TextsGrowWithTheirPictures) {
  SceneObject* made = Make(R"(<TextWithSprite size="600 100">
      <Text name="Text" left="0" right="0" top="0" height="50"/>
      <Image name="Image" size="10 10"/></TextWithSprite>)");
  auto* text = made->Get<TextWithSprite>();
  const SceneObject& picture = *made->Find("Image");
  auto sprite = std::make_shared<Sprite>();
  sprite->width = 200, sprite->height = 80;
  text->SetData("a question that needs more than one line of six hundred units", sprite);
  const float words = text->_text->PreferredHeight(600);
  EXPECT_GT(words, 80);
  // The texts take `words`, 70 is fixed space and 80 is the height of the picture, whose top
  // therefore lies words + 70 below the upper edge. Without a picture only the 70 is added.
  EXPECT_NEAR(made->Height(), words + 40 + 30 + 80, 0.01);
  EXPECT_NEAR(made->WorldRect().Top() - picture.WorldRect().Top(), words + 70, 0.01);
  text->SetData("short", nullptr);
  EXPECT_FALSE(picture.ActiveSelf());
  EXPECT_NEAR(made->Height(), text->_text->PreferredHeight(600) + 70, 0.01);

  auto* label = made->Find("Text")->Get<Text>();
  made->Find("Text")->Add<TextNonBreakingSpace>();
  label->SetText("a b  c");
  // The spaces are looked at after a frame has run. Two in a row stay two, so the length of the
  // text doesn't change.
  Frames(1);
  EXPECT_EQ(label->GetText(), "a\u00A0b\u00A0\u00A0c");
}

TEST_F(WidgetTest, PicturesOpenLargeAndZoom) {
  SceneObject* made =
      Make("<Image size='100 100'><With><ImageEnlarge commonSize='500'/></With></Image>");
  Tap(*made);
  EXPECT_FALSE(NodeManager::GetNode<ImageEnlargeNode>()) << "nothing to show";
  // The longer side becomes 500 and the other keeps the proportion: 800 by 400 is scaled by 0.625
  // to 500 by 250. Small pictures are enlarged in the same way, 64 by 64 to 500 by 500.
  const struct {
    Vec2 picture, shown;
  } cases[] = {{{800, 400}, {500, 250}}, {{300, 600}, {250, 500}}, {{64, 64}, {500, 500}}};
  for (const auto& c : cases) {
    auto sprite = std::make_shared<Sprite>();
    sprite->width = c.picture.x, sprite->height = c.picture.y;
    made->Get<Image>()->SetSprite(sprite);
    Tap(*made);
    auto* node = NodeManager::GetNode<ImageEnlargeNode>();
    ASSERT_TRUE(node);
    EXPECT_EQ(node->targetImg->Host().Size(), c.shown);
    Pass(0.3);
    const SceneObject& picture = node->targetImg->Host();
    // The fingers part from 100 to 600 units, and the scale grows by 0.5, not sixfold. Bringing
    // them together to 1 unit stops at scale 1, and the wheel below stops at 3.
    Pointers::Down(0, {200, 900});
    Pointers::Down(1, {200, 1000});
    Pointers::Move(1, {200, 1500});
    Frames(1);
    EXPECT_NEAR(picture.Scale().x, 1.5f, 0.001);
    Pointers::Move(1, {200, 901});
    Frames(1);
    EXPECT_EQ(picture.Scale(), (Vec2{1, 1}));
    Pointers::Up(0, {200, 900});
    Pointers::Up(1, {200, 901});
    Frames(1);
    EXPECT_FALSE(node->IsClosing()) << "a pinch is no tap on the ground";
    Pointers::Wheel({200, 900}, {0, 99});
    Frames(1);
    EXPECT_EQ(picture.Scale(), (Vec2{3, 3}));
    // One finger moves it as far as its edge, and closes nothing.
    Pointers::Down(0, {540, 100});
    Pointers::Move(0, {540, 400});
    Pointers::Move(0, {1600, 400});
    Pointers::Up(0, {1600, 400});
    Frames(1);
    EXPECT_FALSE(node->IsClosing());
    // At scale 3 half the width is 1.5 times what was shown. A picture 1500 wide is dragged until
    // its left edge meets the screen's at 0; one of 750 fits, so it stays in the middle at 540 -
    // 375 = 165.
    EXPECT_NEAR(picture.WorldRect().x, std::max(0.f, 540 - 1.5f * c.shown.x), 1);
    Tap({500, 100});
    Pass(0.3);
  }
}

TEST_F(WidgetTest, AMonthShowsOnlyItsDays) {
  struct Case {
    int year, month, days;
  };
  // 1900 can be divided by 100 but not by 400, so it is no leap year, while 2000 is. A month
  // outside the calendar gets 30 days.
  for (const Case& c : {Case{1900, 2, 28},
                        {2000, 2, 29},
                        {2024, 2, 29},
                        {2023, 2, 28},
                        {2023, 4, 30},
                        {2023, 12, 31},
                        {2023, 13, 30}})
    EXPECT_EQ(DataContral().UpdateDay(c.year, c.month), c.days) << c.year << "-" << c.month;

  const auto column = [](const char* type) {
    return Make(std::string("<Use template='Prefab/Common/Wheel'><With><DataContral _itemtype='") +
                type + "'/></With></Use>");
  };
  SceneObject* day = column("_day");
  ASSERT_TRUE(day);
  auto* data = day->Get<DataContral>();
  auto* wheel = day->Get<ScrollRectChildCenter>();
  data->InitItemWithType();
  wheel->SetCenter("31");
  // The days grow and shrink in turn. Asking for 31 in a shorter month has to end at its last day,
  // 28 for instance, and the row's text must agree with its name.
  for (const int days : {28, 30, 31, 29}) {
    data->ShowDayItem(days);
    wheel->SetCenter("31");
    EXPECT_EQ(wheel->currentCenter->Name(), std::to_string(days));
    Frames(2);
    EXPECT_EQ(wheel->currentCenter->Get<Text>()->GetText(), std::to_string(days));
  }

  struct Column {
    const char *type, *first, *last;
    size_t count;
  };
  // Hours run from 01 to 24, and minutes begin with 01 and end with 00, so the last row isn't the
  // largest number.
  for (const Column& c : {Column{"_year", "1900", "1969", 70},
                          {"_month", "01", "12", 12},
                          {"_hour", "01", "24", 24},
                          {"_mimute", "01", "00", 60}}) {
    auto* filled = column(c.type)->Get<DataContral>();
    // Filling a second time must replace the rows; added to the first ones they would make twice
    // the count.
    filled->InitItemWithType();
    filled->InitItemWithType();
    ASSERT_EQ(filled->textList.size(), c.count);
    EXPECT_EQ(filled->conentRect->ChildCount(), static_cast<int>(c.count));
    EXPECT_EQ(filled->textList.front()->GetText(), c.first);
    EXPECT_EQ(filled->textList.back()->GetText(), c.last);
    EXPECT_EQ(filled->textList.back()->Name(), c.last);
  }
}

TEST_F(WidgetTest, WhatIsMissingOnAPageIsAskedForUntilItIsThere) {
  SceneObject* made = Make(R"(
    <AskingPage size="900 900">
      <WaitingPage name="waiting" active="false">
        <Group name="ring"/>
        <Group name="words">
          <Image name="sign"/><Text name="reason"/><Image name="btnAgain" size="300 100"/>
        </Group>
      </WaitingPage>
    </AskingPage>)");
  ASSERT_TRUE(made);
  auto& page = *made->Get<AskingPage>();
  auto& waiting = made->Need<WaitingPage>("waiting");
  // Names what the waiting page shows at the moment, or nothing when both parts are hidden.
  const auto seen = [&] {
    return waiting.ring->IsActive() ? "ring" : waiting.words->IsActive() ? "words" : "";
  };
  // The first question goes out at once, and an answer has ten seconds. Then the words appear, and
  // asking goes on by itself without bringing the ring back.
  waiting.Start(&page, &AskingPage::Ask);
  Pass(9.5);
  EXPECT_STREQ(seen(), "ring");
  Pass(1);
  EXPECT_STREQ(seen(), "words");
  Pass(1);
  EXPECT_EQ(page.asked, 2) << "by itself";
  EXPECT_STREQ(seen(), "words");

  Tap(*waiting.btnAgain);
  EXPECT_EQ(page.asked, 3);
  EXPECT_STREQ(seen(), "ring");
  // A refusal is an answer: its reason is shown and asking by itself stops, so even 30 seconds add
  // nothing. Only the button asks again.
  page.reply.Refuse("Not for you");
  Pass(30);
  EXPECT_STREQ(seen(), "words");
  EXPECT_EQ(waiting.reason->GetText(), "Not for you");
  EXPECT_EQ(page.asked, 3) << "after a refusal";

  // The count is 4 after this tap. While the page is off it stays there, though the ten seconds
  // run out; switching it on asks at once, before another frame.
  Tap(*waiting.btnAgain);
  made->SetActive(false);
  Pass(30);
  EXPECT_EQ(page.asked, 4) << "while nobody looks";
  made->SetActive(true);
  EXPECT_EQ(page.asked, 5);
  waiting.End();
  EXPECT_STREQ(seen(), "");
  Pass(30);
  EXPECT_EQ(page.asked, 5);

  // With `true` the asking goes on as before, once now and once more within 12 seconds, but
  // neither ring nor words may show.
  waiting.Start(&page, &AskingPage::Ask, true);
  Pass(12);
  EXPECT_EQ(page.asked, 7) << "what is old is replaced unseen";
  EXPECT_STREQ(seen(), "");
}

}  // namespace
