/*
 * Builds scrolling lists, snapping wheels, carousels and paged strips from template strings, moves
 * them with simulated fingers, mouse wheel notches and direct calls, and checks where they rest
 * and what they report. The fixture's helpers make the widget and play the drag; Frames and Pass
 * then let time run, and results come from world rects or from callbacks that collect item names.
 * Items are numbered in order, so a name also tells an item's place. Many checks depend on how
 * much time has passed, so changing a frame count or a wait can change what a test proves.
 */
#include "engine/controls/Toggle.h"
#include "tests/ui/UiTest.h"
#include "ui/CombinedScrollRect.h"
#include "ui/PageView.h"
#include "ui/ScrollRectChildCenter.h"
#include "ui/ScrollRectPaged.h"

namespace {

// Lists, wheels and carousels whose items are named "1", "2" …
class StripTest : public UiTest {
 protected:
  // Returns null for source that doesn't parse. Otherwise two frames run first, so that tests
  // don't measure a list that hasn't had a frame yet.
  static SceneObject* Make(const std::string& source) {
    SceneObject* made = Template::CreateFrom(source, "made", &Stage::Pages());
    if (made) Frames(2);
    return made;
  }
  static std::string Items(int count, const std::string& attributes) {
    std::string all;
    for (int i = 1; i <= count; ++i)
      all += "<Image name='" + std::to_string(i) + "' " + attributes + "/>";
    return all;
  }
  // 300 high, rows of 100.
  ScrollRectChildCenter* Wheel(int count, const std::string& more = {}) {
    // What is passed in more lands inside With, so a component such as ScrollRectCircle sits on
    // the same object as the wheel. The moveTime of 0.2 s is what the waits of 0.3 s and more in
    // the tests have to outlast.
    SceneObject* made =
        Make("<ScrollView size='200 300'><With><ScrollRectChildCenter moveTime='0.2'/>" + more +
             "</With><Group name='content' width='200' layout='column' fit='height'>" +
             Items(count, "size='200 100'") + "</Group></ScrollView>");
    return made->Get<ScrollRectChildCenter>();
  }
  static SceneObject& Content(const Component& list) { return *list.Find("content"); }
  // How far above the middle of the view an item lies.
  static float Above(const Component& list, const char* item) {
    // Positive is up. With rows of 100, the item before the centred one gives 100 and the one
    // after it -100.
    return Content(list).Find(item)->WorldRect().Center().y - list.Host().WorldRect().Center().y;
  }
  // Moves the finger in equal steps, one a frame, and the last step lands exactly on from + way.
  // With hold it then rests for 10 frames, so it lifts without speed; without hold it leaves at
  // full speed, as a flick. The last frame lets the release take effect.
  static void Drag(Vec2 from, Vec2 way, int frames, bool hold = true) {
    Pointers::Down(0, from);
    Frames(1);
    for (int i = 1; i <= frames; ++i) {
      Pointers::Move(0, from + way * (static_cast<float>(i) / static_cast<float>(frames)));
      Frames(1);
    }
    if (hold) Frames(10);
    Pointers::Up(0, from + way);
    Frames(1);
  }
  static std::string NameOf(const Ref<SceneObject>& object) {
    // A dash stands for no centre, so that case can be compared like any name.
    return object ? object->Name() : "-";
  }
};

TEST_F(StripTest, TheNearestShownItemSnapsToTheMiddle) {
  struct Case {
    const char* name;
    float moved;  // from "3" in the middle, up
    // Each character is the name of one item to hide.
    const char* hidden;
    const char* center;
  };
  // Moved up by 51, "3" lies 51 above the middle and "4" only 49 below it, so "4" wins. At 50 both
  // are equally far and the earlier one is kept; at -50 the tie is between "2" and "3", so it is
  // "2".
  const Case cases[] = {
      {"nearer to the next", 51, "", "4"}, {"half way: the first of the two", 50, "", "3"},
      {"half way down", -50, "", "2"},     {"the nearest one is hidden", 30, "3", "4"},
      {"past the end", 900, "", "5"},      {"all hidden", 30, "12345", "-"}};
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    ScrollRectChildCenter* wheel = Wheel(5);
    wheel->SetCenter("3");
    // Checked before any time passes: SetCenter puts the item in place at once, and the glide
    // belongs to snapping.
    EXPECT_EQ(Above(*wheel, "3"), 0);
    Pass(0.3);
    SceneObject& content = Content(*wheel);
    // Shifts the content directly, without a finger, so the offset is exact and no speed is left
    // over.
    content.SetPosition(content.Position() + Vec2{0, c.moved});
    for (const char* hidden = c.hidden; *hidden; ++hidden)
      content.Find(std::string(1, *hidden))->SetActive(false);
    // Makes the wheel choose again after the shift and the hiding.
    wheel->Init();
    Pass(0.6);
    EXPECT_EQ(NameOf(wheel->currentCenter), c.center);
    if (wheel->currentCenter) EXPECT_NEAR(Above(*wheel, c.center), 0, 0.05);
    wheel->Host().Destroy();
  }
}

