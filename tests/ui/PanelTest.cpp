/*
 * Opens panels, pop-up windows, tips and the loading overlay from small templates, drives them
 * with simulated taps, back keys and passing time, and checks what is left. The test panels write
 * each step of their life to one log, the fixture's list of heard words, and the actions passed to
 * tips write there too, so most tests compare an order of events rather than a state alone. Time
 * moves only when a test passes it, so the tests pick moments inside or after the animations of
 * 0.2 seconds that the templates ask for.
 */
#include "tests/engine/Offscreen.h"
#include "tests/ui/UiTest.h"
#include "ui/CommonAnimation.h"
#include "ui/LoadingPnl.h"
#include "ui/PointerListener.h"
#include "ui/PopUp.h"
#include "ui/TipItem.h"
#include "ui/UIEvents.h"
#include "ui/UISwitchAnimation.h"
#include "ui/UIUtils.h"

namespace {

// Points to the log of the running fixture. Panels are made by name from templates, so a test has
// no constructor through which to hand them the log; SetUp has to set this before the first panel
// opens.
Heard* said = nullptr;
// The step in which a TellNode closes itself, such as "open". SetUp empties it, so that a choice
// made by one test does not reach the next.
std::string closesIn;

// Tells each step of its life, and may end it in one.
class TellNode : public Node {
  COMPONENT(TellNode, Node)
 public:
  bool isMain = false;
  // Logs first and closes afterwards, so the step stands before the "close" it causes. "close"
  // itself must not be chosen as the step: Close logs through here and would call itself without
  // end.
  void Say(const char* what) {
    said->push_back(Name() + " " + what);
    if (closesIn == what) Close(true);
  }
  // The base class goes first, here and in Open, so a panel that closes itself in this step has
  // its base part already set up.
  void Init() override {
    Node::Init();
    Say("init");
  }
  void Open() override {
    Node::Open();
    Say("open");
  }
  void RequestData() override { Say("request"); }
  void ExitAnimationEndAction() override { Say("exit"); }
  // Logged before the base class acts, because a close that waits for nothing destroys the panel
  // inside that call, and "destroy" would then come first.
  void Close(bool isActiveClose) override {
    Say("close");
    Node::Close(isActiveClose);
  }
  void OnDestroy() override {
    Node::OnDestroy();
    Say("destroy");
  }
  bool IsMainPanel() const override { return isMain; }
};
// Makes the field an attribute that a template can set, as the one for Main does.
EXPOSE(TellNode, isMain)

// Is opened by rooms that know only its name.
struct Prize {
  int coins = 0;
};
class PrizeNode : public Node {
  COMPONENT(PrizeNode, Node)
 public:
  static void OpenNode(std::string_view title, Action taken) {
    said->push_back(std::string(title));
    taken();
  }
  static void OpenPrizeNode(TipType type, const Prize* prize) {
    // Writes -1 where no prize came, which tells a null pointer from a prize of no coins: Prize{5}
    // gives "0 5" and nullptr gives "0 -1" for a ChooseTip.
    said->push_back(std::to_string(static_cast<int>(type)) + " " +
                    std::to_string(prize ? prize->coins : -1));
  }
  // Not static, yet exposed: it gives NodeManager::Open a name that exists but can't be called
  // without a panel.
  void Take() {}
};
EXPOSE(PrizeNode, OpenNode, OpenPrizeNode, Take)

constexpr const char* kSliding = R"(
<TellNode isRespondDeviceKeyboard="true">
  <With><UISwitchAnimation enterAnimationType="MoveFromRight" enterAnimationTime="0.2"
                           exitAnimationType="MoveFromRight" exitAnimationTime="0.2"/></With>
  <Image name="btnClose" size="1080 200" top="0"/>
  <Image name="window" left="0" right="0" top="300" bottom="300" active="false">
    <With><PopUp/>
      <CommonAnimation scale="true" scaleList="0 1" scaleTime="0.2"/></With>
  </Image>
</TellNode>)";

// Provides two families of panels: A and B slide for 0.2 seconds and hold a window, while Still,
// Quick and Main have no animation and so come and go at once.
class PanelTest : public UiTest {
 protected:
  void SetUp() override {
    said = &heard;
    // The variable is global, so it outlives the fixture that set it.
    closesIn.clear();
    for (const char* name : {"A", "B"})
      templates[std::string("UIResources/Node/") + name] = kSliding;
    for (const char* name : {"Still", "Quick"})
      templates[std::string("UIResources/Node/") + name] =
          "<TellNode isRespondDeviceKeyboard=\"true\"/>";
    // Differs from Still in isMain alone, which TellNode hands on through IsMainPanel; the back
    // key test depends on it.
    templates["UIResources/Node/Main"] =
        "<TellNode isRespondDeviceKeyboard=\"true\" isMain=\"true\"/>";
    UiTest::SetUp();
  }
  // Drops the returned panel, which suits tests that look at the log or find the panel by name
  // later.
  static void Open(const char* name) { NodeManager::OpenNode(name); }
};

