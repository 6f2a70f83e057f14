// In games whose boards are answered once, a slip on the last board weighs no more than one before.
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

namespace {

class SlipTest : public GameTest, public testing::WithParamInterface<int> {};

// Plays each level once for each of its boards, with the single slip moved on by one board each
// time.
TEST_P(SlipTest, OneOnAnyBoardLosesNoLevel) {
  const int game = GetParam();
  for (int level = 1; level <= Games::Levels(game, wire::CHALLENGE); ++level)
    for (int board = 0, boards = 1; board < boards; ++board) {
      ASSERT_TRUE(Games::Start(game, level, wire::CHALLENGE));
      // Known only after the start; the loop begins with 1 so that the first board is played at
      // all.
      boards = Root().Common().allRoundNum;
      bool hasSlipped = false;
      Routine acting;
      // At most 5000 frames of 0.04 s, which is 200 s, so that a play that hangs fails below.
      for (int i = 0; i < 5000 && !Root().Outcome(); ++i) {
        if (Manager().currentGame->IsOpen() && !acting.IsRunning()) {
          // Only the first answer on that board is wrong.
          const bool slips = !hasSlipped && Root().Model().currentRoundIndex == board;
          hasSlipped = hasSlipped || slips;
          acting = Person::Do(*Manager().currentGame, !slips, 0.5f);
        }
        Stage::Frame(0.04);
      }
      Pass(0.2);
      ASSERT_TRUE(Root().Outcome());
      // Without exactly one mistake the score would prove nothing.
      EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentWrongCount, 1);
      EXPECT_GE(SingleGamePlayerManager::GetSelfPlayer().currentScore, Root().Common().levelUpScore)
          << "level " << level << ", board " << board + 1;
    }
}

INSTANTIATE_TEST_SUITE_P(Game, SlipTest, testing::Values(10, 19),
                         [](const auto& info) { return std::to_string(info.param); });

}  // namespace