TEST_F(StripTest, ANotchOfTheMouseWheelTurnsOneRow) {
  ScrollRectChildCenter* wheel = Wheel(5);
  std::string arrived;
  wheel->onItemChanged.Add(wheel, [&](SceneObject& item, float distance) {
    // A distance of 0 means the item has come to rest in the middle; the others report how far off
    // they are and are left out.
    if (distance == 0) arrived += item.Name();
  });
  // Gives one notch per frame, waits for the glide to end, and returns the centre followed by
  // every arrival: "4 4" means it rests on 4 and stopped nowhere before.
  const auto turn = [&](std::initializer_list<float> notches) {
    arrived.clear();
    for (const float notch : notches) {
      Pointers::Wheel(wheel->Host().WorldRect().Center(), {0, notch});
      Frames(1);
    }
    Pass(0.5);
    return NameOf(wheel->currentCenter) + " " + arrived;
  };
  wheel->SetCenter("1");
  Pass(0.5);
  EXPECT_EQ(turn({-1}), "2 2");
  // The second notch comes while the first row is still gliding, and both count: 2 becomes 4.
  EXPECT_EQ(turn({-1, -1}), "4 4") << "on the way it passes 3";
  EXPECT_EQ(turn({1}), "3 3");
  // Parts add up: -0.8 is less than a notch, so nothing turns. The next -0.4 makes -1.2 and turns
  // one row, which shows that the rest is kept between calls.
  EXPECT_EQ(turn({-0.4f, -0.4f}), "3 ") << "a touchpad sends parts of notches";
  EXPECT_EQ(turn({-0.4f}), "4 4");
  // Three rows on from 4 would be 7; the wheel stops at the last item.
  EXPECT_EQ(turn({-3}), "5 5");
}