// The panel's close button fills the whole screen, so a tap that gets through closes it wherever
// it lands.
TEST_F(PanelTest, TheSecondHalfOfADoubleTapPressesNothingThatHasJustOpened) {
  templates["UIResources/Node/Opened"] =
      R"(<Node><Image name="btnClose" left="0" right="0" top="0" bottom="0"/></Node>)";
  Page* page = PageManager::Instance().currentPage.Get();
  PointerListener::Get(page)->onClick.Add(page, [] { Open("Opened"); });
  const auto isOpen = [] { return NodeManager::GetNode("Opened") != nullptr; };
  Tap({540, 960});
  Pass(0.15);
  // Comes 0.15 seconds after the first tap and about 22 units from it (20 across, 10 down), so it
  // counts as the second half of a double tap and must not reach the new close button.
  Tap({560, 950});
  EXPECT_TRUE(isOpen());
  // Elsewhere at once, and there as soon as it can be meant.
  Tap({200, 960});
  EXPECT_FALSE(isOpen());
  Pass(0.3);
  Tap({540, 960});
  // After 0.4 seconds a tap on the very same spot counts as one that is meant.
  Pass(0.4);
  Tap({540, 960});
  EXPECT_FALSE(isOpen());
}

TEST_F(PanelTest, AnotherFingerOpensNothingBelowAPanelThatComes) {
  Page* page = PageManager::Instance().currentPage.Get();
  const Vec2 places[] = {{240, 960}, {840, 960}};
  for (const int i : {0, 1}) {
    SceneObject* button = SceneObject::Create("button", &page->Host());
    button->SetSize({200, 200});
    button->SetWorldPosition(places[i]);
    PointerListener::Get(button)->onClick.Add(page, [i] { Open(i ? "B" : "A"); });
  }
  // Both fingers are down before either is lifted. Lifting the first opens A, and lifting the
  // second, though it began on a button of its own, must not open B.
  for (const int i : {0, 1}) Pointers::Down(i, places[i]);
  Frames(2);
  for (const int i : {0, 1}) Pointers::Up(i, places[i]);
  Frames(2);
  // A is still sliding in, so a fresh tap on the page below it is held off as well.
  Tap(places[1]);
  EXPECT_EQ(heard, (Heard{"A init", "A open"}));
  Pass(0.3);
  heard.clear();
  Tap(places[1]);  // this panel leaves the page free
  EXPECT_EQ(heard, (Heard{"B init", "B open"}));
}

TEST_F(PanelTest, CloseAndReopenDuringBothAnimations) {
  Open("A");
  // A Ref turns false once its object is destroyed, which lets the test tell a panel that is
  // leaving from one that is gone.
  const Ref<Node> first = NodeManager::GetNode("A");
  Pass(0.1);
  Open("A");  // still entering: it is handed out as it is
  EXPECT_EQ(heard, (Heard{"A init", "A open"}));
  heard.clear();

  // A close waits for the animation; a second tap reaches neither the panel nor what is below it.
  Tap(*first->btnClose);
  EXPECT_TRUE(first->IsClosing());
  // A closing panel leaves the lookup and the history at once, although its object lives on until
  // it has slid out.
  EXPECT_EQ(NodeManager::GetNode("A"), nullptr);
  EXPECT_TRUE(NodeManager::nodeHistory.empty());
  Pass(0.1);
  EXPECT_TRUE(first);
  Tap(*first->btnClose);
  EXPECT_EQ(heard, Heard{"A close"});

  // Opened again while it leaves, there is a new one, and only the old one vanishes.
  Open("A");
  const Ref<Node> second = NodeManager::GetNode("A");
  EXPECT_NE(second, first);
  // Long enough for the old panel to finish coming and going and for the new one to arrive.
  Pass(0.5);
  EXPECT_FALSE(first);
  EXPECT_TRUE(second);
  EXPECT_EQ(NodeManager::currentNode, second);
  // Both panels log as "A". The exit and destroy belong to the old one, which never requested data
  // because it was closed while entering; the request at the end is the new one's, made when its
  // slide was over.
  EXPECT_EQ(heard, (Heard{"A close", "A init", "A open", "A exit", "A destroy", "A request"}));
  heard.clear();

  // A passive close waits for nothing.
  second->Close(false);
  // Gone within the call: there is no exit step in the log, although the panel has an exit
  // animation.
  EXPECT_FALSE(second);
  EXPECT_EQ(heard, (Heard{"A close", "A destroy"}));
}

