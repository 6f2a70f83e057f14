// What touching and leaving alone are worth, in a play with the game's own tables.
#include "games/game11/Game11Node.h"
#include "tests/games/GameTest.h"

namespace game11 {
namespace {

class Game11Test : public GameTestOf<Game11Node> {
 protected:
  static constexpr int kBalloon = 1, kGolden = 5, kPrize = 6;
  void SetUp() override {
    GameTest::SetUp();
    Play(11, 5);
  }
  // Nothing else is there.
  static Game11Item& Only(int id) {
    Game().produceRegion->Clear();
    return Game().Place(id);
  }
  static const SingleGamePlayer& Player() { return SingleGamePlayerManager::GetSelfPlayer(); }
};

TEST_F(Game11Test, BalloonsPayAndPrizesCost) {
  Game().Tap(Only(kBalloon));
  const int balloon = Player().currentScore;
  EXPECT_GT(balloon, 0);
  Game11Item& golden = Only(kGolden);
  for (int touch = 1; touch <= 3; ++touch) {
    // The score is read before each touch, so the first two touches of the golden balloon must
    // bring nothing and only the third may pay.
    EXPECT_EQ(Player().currentScore, balloon) << touch;
    Game().Tap(golden);
  }
  const int all = Player().currentScore;
  EXPECT_GE(all - balloon, 3 * balloon);
  Game().Tap(Only(kPrize));
  // The prize costs twice what a plain balloon pays. With 10 for a balloon and 40 in all, 20 would
  // be left.
  EXPECT_EQ(Player().currentScore, all - 2 * balloon) << "touching all doesn't pay";
}

TEST_F(Game11Test, AGoldenBalloonThatIsGivenUpBringsNothing) {
  Game().Tap(Only(kBalloon));
  const int balloon = Player().currentScore;
  Game().Tap(Only(kGolden));
  // Place and not Only, since Only would clear the region and with it the golden balloon that has
  // been touched just once.
  Game().Tap(Game().Place(kBalloon));
  EXPECT_EQ(Player().currentScore, 2 * balloon);
  EXPECT_EQ(Player().currentWrongCount, 1);
}

TEST_F(Game11Test, TwoThumbsBurstAGoldenBalloonTogether) {
  const Vec2 place = Only(kGolden).Host().WorldPosition();
  // Three pointers go down on one place and none is lifted in between. The right count has to stay
  // 0 until the third has landed.
  for (const int thumb : {0, 1, 2}) {
    EXPECT_EQ(Player().currentRightCount, 0) << thumb;
    Down(place, thumb);
  }
  EXPECT_EQ(Player().currentRightCount, 1);
}

TEST_F(Game11Test, APrizeThatIsLeftAloneKeepsTheRun) {
  Game().Tap(Only(kBalloon));
  const auto run = [] { return Player().currentContinueRightCount; };
  // Holds the item by Ref and tests it before each frame, as it may be gone while frames run. It
  // gives up after 500 frames, which are 10 seconds.
  const auto pass = [](Ref<Game11Item> item) {
    for (int i = 0; i < 500 && item && !item->IsJudged(); ++i) Stage::Frame(0.02);
  };
  ASSERT_EQ(run(), 1);
  Game().SetOpen(false);  // nobody touches anything, and what comes beside it has just come
  pass(&Only(kPrize));
  EXPECT_EQ(run(), 1);
}

}  // namespace
}  // namespace game11