TEST_F(StripTest, ScriptsTurnWheelsAndHearThemAndTheFocus) {
  // Child(3) counts from zero, so the script centres item "4".
  ASSERT_TRUE(Hotfix::LoadTrusted(R"(
    local Turner = Class("Turner", "Component")
    function Turner:OnWake()
      local wheel = self.instance:Get("ScrollRectChildCenter")
      wheel.onItemChanged:Add(function(item, far)
        if far == 0 then item:SetOpacity(0.5) end
      end)
      wheel:SetCenter(wheel:Find("content"):Child(3))
      EternalGameObject.Instance().onApplicationFocusListener:Add(function(isFocus)
        if isFocus then wheel:SetCenter("2") end
      end)
    end
  )"));
  ScrollRectChildCenter* wheel = Wheel(5);
  // The type can be looked up only once the script is loaded, and OnWake needs the wheel and its
  // content, so Turner is added last.
  wheel->Host().Add(*TypeInfo::ByName("Turner"));
  Pass(0.3);
  EXPECT_EQ(NameOf(wheel->currentCenter), "4");
  // The opacity proves that the script's listener heard a distance of 0.
  EXPECT_EQ(wheel->currentCenter->Opacity(), 0.5f);
  EternalGameObject::Instance().onApplicationFocusListener(true);
  // No frame runs after the focus call, so the new centre must be set within it.
  EXPECT_EQ(NameOf(wheel->currentCenter), "2");
  Hotfix::Unload();
}

TEST_F(StripTest, AWheelFollowsTheFingerAndTellsHowFarItsItemsAre) {
  ScrollRectChildCenter* wheel = Wheel(31);
  std::map<std::string, float> far;
  std::vector<std::string> arrived;
  wheel->onItemChanged.Add(wheel, [&](SceneObject& item, float distance) {
    far[item.Name()] = distance;
    if (distance == 0) arrived.push_back(item.Name());
  });
  wheel->SetCenter("31");
  Frames(1);
  EXPECT_EQ(arrived, std::vector<std::string>{"31"});
  EXPECT_EQ(far.size(), 31u);
  // Distance is counted in rows, not units: the neighbour is 100 away and reports 1.
  EXPECT_EQ(far["30"], 1);
  wheel->SetCenter("32");
  // Neither an unknown name nor an object that isn't an item of the content may change the centre.
  wheel->SetCenter(&wheel->Host());
  EXPECT_EQ(NameOf(wheel->currentCenter), "31");

  // A short month: the list gets shorter under the selected day.
  for (const char* day : {"29", "30", "31"}) Content(*wheel).Find(day)->SetActive(false);
  Frames(1);
  EXPECT_EQ(NameOf(wheel->currentCenter), "28");
  // With its centre hidden the wheel takes the last item still shown, and is exactly on it after
  // one frame, without a glide.
  EXPECT_EQ(Above(*wheel, "28"), 0);
  wheel->SetCenter("30");
  EXPECT_EQ(NameOf(wheel->currentCenter), "28");

  // A drag holds it, also while it glides; then it snaps again.
  arrived.clear();
  const Vec2 middle = wheel->Host().WorldRect().Center();
  Drag(middle, {0, -160}, 8);
  // Three frames are 0.06 s, so the glide of 0.2 s is still under way when the finger comes down
  // again.
  Frames(3);
  Pointers::Down(0, middle);
  Pointers::Move(0, middle + Vec2{0, -30});
  // 0.4 s would be ample for the glide to end, so an empty list shows that the finger holds the
  // wheel.
  Frames(20);
  EXPECT_EQ(arrived, std::vector<std::string>{});
  Pointers::Up(0, middle);
  Pass(0.5);
  // Just one arrival: the broken-off glide must not report one of its own.
  EXPECT_EQ(arrived, std::vector<std::string>{NameOf(wheel->currentCenter)});
  // So does the mouse wheel.
  const std::string before = arrived.back();
  Pointers::Wheel(middle, {0, 1});
  Pass(1);
  EXPECT_NE(NameOf(wheel->currentCenter), before);
  EXPECT_EQ(arrived.back(), NameOf(wheel->currentCenter));
}

TEST_F(StripTest, WhoTakesARollingWheelGetsWhatTheMiddleShows) {
  ScrollRectChildCenter* wheel = Wheel(31);
  wheel->SetCenter("3");
  Pass(0.3);
  // 120 a frame and no hold, so the wheel is still rolling fast five frames after the release.
  Drag(wheel->Host().WorldRect().Center(), {0, 600}, 5, false);
  Frames(5);
  EXPECT_EQ(NameOf(wheel->currentCenter), "3") << "it rolls";
  // Takes the item now nearest the middle without waiting for the roll to end. It can be at most
  // half a row, 50, away, and the time that follows must not change the choice.
  wheel->Settle();
  const std::string taken = NameOf(wheel->currentCenter);
  EXPECT_NE(taken, "3");
  EXPECT_LE(std::abs(Above(*wheel, taken.c_str())), 50);
  Pass(0.5);
  EXPECT_EQ(NameOf(wheel->currentCenter), taken);
}

TEST_F(StripTest, AnEndlessWheelGoesRound) {
  ScrollRectChildCenter* wheel = Wheel(12, "<ScrollRectCircle/>");
  wheel->SetCenter("1");
  // The items are reordered around the centre: 7 to 12 come before "1" and 2 to 6 after it, which
  // puts "1" at index 6.
  EXPECT_EQ(Content(*wheel).Child(6)->Name(), "1");
  EXPECT_EQ(Above(*wheel, "12"), 100);
  const Vec2 middle = wheel->Host().WorldRect().Center();
  // Three rounds, in both directions: the items keep their order around the middle.
  for (const float way : {400.0f, -400.0f}) {
    for (int i = 0; i < 9; ++i) {
      // Nine drags of 400 make 3600, three times the 12 rows of 100, before any rolling is added.
      Drag(middle, {0, way}, 8, false);
      Pass(2);
      ASSERT_TRUE(wheel->currentCenter);
      const int center = std::stoi(wheel->currentCenter->Name());
      EXPECT_NEAR(Above(*wheel, std::to_string(center).c_str()), 0, 0.05);
      // The remainder closes the ring: after 12 comes 12 % 12 + 1 = 1.
      EXPECT_NEAR(Above(*wheel, std::to_string(center % 12 + 1).c_str()), -100, 0.1);
    }
  }
  // At rest nothing is drawn anew.
  Stage::Drawing().any = false;
  // A wheel that kept moving or reordering its items at rest would set the flag again.
  Frames(10);
  EXPECT_FALSE(Stage::Drawing().any);
  // Three items are too few.
  wheel = Wheel(3, "<ScrollRectCircle/>");
  Drag(middle, {0, 400}, 8, false);
  Pass(1);
  // Three rows of 100 just fill the view of 300, so there is no spare item to bring round and the
  // order stays.
  EXPECT_EQ(Content(*wheel).Child(0)->Name(), "1");
}

TEST_F(StripTest, OnePullAsksForOnePage) {
  SceneObject* made = Make(
      "<ScrollRectPaged size='1000 1000'><Group name='content' width='1000' layout='column' "
      "fit='height'>" +
      Items(12, "size='1000 100'") + "</Group></ScrollRectPaged>");
  auto* list = made->Get<ScrollRectPaged>();
  std::string hints;
  // The second action is called with whether a page would load; only changes are noted, so the
  // length of a drag doesn't matter to hints.
  list->SetActions(Say("page"), Bind(list, [&](bool loads) {
                     if (hints.empty() || hints.back() != (loads ? '1' : '0'))
                       hints += loads ? '1' : '0';
                   }));
  // Position 0 is the lower end, where pulling further up asks for the next page.
  list->SetPosition({0, 0});
  const Vec2 middle = made->WorldRect().Center();
  Drag(middle, {0, 100}, 10);
  EXPECT_EQ(heard, Heard{}) << "not far enough";
  Pass(1);
  Drag(middle, {0, 450}, 10);
  EXPECT_EQ(heard, Heard{"page"});
  // 0 from the short pull, 1 once the long one has gone far enough, 0 again after the release.
  EXPECT_EQ(hints, "010");
  Pass(1);
  Drag(middle, {0, 450}, 10);
  EXPECT_EQ(heard, Heard{"page"}) << "the page has not come yet";
  list->PageLoadComplete();
  Pass(1);
  Drag(middle, {0, -300}, 10);
  EXPECT_EQ(heard, Heard{"page"}) << "another way";
  list->SetPosition({0, 0});
  Drag(middle, {0, 450}, 10);
  EXPECT_EQ(heard, (Heard{"page", "page"}));
  // A page that never came is asked for again, one that was closed in between, too.
  Pass(10);
  // No PageLoadComplete came after the second request, yet ten seconds later a pull asks again.
  Drag(middle, {0, 450}, 10);
  EXPECT_EQ(heard.size(), 3u);
  auto* panel = SceneObject::Create("Panel", made);
  // Ties the wait to the panel: pulls ask for nothing while it exists, and once it is destroyed
  // they do again, also without PageLoadComplete.
  list->WaitFor(Pending(panel));
  Pass(1);
  Drag(middle, {0, 450}, 10);
  EXPECT_EQ(heard.size(), 3u);
  panel->Destroy();
  heard.clear();
  // Pulled and taken back.
  Pass(1);
  Pointers::Down(0, middle);
  // Goes far enough at 450 but is back at 20 before the finger lifts; the distance at the release
  // decides.
  for (const float y : {30, 450, 20}) {
    Pointers::Move(0, middle + Vec2{0, y});
    Frames(2);
  }
  Pointers::Up(0, middle);
  Frames(2);
  EXPECT_EQ(heard.size(), 0u);
  Drag(middle, {0, 450}, 10);
  EXPECT_EQ(heard.size(), 1u);
}

TEST_F(StripTest, ACarouselTakesOnePanelAtATime) {
  struct Case {
    const char* name;
    const char* from;
    float way;
    int frames;  // of 0.02 s
    bool hold;
    const char* to;
  };
  // Panels are 1000 wide. A slow drag turns when it passes half, so 300 stays and 700 goes. A
  // flick of 100 in 4 frames, 0.08 s, turns on speed alone, and one of 700 still moves a single
  // panel.
  const Case cases[] = {{"a short slow drag", "2", -300, 20, true, "2"},
                        {"a long slow drag", "2", -700, 20, true, "3"},
                        {"a flick", "2", -100, 4, false, "3"},
                        {"a flick back", "2", 100, 4, false, "1"},
                        {"a flick over more than half a panel", "1", -700, 6, false, "2"},
                        {"the last one that is shown stays", "4", -100, 4, false, "4"}};
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    SceneObject* made = Make(
        "<PanelScrollRectCenter size='1000 600' horizontal='true' speed='4'>"
        "<Group name='content' left='0' height='600' layout='row' fit='width'>" +
        Items(5, "size='1000 600'") + "</Group></PanelScrollRectCenter>");
    auto* carousel = made->Get<PanelScrollRectCenter>();
    // Leaves "4" as the last panel shown, which the final case needs.
    Content(*carousel).Find("5")->SetActive(false);
    std::vector<std::string> current;
    carousel->onItemChanged.Add(carousel, [&](SceneObject& it) { current.push_back(it.Name()); });
    carousel->SetCenter(Content(*carousel).Find(c.from), false);
    const Vec2 middle = made->WorldRect().Center();
    Drag(middle, {c.way, 0}, c.frames, c.hold);
    EXPECT_EQ(current.back(), c.to) << "told when it sets off";
    // The index counts from 0, the names from 1.
    EXPECT_EQ(carousel->currentIndex, std::stoi(c.to) - 1);
    Pass(0.3);
    EXPECT_NEAR(Content(*carousel).Find(c.to)->WorldRect().Center().x, middle.x, 0.05);
    made->Destroy();
  }
}