TEST_F(PanelTest, APanelMayCloseItselfInEveryStep) {
  struct Case {
    const char* step;
    // What is expected of a panel with a slide and of one without. They differ for "request"
    // alone: there the sliding panel has an exit animation to finish, so "exit" comes before
    // "destroy".
    Heard sliding, still;
  };
  // A panel closed in init is not opened any more, and one closed in open requests no data.
  const Case cases[] = {
      {"init", {"init", "close", "destroy"}, {"init", "close", "destroy"}},
      {"open", {"init", "open", "close", "destroy"}, {"init", "open", "close", "destroy"}},
      {"request",
       {"init", "open", "request", "close", "exit", "destroy"},
       {"init", "open", "request", "close", "destroy"}}};
  for (const Case& c : cases)
    for (const std::string name : {"A", "Still"}) {
      SCOPED_TRACE(name + " in " + c.step);
      heard.clear();
      closesIn = c.step;
      const Ref<Node> panel = NodeManager::OpenNode(name);
      // Closed in init or open, the panel is destroyed before OpenNode returns. For "request" the
      // two kinds differ at this point: A is still sliding in, while Still has already requested
      // and closed. So nothing is checked here.
      if (c.step != std::string("request")) EXPECT_FALSE(panel) << "nothing is to be seen of it";
      // Covers 0.2 seconds of entering and 0.2 of leaving for a panel that closes itself in its
      // request.
      Pass(0.5);
      Heard expected;
      for (const std::string& step : name == "A" ? c.sliding : c.still)
        expected.push_back(name + " " + step);
      EXPECT_EQ(heard, expected);
      // A panel that closed itself halfway through opening must not be left behind as the last one
      // or in the history.
      EXPECT_EQ(NodeManager::GetLastNode(), nullptr);
      EXPECT_TRUE(NodeManager::nodeHistory.empty());
    }
}

TEST_F(PanelTest, WindowsComeBackWhole) {
  templates["UIResources/Node/Tabs"] = R"(
<Node><Group name="tab">
  <Image name="a" active="false"><With><PopUp/>
    <CommonAnimation scale="true" scaleList="0.8 1" scaleTime="0.2"/></With></Image>
  <Image name="b" active="false"><With><SecondaryWindow/>
    <UISwitchAnimation enterAnimationType="Zoom" enterAnimationTime="0.2"
                       exitAnimationType="MoveFromDown" exitAnimationTime="0.2"/></With></Image>
</Group></Node>)";
  SceneObject& tab = *NodeManager::OpenNode("Tabs")->Find("tab");
  for (const char* name : {"a", "b"}) {
    SCOPED_TRACE(name);
    // Window b carries a SecondaryWindow, which is reached as a PopUp too, so both kinds go
    // through the same steps.
    auto* window = tab.Find(name)->Get<PopUp>();
    // Checks everything that a broken-off animation could leave halfway: a changes its scale,
    // while b zooms in and moves out downwards, so its position counts as well.
    const auto isWhole = [&] {
      const SceneObject& it = window->Host();
      return it.IsActive() && it.Scale() == Vec2{1, 1} && it.Position() == Vec2{} &&
             it.Opacity() == 1;
    };
    window->Open();
    window->Close();  // it has hardly begun
    Pass(0.5);
    EXPECT_FALSE(window->IsActive());
    window->Open();
    Pass(0.3);
    window->Close();
    // Halfway through the exit of 0.2 seconds, so the window is shrunk or shifted when it is
    // opened again.
    Pass(0.1);
    window->Open();
    Pass(0.3);
    EXPECT_TRUE(isWhole()) << "opened again on its way out";
    window->Close();
    Pass(0.1);
    // Hiding a parent breaks the animation off. A close under way must then count as done, or the
    // window would stand there half closed when the tab is shown again.
    tab.SetActive(false);
    tab.SetActive(true);
    EXPECT_FALSE(window->IsActive()) << "its tab was left while it closed";
    window->Open();
    Pass(0.1);
    // The same during opening, with the opposite outcome: the window was wanted, so it must end up
    // open and in its full shape.
    tab.SetActive(false);
    tab.SetActive(true);
    Pass(0.3);
    EXPECT_TRUE(isWhole()) << "its tab was left while it opened";
    window->Close();
    Pass(0.3);
  }
}

