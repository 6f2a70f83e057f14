// What becomes of rings under resting fingers, in a play with the game's own tables.
#include "engine/input/Pointer.h"
#include "games/game8/Game8Node.h"
#include "tests/games/GameTest.h"

namespace game8 {
namespace {

class Game8RingsTest : public GameTestOf<Game8Node> {
 protected:
  // The game is started here, but its round isn't open yet; a test calls Open() itself, so that it
  // can also act before that.
  void SetUp() override {
    GameTest::SetUp();
    ASSERT_TRUE(Games::Start(8, 1, wire::CHALLENGE));
  }
  static Vec2 On(Game8Path& path, float x) { return path.Host().ToWorld({x, 250}); }
  // A ring whose picture has its middle at that height.
  static void Ring(Game8Path& path, bool isOwn, float y) {
    // Takes the first colour whose TrackID equals the path's ConfigID for an own ring, or differs
    // from it for a foreign one. If no colour fits, no ring is made and only the time below
    // passes.
    for (const Game8Color& color : Game().Colors()) {
      if ((color.TrackID == path.ConfigID) != isOwn) continue;
      Game8Bullet& ring = Game().CreateBullet(path, color);
      // The ring is moved by the distance its picture's middle is off, as its own position needn't
      // be that middle: with the middle at 30 and 100 wanted, it moves by 70.
      const Vec2 middle = path.Host().ToLocal(ring.entity->Host().WorldRect().Center());
      ring.Host().SetPosition(ring.Host().Position() + Vec2{0, y - middle.y});
      break;
    }
    // Eleven frames are 0.22 seconds, in which the ring moves on and can be judged while the
    // caller's finger still rests.
    for (int i = 0; i < 11; ++i) Stage::Frame(0.02);
  }
};

TEST_F(Game8RingsTest, RingsAreJudgedAtTheBarAndInTheWater) {
  Open();
  Game8Path& path = *Game().Paths().at(0);
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  const float bar = path.AttackerTopY + 4, low = path.AttackerBottomY + 12, edge = -80;
  const struct {
    bool isHeld, isOwn;
    float from;
    int right, wrong, miss;  // after it
  } cases[] = {{true, false, bar, 1, 0, 0},   {true, false, low, 2, 0, 0},
               {true, true, bar, 2, 1, 0},    {false, true, edge, 3, 1, 0},
               {false, false, edge, 3, 1, 1}, {false, false, bar, 3, 1, 1}};
  // The counts run on from case to case. A held path scores a foreign ring as right and its own as
  // wrong; at the edge without a finger it is the reverse, but the foreign one is a miss. The last
  // ring starts at the bar with no finger there and isn't judged yet. The player's wrong count
  // takes in the misses, the record's doesn't.
  for (const auto& each : cases) {
    SCOPED_TRACE(testing::Message() << each.isHeld << each.isOwn << each.from);
    if (each.isHeld) Pointers::Down(1, On(path, 0));
    Ring(path, each.isOwn, each.from);
    if (each.isHeld) Pointers::Up(1, On(path, 0));
    const auto& record = Game().Record();
    EXPECT_EQ(record.right_count(), each.right);
    EXPECT_EQ(record.wrong_count(), each.wrong);
    EXPECT_EQ(record.miss_count(), each.miss);
    EXPECT_EQ(player.currentRightCount, each.right);
    EXPECT_EQ(player.currentWrongCount, each.wrong + each.miss);
  }
  // A set time makes the rates predictable: 3 right ones in 8 seconds are 0.375, reported as 0.38.
  // The total of 5 leaves out the sixth ring, which wasn't judged.
  Game().Model().playTime = 8;
  const wire::Game8DepthData data = Game().Model().GenDepthData();
  EXPECT_EQ(data.total_count(), 5);
  EXPECT_FLOAT_EQ(data.right_frequency(), 0.2f);
  EXPECT_FLOAT_EQ(data.judging_frequency(), 0.5f);
  EXPECT_FLOAT_EQ(data.history_right_frequency(), 0.38f);
}

// After its splash a ring waits to be the next one, on any slide.
TEST_F(Game8RingsTest, RingsComeAgainAsNew) {
  Open();
  Game8Path &left = *Game().Paths().at(0), &right = *Game().Paths().at(1);
  Pointers::Down(1, On(left, 0));
  Ring(left, false, left.AttackerTopY + 4);
  Pointers::Up(1, On(left, 0));
  Game8Bullet& ring = *left.bullets->GetBelow<Game8Bullet>();
  EXPECT_FALSE(ring.IsAlive);
  EXPECT_TRUE(ring.hit->IsActive());
  // The splash may take up to 20 frames, or 0.4 seconds; the limit keeps a ring that never goes
  // away from hanging the test.
  for (int i = 0; i < 20 && ring.IsActive(); ++i) Stage::Frame(0.02);
  ASSERT_FALSE(ring.IsActive());

  const Game8Color& color = Game().Colors().back();
  // Comparing addresses proves that the same object is used again, now under the other path. What
  // the splash changed must therefore be set back, which the checks below look at.
  ASSERT_EQ(&Game().CreateBullet(right, color), &ring);
  EXPECT_TRUE(ring.IsAlive && ring.Host().IsInside(*right.bullets));
  for (int i = 0; i < 10; ++i) Stage::Frame(0.02);  // nothing old goes on
  EXPECT_FALSE(ring.hit->IsActive());
  EXPECT_EQ(ring.entity->GetColor(), color.BulletColor);
  EXPECT_EQ(ring.go->Position(), Vec2{});
  EXPECT_EQ(ring.Host().Opacity(), 1);
}

TEST_F(Game8RingsTest, TheBarFallsWithTheLastFinger) {
  Game8Path &left = *Game().Paths().at(0), &right = *Game().Paths().at(1);
  Stage::Frame(0.02);
  Pointers::Down(1, On(left, -40));
  Stage::Frame(0.02);
  EXPECT_FALSE(left.IsRaised());
  Open();  // it has been there before the round
  Stage::Frame(0.02);
  EXPECT_TRUE(left.attackerImage->Host().IsActive());
  Pointers::Down(2, On(left, 40));
  Pointers::Down(3, On(right, 0));
  Stage::Frame(0.02);
  EXPECT_TRUE(right.attackerImage->Host().IsActive());
  // Finger 2 still rests on the left path, so its bar stays up until that finger slides over to
  // the right one.
  Pointers::Up(1, On(left, -40));
  Stage::Frame(0.02);
  EXPECT_TRUE(left.IsRaised());
  Pointers::Move(2, On(right, 40));
  Stage::Frame(0.02);
  EXPECT_FALSE(left.attackerImage->Host().IsActive());
  EXPECT_TRUE(right.IsRaised());
}

}  // namespace
}  // namespace game8