TEST_F(StripTest, ACarouselGoesOnByItselfAndRound) {
  SceneObject* made = Make(
      "<PanelScrollRectCenter size='1000 600' horizontal='true' isAutoLoop='true' isCircle='true' "
      "loopTimeSpace='2'><Group name='content' left='0' height='600' layout='row' fit='width'>" +
      Items(3, "size='1000 600'") + "</Group></PanelScrollRectCenter>");
  auto* carousel = made->Get<PanelScrollRectCenter>();
  std::string current;
  carousel->onItemChanged.Add(carousel, [&](SceneObject& it) { current += it.Name(); });
  Pass(8.2);
  // One turn every 2 s makes four in 8 s: from 1 to 2, 3, round to 1, and 2. The extra 0.2 s keeps
  // the fourth clear of the limit.
  EXPECT_EQ(current, "2312");
  const Vec2 middle = made->WorldRect().Center();
  for (int i = 0; i < 4; ++i) {
    Drag(middle, {120, 0}, 4, false);
    Pass(0.5);
  }
  // The flicks go back through 1, 3, 2, 1. They take about 2.5 s together, longer than one
  // interval, so a drag has to start the wait anew or an automatic turn would slip in.
  EXPECT_EQ(current, "23121321");
  // Nothing left to show.
  for (SceneObject* panel : Content(*carousel).Children()) panel->SetActive(false);
  // More than two intervals with every panel hidden: the timer must find nothing to show and
  // report nothing.
  Pass(5);
  Content(*carousel).DestroyChildren();
  EXPECT_FALSE(carousel->SetCenter(nullptr, false));
  Pass(5);
  EXPECT_EQ(current, "23121321");
}