TEST_F(PanelTest, APanelThatReplacesAnother) {
  Open("A");
  Pass(0.3);
  // The last two arguments ask for the current panel to be replaced. A has to stay until B has
  // covered it, so it is still found right after the call and gone once the 0.2 seconds are over.
  NodeManager::OpenNode("B", NodeManager::DefaultNodeDirectoryPath, true, true);
  EXPECT_NE(NodeManager::GetNode("A"), nullptr);
  Pass(0.3);
  EXPECT_EQ(NodeManager::GetNode("A"), nullptr);
  EXPECT_EQ(NodeManager::currentNode, NodeManager::GetNode("B"));
  // Opened once more in the same way, it does not replace itself.
  NodeManager::OpenNode("B", NodeManager::DefaultNodeDirectoryPath, true, true);
  Pass(0.3);
  ASSERT_NE(NodeManager::GetNode("B"), nullptr);

  Open("Still");
  EXPECT_EQ(NodeManager::currentNode, NodeManager::GetNode("Still"));
  // Closing the front panel makes the one below it current again.
  NodeManager::CloseNode("Still");
  EXPECT_EQ(NodeManager::currentNode, NodeManager::GetNode("B"));
  // A missing template gives null and not an empty panel.
  EXPECT_EQ(NodeManager::OpenNode("Missing"), nullptr);

  // A template without a class of its own gets the one, perhaps a script's, that has its name.
  templates["UIResources/Node/TellNode"] = "<Group/>";
  EXPECT_NE(NodeManager::OpenNode<TellNode>(), nullptr);
  templates["UIResources/Node/NoClass"] = "<Group/>";
  // Neither the tag nor the file name leads to a panel class here, so nothing is opened.
  EXPECT_EQ(NodeManager::OpenNode("NoClass"), nullptr);
}

TEST_F(PanelTest, PanelsThatReplaceEachOtherQuickly) {
  const auto replace = [](const char* name) {
    NodeManager::OpenNode(name, NodeManager::DefaultNodeDirectoryPath, true, true);
  };
  // Joins the names of the panels below the page manager in the order of the tree, so a test sees
  // both who is left and who lies above whom.
  const auto open = [] {
    std::string names;
    for (const Node* node : PageManager::Instance().Host().GetAllBelow<Node>())
      names += node->Name() + " ";
    return names;
  };
  Open("Still");
  replace("A");
  Pass(0.1);
  Open("Quick");  // opened while the other one slides in, it is none of its business
  Pass(0.3);
  // A was to replace Still and does so on arrival. Quick came later and stays, although it was the
  // current panel by then.
  EXPECT_EQ(open(), "A Quick ");

  replace("B");
  Pass(0.1);
  // Still has no animation, so it has arrived as soon as it opens. B goes at once, and so does
  // Quick, which B was about to replace.
  replace("Still");  // there before the one below it has arrived
  EXPECT_EQ(open(), "A Still ");
  Pass(0.3);
  EXPECT_EQ(open(), "A Still ");

  replace("B");
  Pass(0.1);
  // B was going to remove Still on arrival. Asking for Still again calls that off and puts it in
  // front of B.
  Open("Still");  // asked for again
  Pass(0.3);
  EXPECT_EQ(open(), "A B Still ");

  // What runs above all pages keeps its place.
  NodeManager::DontDestroyAtChangePage(NodeManager::GetNode("Still"));
  // Clears the page but not Still, which no longer belongs to it. The next panel then has to come
  // in below Still and must not take it for the one to replace.
  PageManager::Instance().currentPage->Host().DestroyChildren();
  replace("Quick");
  EXPECT_EQ(open(), "Quick Still ");
}

TEST_F(PanelTest, WhatClosesEndsWithAStoppedAnimation) {
  templates["UIResources/Node/Window"] = R"(
<Node><Group name="window" active="false"><With><SecondaryWindow/>
  <UISwitchAnimation enterAnimationType="Zoom" enterAnimationTime="0.2"
                     exitAnimationType="Zoom" exitAnimationTime="0.2"/></With></Group></Node>)";
  using Way = std::function<void(SceneObject&)>;
  // A panel or window can be stopped through its switch animation or through the CommonAnimation
  // beside it, and the latter can also be cleared. A close that waits for the end of the animation
  // must be carried out in each case.
  const Way ways[] = {[](SceneObject& it) { it.Get<UISwitchAnimation>()->Stop(); },
                      [](SceneObject& it) { it.Get<CommonAnimation>()->Stop(); },
                      [](SceneObject& it) { it.Get<CommonAnimation>()->Clear(); }};
  NodeManager::OpenNode("Window");
  auto* window = NodeManager::GetNode("Window")->Find<PopUp>("window");
  for (const Way& stop : ways)
    for (const double enteredFor : {0.1, 0.5}) {  // on its way in the close still waits
      Open("A");
      const Ref<Node> panel = NodeManager::GetNode("A");
      window->Open();
      Pass(enteredFor);
      panel->Close();
      window->Close();
      Pass(0.1);
      stop(panel->Host());
      stop(window->Host());
      Pass(0.1);
      EXPECT_FALSE(panel);
      EXPECT_FALSE(window->IsActive());
    }

  // The same for windows that their key frames move.
  Open("A");
  Pass(0.3);
  window = NodeManager::GetNode("A")->Find<PopUp>("window");
  window->Open();
  Pass(0.3);
  window->Close();
  window->Get<CommonAnimation>()->Stop();
  Pass(0.1);
  EXPECT_FALSE(window->IsActive());
}

