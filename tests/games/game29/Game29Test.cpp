// The cabinet: what is dealt, and exhibits that drive each other out of niches and the store.
#include "game/top/GameTop.h"
#include "games/game29/Game29Node.h"
#include "tests/games/GameTest.h"

namespace game29 {
namespace {

// Over 300 seeds a deal that goes wrong only now and then still shows up. The sets swallow
// duplicates, so two exhibits dealt to the same niche would leave a set smaller than the size
// asked for.
TEST(Game29RulesTest, ExhibitsAreShownAndThenStandElsewhere) {
  Game29RoundConfig row;
  row.TotalCount = 6;
  row.UsingCount = 4;
  row.UsingRow = 2;
  row.RemainOnShelf = 2;
  row.MaxRememberTime = 8;
  ASSERT_EQ(row.Fault(), "");
  for (unsigned seed = 0; seed < 300; ++seed) {
    engine::Random chance(seed);
    std::set<int> types, shown, standing;
    for (const Game29ItemModel& item : Deal(row, chance)) {
      types.insert(item.itemType);
      if (item.rightIndex != kTray) shown.insert(item.rightIndex);
      if (item.index != kTray) standing.insert(item.index);
    }
    ASSERT_EQ(types.size(), 6);
    ASSERT_EQ(shown.size(), 4);
    // A set is sorted, so its last element is the highest niche; the size checked just before
    // keeps rbegin off an empty set. Two rows ending below 6 means three niches a row.
    ASSERT_LT(*shown.rbegin(), 6);  // in the first two rows
    ASSERT_EQ(standing.size(), 2);
    ASSERT_LT(*standing.rbegin(), kNiches);
  }
}

class Game29Test : public GameTestOf<Game29Node> {
 protected:
  void SetUp() override {
    GameTest::SetUp();
    Look(1);
  }
  // Up to the moment when exhibits can be taken.
  static void Look(int level) {
    Play(29, level);
    // ExhibitsChangePlaces expects this wait as memory_time, so the two numbers have to change
    // together.
    Pass(2.3);
    Tap(Game().btnPlay->Host());
    Open();
    Pass(0.3);
  }
  // The index is the place in All, the same order that Places reports, so dragging item 1 changes
  // the second entry there.
  static Game29Item& Item(size_t index) { return *Game().tray->All<Game29Item>().at(index); }
  static Vec2 Niche(size_t index) {
    return Game().inventoryPos.at(index)->Host().WorldRect().Center();
  }
  static void Drag(size_t item, Vec2 to) {
    Down(Item(item).icon->Host().WorldRect().Center());
    Pass(0.15);
    Move(to);
    Pass(0.15);
    Up(to);
    Pass(0.4);
  }
  static std::vector<int> Places() {
    std::vector<int> places;
    for (const Game29Item* item : Game().tray->All<Game29Item>())
      places.push_back(item->model.index);
    return places;
  }
};

TEST_F(Game29Test, OnTheTrayNothingMovesAtTheFirstTouch) {
  Look(10);  // some stand in niches from the beginning
  std::vector<Game29Item*> waiting;
  for (Game29Item* item : Game().tray->All<Game29Item>())
    if (!item->IsPlaced()) waiting.push_back(item);
  ASSERT_LT(waiting.size(), Game().tray->All<Game29Item>().size());
  // Copied before the touch: a tray that closed the gap as soon as its first exhibit is held would
  // move or widen the last one.
  const Rect before = waiting.back()->Host().WorldRect();
  Down(waiting.front()->icon->Host().WorldRect().Center());
  Pass(0.3);
  EXPECT_TRUE(waiting.front()->IsHeld());
  const Rect now = waiting.back()->Host().WorldRect();
  EXPECT_NEAR(now.x, before.x, 1);
  EXPECT_NEAR(now.width, before.width, 1);
}

TEST_F(Game29Test, ForAMomentTheCabinetIsEmpty) {
  // SetUp has already gone past the look, so the round starts afresh here to see what happens
  // between the button and the opening.
  Play(29, 1);
  const auto& task = Root().gameTop->task;
  EXPECT_EQ(task->GetText(), Game().GetLanguage("game29.look"));
  Tap(Game().btnPlay->Host());
  Pass(0.4);
  EXPECT_EQ(task->GetText(), "") << "nothing is left to be remembered";
  Pass(0.8);
  EXPECT_EQ(Game().discardPos->Opacity(), 0);
  EXPECT_TRUE(Game().tray->All<Game29Item>().empty());
  Open();
  EXPECT_EQ(task->GetText(), Game().GetLanguage("game29.task"));
}

TEST_F(Game29Test, ExhibitsChangePlaces) {
  EXPECT_NEAR(Game().Record().memory_time(), 2.3, 0.2);
  const Vec2 store = Game().discardPos->WorldRect().Center();
  Drag(0, store + Vec2{-300, 0});
  Drag(1, Niche(4));
  EXPECT_EQ(Places(), (std::vector{kStore, 4, kTray}));
  EXPECT_FALSE(Game().btnOk->Host().IsActive());
  Drag(0, Niche(4));  // out of the store, and the other one into it
  EXPECT_EQ(Places(), (std::vector{4, kStore, kTray}));
  Drag(2, Niche(4));  // from the tray, and the other one back onto it
  EXPECT_EQ(Places(), (std::vector{kTray, kStore, 4}));
  Drag(0, Niche(5));
  EXPECT_EQ(Places(), (std::vector{5, kStore, 4}));
  // The store counts as a place: the button is on although the second exhibit is still there. At
  // the earlier check the third one was waiting on the tray.
  EXPECT_TRUE(Game().btnOk->Host().IsActive());

  // Nobody can check while an exhibit is held.
  Down(Item(0).icon->Host().WorldRect().Center());
  Pass(0.15);
  Move(Niche(8));
  // The finger is still down, so the click goes straight to the button and must leave the round
  // open.
  Game().btnOk->Click();
  EXPECT_TRUE(Game().IsOpen());
  Up(Niche(8));
  Pass(0.3);
  Tap(Game().btnOk->Host());
  EXPECT_FALSE(Game().IsOpen());
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentWrongCount, 1);
}

}  // namespace
}  // namespace game29
