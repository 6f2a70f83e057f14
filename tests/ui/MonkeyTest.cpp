/*
 * Sends thousands of random actions into panels, windows, tips and pages and checks after each
 * round that what is still open has come to rest. SetUp makes four panels from one text with
 * different ways in and out, DoAnything picks one action at a time, and Rest lets go of the
 * fingers and gives the animations time to end. Only then are scale, opacity and place compared.
 */
#include <random>

#include "tests/ui/UiTest.h"
#include "ui/CommonTextTipNode.h"
#include "ui/PanelScrollRectCenter.h"
#include "ui/PopUp.h"
#include "ui/TipManager.h"

namespace {

// Two restless hands that open, close, drag and go back at any moment. Now and then they rest, and
// whatever is open must then lie whole in its place.
class MonkeyTest : public UiTest {
 protected:
  static constexpr const char* kPanel = R"(
<Node isRespondDeviceKeyboard="true" isClickMaskClose="true">
  <Image name="maskLayer" style="mask"/>
  <Image name="main" style="alert" height="900">
    <With><UISwitchAnimation enterAnimationType="$1" enterAnimationTime="0.25"
                             exitAnimationType="$2" exitAnimationTime="0.2"/></With>
    <Use name="btnClose" template="Prefab/Common/CloseButton" right="32" top="32"/>
    <PanelScrollRectCenter name="cards" size="800 300" horizontal="true" isCircle="true">
      <Group name="content" left="0" height="300" layout="row" fit="width">
        <Image name="a" size="800 300"/><Image name="b" size="800 300"/></Group>
    </PanelScrollRectCenter>
  </Image>
  <Image name="window" size="500 500" active="false"><With><PopUp/>
    <CommonAnimation scale="true" scaleList="0.8 1" scaleTime="0.2"/></With></Image>
  <Image name="other" size="500 500" active="false"><With><SecondaryWindow/>
    <UISwitchAnimation enterAnimationType="Zoom" enterAnimationTime="0.2"
                       exitAnimationType="MoveFromUp" exitAnimationTime="0.2"/></With></Image>
</Node>)";

  void SetUp() override {
    UiTest::SetUp();
    const char* kinds[][2] = {{"MoveFromRight", "MoveFromRight"},
                              {"Zoom", "None"},
                              {"None", "MoveFromDown"},
                              {"MoveFromDown", "Zoom"}};
    for (int i = 0; i < 4; ++i) {
      std::string source = kPanel;
      // Each pass replaces the first $ left and the digit after it, so the way in must stand
      // before the way out in the text.
      for (const int side : {0, 1}) source.replace(source.find('$'), 2, kinds[i][side]);
      templates["UIResources/Node/P" + std::to_string(i)] = source;
    }
    templates["UIResources/Page/Other"] = "<Page/>";
  }

  // The result runs from 0 to count - 1, and count must not be 0. The generator starts from a
  // fixed seed.
  int Any(int count) { return static_cast<int>(chance_() % static_cast<unsigned>(count)); }
  Vec2 Place() { return {static_cast<float>(Any(1080)), static_cast<float>(Any(1920))}; }
  std::string Panel() { return "P" + std::to_string(Any(4)); }
  void Touch(int finger) {
    // A finger that is down moves half of the time and otherwise lifts; one that is up can only go
    // down. The early return leaves down_ as it is, so it keeps matching what Pointers was told.
    if (down_[finger] && Any(2)) return Pointers::Move(finger, Place());
    down_[finger] ? Pointers::Up(finger, Place()) : Pointers::Down(finger, Place());
    down_[finger] = !down_[finger];
  }
  void DoAnything() {
    // The limits add up, so each branch has the share between its limit and the one before: 70 in
    // 100 are touches, 5 are the back key, 8 open a panel, and only 99 opens a page.
    const int what = Any(100);
    if (what < 70) {
      Touch(Any(2));
    } else if (what < 75) {
      Keys::PressBack();
    } else if (what < 83) {
      NodeManager::OpenNode(Panel(), NodeManager::DefaultNodeDirectoryPath, Any(8) > 0, Any(2) > 0);
    } else if (what < 86) {
      NodeManager::CloseNode(Panel(), Any(3) > 0);
    } else if (what < 91) {
      for (auto* window : Stage::Pages().GetAllBelow<PopUp>())
        if (Any(3) == 0) Any(2) ? window->Open() : window->Close();
    } else if (what < 94) {
      TipManager::OpenTip(static_cast<TipType>(Any(3)), "text", static_cast<float>(Any(2)),
                          Bind(&Stage::Lasting(), [this] { NodeManager::OpenNode(Panel()); }));
    } else if (what < 96) {
      CommonTextTipNode::CreateTextTip(Place(), "text");
    } else if (what < 99) {
      PageManager::Instance().currentPage->SetActive(Any(3) > 0);
    } else {
      PageManager::Instance().OpenPage(Any(2) ? "TestPage" : "Other");
    }
  }
  void Rest() {
    // Cancel ends a touch without lifting the finger at some place, and down_ is cleared with it,
    // so the next round begins with both fingers up.
    for (const int finger : {0, 1})
      if (std::exchange(down_[finger], false)) Pointers::Cancel(finger);
    // DoAnything may have left the page switched off.
    PageManager::Instance().currentPage->SetActive(true);
    Frames(1);
    TipManager::CloseAllTip();
    // A second is well beyond the 0.25 s that the longest animation in the panel text takes.
    Pass(1);
  }

 private:
  std::mt19937 chance_{7};
  bool down_[2] = {};
};

TEST_F(MonkeyTest, EverythingComesToRest) {
  for (int round = 0; round < 100; ++round) {
    SCOPED_TRACE(round);
    for (int i = 0; i < 40; ++i) {
      DoAnything();
      // One step in twenty runs on long frames of 0.09 s, in which a 0.2 s animation is over after
      // three.
      Frames(1 + Any(3), Any(20) ? 0.016 : 0.09);
    }
    Rest();
    const auto isWhole = [](const SceneObject& it) {
      // Compared without tolerance: an animation has to land on its last key exactly, not just
      // near it.
      return it.Scale() == Vec2{1, 1} && it.Opacity() == 1;
    };
    for (const Node* panel : Stage::Pages().GetAllBelow<Node>()) {
      // Asked before the inactive ones are skipped, as a hidden panel must not be stuck in closing
      // either.
      EXPECT_FALSE(panel->IsClosing());
      if (!panel->IsActive()) continue;
      EXPECT_TRUE(isWhole(*panel->main) && isWhole(*panel->maskLayer)) << panel->Name();
      // The name picks out P0 to P3; other nodes may rest elsewhere.
      if (panel->Name()[0] == 'P') EXPECT_EQ(panel->main->Position(), Vec2{});
    }
    for (const PopUp* window : Stage::Pages().GetAllBelow<PopUp>())
      if (window->IsActive())
        EXPECT_TRUE(isWhole(window->Host()) && window->Host().Position() == Vec2{});
    for (const auto* cards : Stage::Pages().GetAllBelow<PanelScrollRectCenter>())
      if (cards->IsActive())
        EXPECT_NEAR(cards->Host().ToLocal(cards->GetCenter()->WorldPosition()).x, 0, 0.1);
  }
}

}  // namespace