TEST_F(PanelTest, OtherRoomsOpenAPanelWithArguments) {
  // A bare class name leads to its static OpenNode; a name after a dot picks another static
  // method. The arguments are passed on in order, and Prize{5} arrives as a pointer to a Prize.
  NodeManager::Open("PrizeNode", "well done", Say("taken"));
  NodeManager::Open("PrizeNode.OpenPrizeNode", TipType::ChooseTip, Prize{5});
  NodeManager::Open("PrizeNode.OpenPrizeNode", TipType::ChooseTip, nullptr);
  EXPECT_EQ(heard, (Heard{"well done", "taken", "0 5", "0 -1"}));

  std::string log;
  engine::Log::SetListener([&](auto, std::string_view text) { log += text; });
  // Takes the log and empties it in one go, so each check sees just what was written since the
  // last one.
  const auto logged = [&](const char* text) {
    return std::exchange(log, "").find(text) != std::string::npos;
  };
  NodeManager::Open("NowhereNode");
  EXPECT_TRUE(logged("NowhereNode"));
  // Three ways to have nothing to call: no exposed opener, an exposed method that is not static,
  // and a name that does not exist.
  for (const char* opener : {"TellNode", "PrizeNode.Take", "PrizeNode.Lose"}) {
    NodeManager::Open(opener);
    EXPECT_TRUE(logged("exposes no static")) << opener;
  }
  NodeManager::Open("PrizeNode", "an argument is missing");
  EXPECT_TRUE(logged("Open(PrizeNode)"));
  // The listener refers to the local log, so it has to be taken off before the test returns.
  engine::Log::SetListener({});
}

TEST_F(PanelTest, AHiddenPageHoldsNothingUp) {
  // Nothing is animated on a hidden page. A step that waited for the end of a slide would never
  // come, so the data is requested within the opening call and the close destroys at once.
  PageManager::Instance().currentPage->SetActive(false);
  Open("A");
  EXPECT_EQ(heard, (Heard{"A init", "A open", "A request"}));
  const Ref<Node> panel = NodeManager::GetNode("A");
  panel->Close();
  EXPECT_FALSE(panel);
}

TEST_F(PanelTest, PagesTakeTheirPanelsWithThem) {
  for (const char* name : {"One", "Two"})
    templates[std::string("UIResources/Page/Folder/") + name] = "<Page/>";
  PageManager& pages = PageManager::Instance();
  Open("A");
  Open("Still");
  // Detaches this panel from the page, so of the two open ones A alone goes with it.
  NodeManager::DontDestroyAtChangePage(NodeManager::GetNode("Still"));
  // The page change takes this tip away without an answer from the user, so its action must not
  // run.
  TipManager::OpenTip(TipType::AlertTip, "text", 0, Say("never"));
  std::vector<std::string> music;
  UIEvents::pageMusic.Add(
      &pages, [&music](const std::string& name, const std::string&) { music.push_back(name); });
  pages.OpenPage("Folder/One");
  // Opening the page that is already open neither starts its music again nor adds it to the
  // history a second time.
  pages.OpenPage("Folder/One");
  EXPECT_EQ(music, Heard{"One"}) << "it begins with the page, not again";
  EXPECT_EQ(TipManager::GetCurrentShowTip(), nullptr);
  EXPECT_EQ(NodeManager::GetNode("A"), nullptr);
  EXPECT_NE(NodeManager::GetNode("Still"), nullptr);
  EXPECT_TRUE(NodeManager::nodeHistory.empty());
  EXPECT_EQ(pages.currentPage->Name(), "One");
  // A page that can't be found leaves the current one standing.
  EXPECT_EQ(pages.OpenPage("Missing"), nullptr);
  EXPECT_EQ(pages.currentPage->Name(), "One");
  EXPECT_EQ(PageManager::pageHistory, (Heard{"TestPage", "One"}));
  pages.OpenLastPage();
  EXPECT_EQ(PageManager::pageHistory, Heard{"TestPage"});
  EXPECT_EQ(std::count(heard.begin(), heard.end(), "never"), 0);
}

