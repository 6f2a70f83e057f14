// What the karts meet on the road, in plays with the game's own tables.
#include "games/game18/Game18Node.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

namespace game18 {
namespace {

constexpr auto kNone = Game18ObstacleType::Null, kTyres = Game18ObstacleType::Obstacle,
               kCup = Game18ObstacleType::Gold;

class Game18Test : public GameTestOf<Game18Node> {
 protected:
  static const SingleGamePlayer& Player() { return SingleGamePlayerManager::GetSelfPlayer(); }
  template <class Condition>
  static bool DriveUntil(Condition isReached) {
    for (int i = 0; i < 200 && !isReached(); ++i) Game().Move(20);
    return isReached();
  }
};

TEST_F(Game18Test, TwoKartsInTyresAreOneCrash) {
  Play(18, 1);
  Game().lesson = {{{{kTyres, kCup}, {kTyres, kNone}}}};
  for (auto& runway : Game().runways) runway->Clear();
  ASSERT_TRUE(DriveUntil([] { return Player().currentWrongCount > 0; }));
  EXPECT_EQ(Player().currentWrongCount, 1);
  const auto change = [](size_t runway) {
    Tap(Game().runways[runway]->Host());
    return Game().runways[runway]->car->lane;
  };
  EXPECT_EQ(change(0), 0);  // not while all stands still
  Pass(1.2);
  EXPECT_EQ(Player().currentWrongCount, 1);
  EXPECT_EQ(change(0), 1);
  EXPECT_EQ(change(1), 1);
  Pass(0.2);

  // The same row again: one kart takes the cup, both leave the tyres behind.
  ASSERT_TRUE(DriveUntil([] { return Player().currentRightCount > 0; }));
  EXPECT_EQ(Player().currentPlusScore, Game().Row().PerPlusScore);
  EXPECT_EQ(Game().Record().avoidance_count(), 0);
  ASSERT_TRUE(DriveUntil([] { return Game().Record().avoidance_count() > 1; }));
  DriveUntil([] { return false; });
  EXPECT_EQ(Game().Record().avoidance_count(), 2);
  EXPECT_EQ(Player().currentRightCount, 1);
  EXPECT_EQ(Player().currentWrongCount, 1);
}

// Also on the fastest road, and without a cup missed.
TEST_F(Game18Test, WhoLooksOneRowAheadNeverCrashes) {
  for (const int level : {1, 6, 10}) {
    SCOPED_TRACE(level);
    Random::Main().Seed(static_cast<uint64_t>(level));
    Play(18, level);
    Person person({"perfect", 0, 1'000'000});
    int frames = 0;
    for (; Game().IsOpen() && frames < 2000; ++frames) {
      person.Play();
      Stage::Frame(0.03);
    }
    EXPECT_GT(frames, 1900);
    EXPECT_GT(Player().currentRightCount, 30);
    EXPECT_EQ(Player().currentWrongCount, 0);
    // Who lets the karts run must not win.
    const float idle = 60 * Game().Row().MoveSpeed() * Game().Row().DistanceScore();
    EXPECT_GT(Game().Model().gameConfig->commonConfig.levelUpScore, 2 * idle);
  }
}

}  // namespace
}  // namespace game18