TEST_F(StripTest, ADragGoesToTheOneThatMovesThatWay) {
  SceneObject* made = Make(
      "<CombinedPanelScrollRect size='1000 600' horizontal='true'>"
      "<Group name='content' left='0' height='600' layout='row' fit='width'>"
      "<ScrollView name='a' size='1000 600'><Group name='content' width='1000' layout='column' "
      "fit='height'>" +
      Items(9, "size='1000 200'") +
      "</Group></ScrollView><Image name='b' size='1000 600'/></Group></CombinedPanelScrollRect>");
  SceneObject& strip = *made->Find("content");
  const SceneObject& rows = *strip.Find("a/content");
  const Vec2 middle = made->WorldRect().Center();
  const float x = strip.Position().x, y = rows.Position().y;
  // Mostly upward, so the list inside takes the drag and the strip must not move at all, despite
  // the 50 sideways.
  Drag(middle, {-50, 300}, 10);
  EXPECT_EQ(strip.Position().x, x);
  EXPECT_GT(rows.Position().y, y + 200);
  // Lets the rows come to rest, so that the position noted next is final.
  Pass(1);
  const float scrolled = rows.Position().y;
  // Mostly sideways and over half a panel: now the strip turns by 1000 and the rows stay where
  // they were.
  Drag(middle, {-700, 300}, 10);
  Pass(1);
  EXPECT_EQ(rows.Position().y, scrolled);
  EXPECT_NEAR(strip.Position().x, x - 1000, 0.1);

  // A list that lies beside its carousel.
  SceneObject* beside = Make(
      "<CombinedChildScrollRect size='1000 200'><Group name='content' width='1000' layout='column' "
      "fit='height'>" +
      Items(3, "size='1000 200'") + "</Group></CombinedChildScrollRect>");
  // This list isn't inside the carousel, so it has to be told where to pass its sideways drags.
  beside->Get<CombinedChildScrollRect>()->panelScrollRect = made->Get<PanelScrollRectCenter>();
  Drag(beside->WorldRect().Center(), {700, 0}, 10);
  Pass(1);
  EXPECT_NEAR(strip.Position().x, x, 0.1);
}