TEST_F(PanelTest, TheBackKeyClosesWhatIsInFront) {
  int quits = 0;
  UIEvents::quit.Add(&Stage::Lasting(), [&] { ++quits; });
  Open("Main");
  Open("A");
  Open("Still");  // a banner that stays above all pages keeps nothing from the key
  // With both this and the next line the banner is in front but takes no part in the back key,
  // which must go on to the panels below.
  NodeManager::GetNode("Still")->isRespondDeviceKeyboard = false;
  NodeManager::DontDestroyAtChangePage(NodeManager::GetNode("Still"));
  Pass(0.3);
  auto* window = NodeManager::GetNode("A")->Find<PopUp>("window");
  window->Open();
  Pass(0.3);
  TipManager::OpenTip(TipType::ChooseTip, "text", 0, Say("sure"), Say("cancel"));
  heard.clear();

  PressBack();
  EXPECT_EQ(heard, Heard{"cancel"});
  TipManager::OpenTip(TipType::SimpleTip, "a toast holds nothing up", 60);
  // The toast is on top but does not use up the key, so this press starts closing the window, and
  // the next one must not go on to panel A.
  PressBack();
  PressBack();  // nothing while the window closes
  EXPECT_TRUE(window->IsActive());
  Pass(0.3);
  EXPECT_FALSE(window->IsActive());
  EXPECT_EQ(heard, Heard{"cancel"});
  PressBack();
  // Swallowed while A slides out; otherwise it would reach the main panel and ask about quitting.
  PressBack();
  EXPECT_EQ(heard, (Heard{"cancel", "A close"}));
  Pass(0.3);

  // The main panel asks first, and forgets the question with its hint.
  PressBack();
  // Outlasts the hint, so the next press asks anew and does not count as the second one.
  Pass(3.1);
  PressBack();
  EXPECT_EQ(quits, 0);
  // Nor does it remember one that another message has covered.
  TipManager::OpenTip(TipType::SimpleTip, "no network");
  Pass(3.1);
  PressBack();
  EXPECT_EQ(quits, 0);
  // The second press while the question still stands, and so the first that quits.
  PressBack();
  EXPECT_EQ(quits, 1);
  EXPECT_NE(NodeManager::GetNode("Main"), nullptr);
}

