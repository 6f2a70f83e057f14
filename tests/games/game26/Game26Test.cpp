// The dye house: what a sample is made of, what a try tells, and rows that are filled by hand.
#include "foundation/AchromatopsiaManger.h"
#include "foundation/MultilingualManager.h"
#include "game/top/GameTop.h"
#include "games/game26/Game26Node.h"
#include "tests/games/GameTest.h"

namespace game26 {
namespace {

TEST(Game26RulesTest, SamplesUseAsManyPlantsAsTheRowSays) {
  for (const auto& [regions, used, offered] :
       {std::tuple{3, 1, 3}, {3, 2, 2}, {3, 3, 4}, {3, 5, 6}, {4, 4, 5}, {5, 2, 6}, {6, 6, 6}}) {
    Game26RoundConfig row;
    row.CellAmount = regions;
    row.UsingSymbolAmount = used;
    row.DisplaySymbolAmount = offered;
    ASSERT_EQ(row.Fault(), "");
    for (unsigned seed = 0; seed < 200; ++seed) {
      SCOPED_TRACE(seed);
      engine::Random chance(seed);
      const Puzzle puzzle = MakePuzzle(row, chance);
      // The sets drop duplicates, so a plant offered twice would make the palette smaller than the
      // row says.
      const std::set<int> palette(puzzle.palette.begin(), puzzle.palette.end());
      const std::set<int> plants(puzzle.TargetSprites.begin(), puzzle.TargetSprites.end());
      const std::vector<int> sample = puzzle.Target();
      ASSERT_EQ(palette.size(), offered);
      const int shown = std::min(used, regions);  // of more plants some don't come
      ASSERT_EQ(plants.size(), shown);
      ASSERT_TRUE(std::includes(palette.begin(), palette.end(), plants.begin(), plants.end()));
      ASSERT_EQ(sample.size(), regions);
      // Colours tell as much as plants do.
      ASSERT_EQ(std::set<int>(sample.begin(), sample.end()).size(), shown);

      // Exchanged has to swap two regions of different colour, so exactly two come out wrong. A
      // sample of one plant has no such pair and stays as it is.
      const std::vector<int> exchanged = puzzle.Dye(puzzle.Exchanged());
      int wrong = 0;
      for (size_t i = 0; i < sample.size(); ++i) wrong += exchanged[i] != sample[i];
      ASSERT_EQ(wrong, used > 1 ? 2 : 0);
    }
  }
}

class Game26Test : public GameTestOf<Game26Node> {
 protected:
  void SetUp() override {
    GameTest::SetUp();
    Random::Main().Seed(3);
    Play(26, 5);
  }
  void TearDown() override {
    AchromatopsiaManger::SetAchromatopsia(false);  // the next test of this process sees colours
    GameTest::TearDown();
  }
  static Vec2 Plant(size_t index) {
    return Game().tray->All<Game26ChooseItem>().at(index)->Host().WorldRect().Center();
  }
  static Vec2 Slot(size_t row, size_t slot) {
    return Game().Try(row).Slots().at(slot)->Host().WorldRect().Center();
  }
  // The pauses let frames pass between press, move and release, and the last one gives the plant
  // time to settle before the caller looks or drags again.
  static void Drag(Vec2 from, Vec2 to) {
    Down(from);
    Pass(0.1);
    Move(to);
    Pass(0.1);
    Up(to);
    Pass(0.3);
  }
  // Fills the newest row and dyes it.
  static void Dye(size_t row, const std::vector<size_t>& plants) {
    // The row has to be there already, which is why the tests call Open between two of these. {0,
    // 0, 1, 1} puts the first plant of the tray in slots 0 and 1.
    for (size_t slot = 0; slot < plants.size(); ++slot) Drag(Plant(plants[slot]), Slot(row, slot));
    Tap(Game().Try(row).OkBtn->Host());
  }
};

TEST_F(Game26Test, ARowIsDyedOnceItIsFullAndNobodyHoldsAPlant) {
  Game26OperatingAreaItem& row = Game().Try(0);
  Tap(row.OkBtn->Host());
  EXPECT_EQ(Game().Record().try_count(), 0);
  // The same plant fills all four slots, so taking one from the tray doesn't use it up.
  for (size_t slot = 0; slot < 4; ++slot) Drag(Plant(0), Slot(0, slot));
  EXPECT_TRUE(row.OkBtn->IsInteractable());
  // One finger holds a plant from the row, another one presses the button.
  Down(Slot(0, 1));
  Pass(0.1);
  // 300 to the left takes the plant out of its slot, and the row is one short while the finger
  // holds it.
  Move(Slot(0, 1) + Vec2{-300, 0});
  Pass(0.1);
  Down(row.OkBtn->Host().WorldRect().Center(), 1);
  Up(row.OkBtn->Host().WorldRect().Center(), 1);
  EXPECT_FALSE(row.OkBtn->IsInteractable());
  // Let go over its old slot, the plant fills the row again and the button can be used.
  Up(Slot(0, 1));
  Pass(0.3);
  EXPECT_EQ(Game().Record().try_count(), 0);
  Tap(row.OkBtn->Host());
  Tap(row.OkBtn->Host());
  EXPECT_EQ(Game().Record().try_count(), 1);
  EXPECT_EQ(row.sprites.size(), 4);
}

TEST_F(Game26Test, AnEarlierRowIsUsedAgain) {
  Dye(0, {0, 0, 1, 1});
  Open();
  // The second row mirrors the first, so a copy of the wrong row would show in the comparisons
  // below.
  Dye(1, {1, 1, 0, 0});
  Open();
  Tap(Game().Try(1).ReuseBtn->Host());
  Pass(0.3);
  Tap(Game().Try(2).OkBtn->Host());
  EXPECT_EQ(Game().Try(2).sprites, Game().Try(1).sprites);
  EXPECT_NE(Game().Try(2).sprites, Game().Try(0).sprites);
  EXPECT_EQ(Game().Record().reuse_count(), 1);
  // Two rows dyed by hand and the reused one: filling a row by ReuseBtn is no try of its own.
  EXPECT_EQ(Game().Record().try_count(), 3);
}

// Each try with what its ticks say, until the next one.
TEST_F(Game26Test, ATryTellsHowManySlotsAreRight) {
  const Text& line = *Root().gameTop->task;
  std::set<int> told;
  for (size_t row = 0; row < 4; ++row) {
    // One plant in all four slots gets a tick for each slot where the sample has it, so a plant
    // used twice gives 2.
    Dye(row, {row, row, row, row});
    Open();
    int ticks = 0;
    for (const auto& mark : Game().Try(row).game26ImageItem->marks)
      ticks += mark->Host().IsActive();
    told.insert(ticks);
    EXPECT_EQ(line.GetText(), ticks
                                  ? MultilingualManager::Format("game26.told", ticks, 4)
                                  : MultilingualManager::GetTextDescribeFromId("game26.toldNone"));
  }
  // At least two different counts must have come up, or a line that never changes could pass.
  EXPECT_GT(told.size(), 1);
}

TEST_F(Game26Test, TheLastClothSwingsAndStaysUntilTheResultCoversIt) {
  const Ref<Game26ImageItem> cloth = Game().Try(0).game26ImageItem.Get();
  Root().GamePass();
  bool hasSwung = false;
  for (int i = 0; i < 150; ++i) {
    Stage::Frame(0.02);
    // Checked in each of the 150 frames, 3 seconds together, as the cloth must not be taken away
    // while it swings.
    ASSERT_TRUE(cloth);
    hasSwung = hasSwung || std::abs(cloth->Host().Angles().z) > 2;
  }
  EXPECT_TRUE(hasSwung);
  EXPECT_NEAR(cloth->Host().Angles().z, 0, 0.1);
  EXPECT_FLOAT_EQ(Game().main->Opacity(), 1);
}

// Whoever doesn't tell all colours apart compares numbers.
TEST_F(Game26Test, NumbersSayWhatColoursSay) {
  // Switched on before Play, so that the new round is set up with the numbers; TearDown switches
  // it off again.
  AchromatopsiaManger::SetAchromatopsia(true);
  Play(26, 5);
  Dye(0, {0, 1, 0, 1});
  Pass(2);
  const auto& sample = Game().TargetImageParent->GetAllBelow<Game26Mark>();
  const auto& tried = Game().Try(0).game26ImageItem->marks;
  ASSERT_EQ(sample.size(), 4);
  for (size_t i = 0; i < 4; ++i) {
    EXPECT_TRUE(tried[i]->num->Host().IsActive());
    const bool isRight = tried[i]->disc->GetColor() != sample[i]->disc->GetColor();
    EXPECT_EQ(isRight, tried[i]->num->GetText() == sample[i]->num->GetText()) << i;
  }
}

}  // namespace
}  // namespace game26
