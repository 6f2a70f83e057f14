// Plates that can't be taken yet, and what is seen of a weight that nobody has loaded in time.
#include "games/game17/Game17Node.h"
#include "tests/games/GameTest.h"

namespace game17 {
namespace {

class Game17EndTest : public GameTestOf<Game17Node> {};

TEST_F(Game17EndTest, APlateThatStillFallsCantBeTaken) {
  Play(17, 7);
  Game().NextQuestion();
  Open();
  Game17Item* last = nullptr;
  // Items whose num is 0 are passed over, and the last of the others is kept.
  for (Game17Item& item : Game().board->All<Game17Item>())
    if (item.num) last = &item;
  // A foot that isn't fully visible yet shows that the plate is still falling, so the first tap
  // really comes too early.
  ASSERT_LT(last->foot->Opacity(), 1);
  Tap(last->Host());
  // isDisable tells here whether the plate was taken: not by the early tap, but by the same tap
  // 1.5 seconds later.
  EXPECT_FALSE(last->isDisable);
  Pass(1.5);
  Tap(last->Host());
  EXPECT_TRUE(last->isDisable);
}

TEST_F(Game17EndTest, OnlyThePlatesThatWereSoughtKeepTheirColours) {
  ASSERT_TRUE(Games::Start(17, 1, wire::CHALLENGE));
  for (int i = 0; i < 2000 && !Game().IsOpen(); ++i) Stage::Frame(0.02);
  ASSERT_TRUE(Game().IsOpen());
  SingleGameManager::Instance().TimeUpGameOver();
  for (int i = 0; i < 20; ++i) Stage::Frame(0.02);
  int kept = 0;
  // Adds up the weights that are still fully visible; they must make exactly the weight that was
  // asked for.
  for (Game17Item& item : Game().board->All<Game17Item>())
    if (item.Host().Opacity() == 1) kept += item.num;
  EXPECT_EQ(kept, Game().currentTargetNum);
  // With the 20 frames above this is 1.7 seconds after the time ran out.
  for (int i = 0; i < 65; ++i) Stage::Frame(0.02);
  EXPECT_FALSE(Game().staysForResult) << "it can't be read so soon";
}

}  // namespace
}  // namespace game17