TEST_F(PanelTest, ScriptsMakeAndOpenPanels) {
  templates["UIResources/Node/GiftNode"] = "<GiftNode><Image name='btnTake'/></GiftNode>";
  // Each override passes the step on through self.instance, which must reach the base class and
  // not the override again. The tap's Close, however, does run the script's Close, which goes on
  // to open a panel and a tip after its own panel has been closed.
  ASSERT_TRUE(Hotfix::LoadTrusted(R"(
    local Gift = Class("GiftNode", "Node")
    function Gift:Init()
      self.instance:Init()
      local take = self.instance:Find("btnTake"):Add("PointerListener")
      take.onClick:Add(function() self.instance:Close(true) end)
    end
    function Gift:Close(isActive)
      self.instance:Close(isActive)
      NodeManager.OpenNode("Still")
      TipManager.OpenTip("SimpleTip", PageManager.Instance().currentPage.object:Name())
    end
  )"));
  const Ref<Node> gift = NodeManager::OpenNode("GiftNode");
  ASSERT_TRUE(gift);
  Frames(1);
  Tap(*gift->Find("btnTake"));
  EXPECT_FALSE(gift);
  EXPECT_EQ(heard, (Heard{"Still init", "Still open", "Still request"}));
  ASSERT_NE(TipManager::GetCurrentShowTip(), nullptr);
  EXPECT_EQ(TipManager::GetCurrentShowTip()->describeTxt->GetText(), "TestPage");
  // Takes the script's class away again, so that later tests don't meet it.
  Hotfix::Unload();
}

// ---- Tips ---------------------------------------------------------------------------------------

TEST_F(PanelTest, ATipHidesAndThenActs) {
  using Way = std::function<void(TipItem&)>;
  // Not each kind of tip has both buttons, hence the Optional; a missing one is passed over.
  const auto tap = [](const Optional<SceneObject>& button) {
    if (button) Tap(*button);
  };
  struct Case {
    const char* name;
    Way close;
    // The word expected from a ChooseTip, then from an AlertTip and a SimpleTip. Null leaves the
    // combination out, and an empty text means that no action runs.
    const char* choose;
    const char* alert;
    const char* toast;
  };
  const Case cases[] = {
      {"sure", [&](auto& tip) { tap(tip.btnSure); }, "sure", "sure", nullptr},
      {"cancel", [&](auto& tip) { tap(tip.btnCancel); }, "cancel", nullptr, nullptr},
      {"background", [&](auto& tip) { TapEdge(*tip.background); }, "", "", "sure"},
      {"time", [&](auto&) { Pass(1.1); }, "cancel", "sure", "sure"},
      {"back key", [&](auto&) { PressBack(); }, "cancel", "sure", ""},
      {"same kind", [&](auto& tip) { TipManager::OpenTip(tip.tipType, "new", 100); }, "", "", ""},
      {"by type", [&](auto& tip) { TipManager::CloseTipByType(tip.tipType); }, "", "", ""},
      {"page", [&](auto&) { PageManager::Instance().OpenPage("TestPage"); }, "", "", ""},
  };
  for (const Case& c : cases) {
    for (const auto& [type, expected] : {std::pair{TipType::ChooseTip, c.choose},
                                         {TipType::AlertTip, c.alert},
                                         {TipType::SimpleTip, c.toast}}) {
      if (!expected) continue;  // no such button
      SCOPED_TRACE(std::string(c.name) + " " + std::to_string(static_cast<int>(type)));
      // Removes the "next" tip that the previous round left open.
      TipManager::CloseAllTip();
      heard.clear();
      // Each action opens the next tip of the same kind, which must stay.
      const auto next = [&, type = type](const char* what) {
        return Bind(&Stage::Lasting(), [&, type, what] {
          heard.push_back(what);
          // The old tip must already be hidden when its action runs, or closing it afterwards
          // would take away the tip that the action opens.
          EXPECT_EQ(TipManager::GetCurrentShowTip(), nullptr);
          TipManager::OpenTip(type, "next", 100);
        });
      };
      // Waits one second. In the "time" case 1.1 seconds pass, so a ChooseTip runs "cancel", whose
      // "next" tip has 100 seconds and is still there.
      TipManager::OpenTip(type, "text", 1, next("sure"), next("cancel"));
      Frames(1);
      c.close(*TipManager::GetCurrentShowTip());
      EXPECT_EQ(heard, *expected ? Heard{expected} : Heard{});
      const TipItem* shown = TipManager::GetCurrentShowTip();
      // A tip is shown if an action opened the next one, if one of the same kind took its place,
      // or if it was not closed at all: a tap on the background leaves a choice or an alert
      // standing, and the back key leaves a toast.
      ASSERT_EQ(shown != nullptr, *expected || std::string(c.name) == "same kind" ||
                                      std::string(c.name) == "background" ||
                                      std::string(c.name) == "back key");
      if (*expected) EXPECT_EQ(shown->describeTxt->GetText(), "next");
    }
  }
}

TEST_F(PanelTest, AnotherKindOfTipClosesTheOneShown) {
  // Replacing the toast is not the same as its running out, so "follows" must not open over the
  // alert.
  TipManager::OpenTip(TipType::SimpleTip, "toast", 0, Bind(&Stage::Lasting(), [] {
                        TipManager::OpenTip(TipType::ChooseTip, "follows", 0);
                      }));
  LoadingPnl::OpenLoadingPnl();
  TipManager::OpenTip(TipType::AlertTip, "alert", 0, Say("alert"));
  EXPECT_EQ(TipManager::GetCurrentShowTip()->describeTxt->GetText(), "alert");
  EXPECT_FALSE(Stage::Overlays().Find("LoadingPnl")->IsActive());
  int shown = 0;
  // Counts the tips that are shown, not those that exist, so two visible at once would be noticed.
  for (const TipItem* tip : Stage::Tips().GetAllBelow<TipItem>()) shown += tip->IsShown();
  EXPECT_EQ(shown, 1);

  // Only a toast leaves it alone.
  TipManager::Toast("toast");
  EXPECT_EQ(TipManager::GetCurrentShowTip()->describeTxt->GetText(), "alert");
  EXPECT_EQ(heard, Heard{});

  // Three alerts that the app can't go on without, and something takes them away.
  int goneOn = 0;
  for (int i = 0; i < 3; ++i)
    TipManager::AlertThen("alert", Bind(&Stage::Lasting(), [&] { ++goneOn; }));
  // Closing tips this way runs no ordinary action, but AlertThen has to go on regardless. It does
  // so once, not three times.
  TipManager::CloseAllTip();
  Frames(3);
  EXPECT_EQ(goneOn, 1);

  // A wait time counts for one opening.
  TipManager::OpenTip(TipType::AlertTip, "short", 1);
  TipManager::OpenTip(TipType::AlertTip, "long");
  Pass(5);
  ASSERT_NE(TipManager::GetCurrentShowTip(), nullptr);
  // So does a word of its own on the button.
  const auto word = [] {
    return TipManager::GetCurrentShowTip()->btnSure->GetBelow<Text>()->GetText();
  };
  const std::string usual = word();
  TipManager::NameSure("Try again");
  EXPECT_EQ(word(), "Try again");
  TipManager::OpenTip(TipType::AlertTip, "next");
  EXPECT_EQ(word(), usual);
}

TEST_F(PanelTest, PicturesOfTheScreenLeaveTipsOut) {
  engine::NeedWindow();
  const auto middle = [](const Picture& picture) {
    return picture.At(picture.Width() / 2, picture.Height() / 2)[0];
  };
  const int empty = middle(UIUtils::PrintScreen());
  TipManager::OpenTip(TipType::AlertTip, "text");
  Pass(0.5);
  // Stays -1 if the callback does not run, so the comparison can't pass by accident.
  int seen = -1;
  UIUtils::PrintScreenNextFrame(
      Bind(&Stage::Lasting(), [&](const Picture& picture) { seen = middle(picture); }));
  Frames(1);
  EXPECT_EQ(seen, empty);
  // Taken at once, the picture does contain the tip. This also proves that the tip covers the
  // middle, without which the check above would mean nothing.
  EXPECT_NE(middle(UIUtils::PrintScreen()), empty);
  EXPECT_NE(TipManager::GetCurrentShowTip(), nullptr);
}

TEST_F(PanelTest, TheLoadingOverlayWaitsAndGivesUp) {
  LoadingPnl::OpenLoadingPnl();
  auto* overlay = Stage::Overlays().GetBelow<LoadingPnl>();
  ASSERT_NE(overlay, nullptr);
  // The overlay is open but shows nothing yet, so a short wait does not flicker. Closed now, it
  // must not appear later either.
  Pass(0.3);
  EXPECT_FALSE(overlay->main->IsActive());
  LoadingPnl::CloseLoading();
  Pass(0.5);
  EXPECT_FALSE(overlay->main->IsActive());
  LoadingPnl::OpenLoadingPnl("text");
  Pass(8);
  EXPECT_TRUE(overlay->main->IsActive());
  // Opening it again drops the old text and starts the time anew: 8 seconds later, 16 after the
  // first opening, it is still there, and after 10.5 it has given up.
  LoadingPnl::OpenLoadingPnl();
  EXPECT_FALSE(overlay->describeTxt->IsActive());
  Pass(8);
  EXPECT_TRUE(overlay->IsActive());
  Pass(2.5);
  EXPECT_FALSE(overlay->IsActive());

  // One that waits for an answer of its own stays whatever else comes.
  for (const bool hasOwn : {false, true}) {
    Pending answer(overlay);
    // Without an answer of its own the overlay goes as soon as a message or a toast comes; with
    // one, it waits for that answer to end.
    hasOwn ? LoadingPnl::WaitFor(answer) : LoadingPnl::OpenLoadingPnl();
    LoadingPnl::MessageCame();
    TipManager::Toast("toast");
    Frames(2);
    EXPECT_EQ(overlay->IsActive(), hasOwn);
    answer.End();
    Frames(2);
    EXPECT_FALSE(overlay->IsActive());
  }

  // Nor does it keep the screen for one that may take hours.
  LoadingPnl::WaitFor(Pending(overlay, std::numeric_limits<double>::infinity()));
  Pass(29);
  EXPECT_TRUE(overlay->IsActive());
  Pass(2);
  EXPECT_FALSE(overlay->IsActive());
}

// ---- Clicks -------------------------------------------------------------------------------------

TEST_F(PanelTest, ALongPressComesOnceAndAClickFollows) {
  auto* box = SceneObject::Create("box", &Stage::Pages());
  box->Add<Image>();
  PointerListener* listener = PointerListener::Get(box);
  listener->onLongPress.Add(listener, [&] { heard.push_back("long"); });
  listener->onClick.Add(listener, [&] { heard.push_back("click"); });
  const Vec2 middle = box->WorldRect().Center();
  Pointers::Down(0, middle);
  // Held far longer than a long press needs, to show that it is not reported again while the
  // finger stays down.
  Pass(2);
  Pointers::Up(0, middle);
  Frames(1);
  EXPECT_EQ(heard, (Heard{"long", "click"}));
}

}  // namespace