TEST_F(StripTest, PagesRestOneByOneAndSwitchTheirDots) {
  SceneObject* made = Make(
      "<ScrollView size='1000 600' horizontal='true' vertical='false'><With><PageView/></With>"
      "<Group name='content' left='0' height='600' layout='row' fit='width'>" +
      Items(3, "size='1000 600'") +
      "</Group><ToggleGroup name='toggleList'><Toggle name='a'/><Toggle name='b'/><Toggle "
      "name='c'/></ToggleGroup></ScrollView>");
  auto* pages = made->Get<PageView>();
  std::string told;
  pages->OnPageChanged = Bind(pages, [&](int index) { told += std::to_string(index); });
  const Vec2 middle{made->WorldRect().Center().x, made->WorldRect().y + 20};
  for (const float way : {-700.f, -300.f, -700.f, -700.f, 700.f}) {
    Drag(middle, {way, 0}, 10);
    Pass(0.5);
  }
  // From page 0: -700 goes to 1, -300 falls short, -700 goes to 2, the next -700 has nowhere to
  // go, and 700 returns to 1. Only real changes are told.
  EXPECT_EQ(told, "121");
  // Page 1 of 0 to 2 lies half way along, and its dot is the second toggle.
  EXPECT_NEAR(made->Get<ScrollView>()->Position().x, 0.5f, 0.001);
  EXPECT_EQ(made->Find("toggleList")->Get<ToggleGroup>()->Current()->Name(), "b");
}

}  // namespace
