/*
 * Tests the river of lanterns, first the dealing of rows and then the running game with several
 * fingers. Press waits for lanterns of the kinds asked for and puts a finger on each. What goes
 * down within one short moment is judged together, and the tests read the outcome from the record,
 * the player and the checkpoint model. SetUp seeds chance before it starts the round, so each run
 * is dealt the same, and lets the title pass.
 */
#include "game/top/GameTop.h"
#include "games/game27/Game27Node.h"
#include "tests/games/GameTest.h"

namespace game27 {
namespace {

// For every rule: what is dealt as wrong never matches, and no four rows go without a right one.
TEST(Game27RulesTest, EveryFourthRowHasARightOne) {
  Random chance(1);
  for (int type = 1; type <= 7; ++type) {
    SCOPED_TRACE(type);
    Game27RoundConfig round;
    round.correctType = type;
    round.cardColorCount = round.patternTpyeCount = round.patternColorCount = 3;
    round.leastCardCount = 3;
    round.slideSpeed = 1;
    ASSERT_EQ(round.Fault(), "");
    for (int i = 0; i < 50; ++i) {
      Game27Deal deal(round, 8, 8, chance);
      for (int row = 1; row <= 12; ++row) {
        int shown = 0, rights = 0;
        for (const auto& lantern : deal.NextRow(round, chance))
          if (lantern) {
            ++shown;
            rights += deal.IsRight(*lantern);
          }
        // Rows count from 1, so only rows 4, 8 and 12 have a right lantern, and exactly one. It
        // may come on top of 3 wrong ones, which is why 4 are allowed there.
        ASSERT_EQ(rights, row % 4 == 0);
        ASSERT_TRUE(shown == 3 || (shown == 4 && rights));
      }
    }
    round.correctProbabilityPerRow = 1;
    Game27Deal deal(round, 8, 8, chance);
    for (int row = 0; row < 20; ++row)
      for (const auto& lantern : deal.NextRow(round, chance))
        EXPECT_TRUE(!lantern || deal.IsRight(*lantern));
  }
}

class Game27Test : public GameTestOf<Game27Node> {
 protected:
  void SetUp() override {
    GameTest::SetUp();
    Random::Main().Seed(4);
    Play(27, 1);
    Pass(4.6);  // the title
  }
  // Fingers that go down one after the other, each a moment later, and leave together.
  static void Press(int rights, int wrongs, double apart = 0.02) {
    // Runs frames until enough lanterns of the kind are within reach. It sets no limit, so count
    // must be a number the round really brings at once.
    const auto await = [](bool right, int count) {
      while (static_cast<int>(Game().Reachable(right, 1).size()) < count) Stage::Frame(0.02);
      return Game().Reachable(right, 1);
    };
    std::vector<Game27Item*> items = await(false, wrongs);
    items.resize(static_cast<size_t>(wrongs));
    for (int i = 0; i < rights; ++i) items.push_back(await(true, rights)[static_cast<size_t>(i)]);
    for (size_t i = 0; i < items.size(); ++i) {
      // Lanterns drift on between two presses, so the place is read only now.
      Pointers::Down(static_cast<int>(i), items[i]->Host().WorldPosition());
      Pass(apart);
    }
    Pass(0.12);
    for (size_t i = 0; i < items.size(); ++i) Pointers::Up(static_cast<int>(i), {});
    Pass(0.05);
  }
};

TEST_F(Game27Test, WhatIsPressedInOneMomentCountsTogether) {
  const auto& player = SingleGamePlayerManager::GetSelfPlayer();
  Press(2, 0);
  EXPECT_EQ(Game().Record().multi_point_count(), 1);
  EXPECT_EQ(player.currentRightCount, 1);
  EXPECT_EQ(player.currentScore, 40);
  Press(2, 0, 0.15);  // too slow: one by one
  EXPECT_EQ(Game().Record().multi_point_count(), 1);
  EXPECT_EQ(player.currentRightCount, 3);
  // Two moments of one lantern each give 20 apiece; the pair before gave 40.
  EXPECT_EQ(player.currentScore, 80);
  Press(1, 1);
  EXPECT_EQ(player.currentWrongCount, 1);
  EXPECT_EQ(player.currentScore, 90);
  Press(0, 1);

  const wire::Game27DepthData all = Game().Model().GenDepthData();
  EXPECT_EQ(all.right_card_count(), 5);
  // The mixed moment counts both as right and as wrong: 1 + 2 + 1 = 4 right and 2 wrong, but only
  // 5 moments in total.
  EXPECT_EQ(all.right_count(), 4);
  EXPECT_EQ(all.total(), 5);
  EXPECT_FLOAT_EQ(all.right_rate(), 0.8f);
  EXPECT_FLOAT_EQ(all.multi_point_rate(), 0.2f);
  EXPECT_FLOAT_EQ(all.correct_efficiency(), 1);
  EXPECT_EQ(Game().GetCurrentScoreDiffByRight(3, -1, 1), 120);
  Game().Model().playTime = 20;
  EXPECT_FLOAT_EQ(Game().GetDepthEvalEfficency(), 4 / 20.f / 6) << "4 right, 2 wrong";
}

// Before the end of the moment the time is up.
TEST_F(Game27Test, WhatIsCaughtInTheLastMomentCounts) {
  while (Game().Reachable(true, 0).empty()) Stage::Frame(0.02);
  const Vec2 place = Game().Reachable(true, 0)[0]->Host().WorldPosition();
  // Moves the clock on until 0.05 seconds are left: with 30 to go, levelTime grows by 29.95.
  Game().Model().levelTime += Root().RemainTime() - 0.05f;
  Pointers::Down(0, place);
  Pass(0.3);
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentRightCount, 1);
}

// A finger that has been down for long doesn't end the moment in which others go down.
TEST_F(Game27Test, AnOldFingerLeavesWithoutHarm) {
  while (Game().Reachable(true, 1).size() < 3) Stage::Frame(0.02);
  const auto items = Game().Reachable(true, 1);
  Pointers::Down(1, items[0]->Host().WorldPosition());
  Pass(0.2);
  // Finger 1 has been down for 0.2 seconds, so this opens a new moment. Finger 3 joins it 0.04
  // seconds later although finger 1 leaves in between: two moments, one of them with two lanterns.
  Pointers::Down(2, items[1]->Host().WorldPosition());
  Pass(0.02);
  Pointers::Up(1, {});
  Pass(0.02);
  Pointers::Down(3, items[2]->Host().WorldPosition());
  Pass(0.12);
  EXPECT_EQ(Game().Record().multi_point_count(), 1);
  EXPECT_EQ(Game().Record().total(), 2);
}

// Where the screen is wide, the river brings as many lanterns, and is full from the start.
TEST_F(Game27Test, RowsFromTheSideAreAsFarApartOnEveryScreen) {
  // Lanterns are 246 apart: 984 / 246 = 4, and 1344 / 246 is about 5.5, so it takes 6 to fill the
  // width.
  for (const auto& [width, count] : {std::pair{984.f, 4}, {1344.f, 6}}) {
    SCOPED_TRACE(width);
    Play(27, 7);
    Game().main->Pin(NAN, NAN, NAN, NAN);
    Game().main->SetWidth(width);
    const SceneObject& load = *Game().road->load;
    while (load.Children().empty()) Stage::Frame(0.02);
    EXPECT_EQ(load.Children().size(), count);
    Pass(3);
    for (size_t i = 1; i < load.Children().size(); ++i)
      EXPECT_NEAR(load.Children()[i]->Position().x - load.Children()[i - 1]->Position().x, 246,
                  0.1);
  }
}

TEST_F(Game27Test, TheLineWaitsForTheTitleOfItsRule) {
  const Text& line = *Root().gameTop->task;
  EXPECT_EQ(line.GetText(), Game().Title());
  // Loading empties the line; it stays so until BeginRound has shown the title.
  Game().LoadRound();
  EXPECT_EQ(line.GetText(), "");
  Game().BeginRound();
  Pass(4.6);
  EXPECT_EQ(line.GetText(), Game().Title());
}

}  // namespace
}  // namespace game27
