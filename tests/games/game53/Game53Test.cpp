// What touches and landings are worth, in a play with the game's own tables.
#include "games/game53/Game53Node.h"
#include "tests/games/GameTest.h"

namespace game53 {
namespace {

class Game53Test : public GameTestOf<Game53Node> {
 protected:
  // The base has to be set up before a play can start; each test here then begins with a running
  // first level.
  void SetUp() override {
    GameTest::SetUp();
    Play(53, 1);
  }
  // The newest of that kind that is on its way.
  static Game53Item* Drop(Kind kind, float seconds) {
    (void)Game().Start(Game().Fall(kind, seconds));
    // The last match in the field's order wins; it stays null if none of that kind is there.
    Game53Item* newest = nullptr;
    for (Game53Item* item : Game().field->All<Game53Item>())
      if (item->kind == kind) newest = item;
    return newest;
  }
};

TEST_F(Game53Test, TouchesAndLandingsCount) {
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  const auto& record = Game().Record();
  const int right = Game().Model().gameConfig->roundConfig.ClickRightScore;
  const int special = Game().Row().ClickSpecialRightScore;
  // If both scores were equal, the test couldn't tell gold from the others.
  ASSERT_GT(special, right);

  const Game53Item* gold = Drop(Kind::Gold, 9);
  Pass(3);
  // Gold takes three touches, here by three fingers that stay down, and pays nothing before the
  // last.
  for (const int thumb : {0, 1, 2}) {
    EXPECT_EQ(player.currentScore, 0) << thumb;
    Down(gold->Host().WorldPosition(), thumb);
  }
  EXPECT_EQ(player.currentScore, special);
  Game().Tap(*Drop(Kind::Ice, 9));
  EXPECT_EQ(player.currentScore, special + right);

  Game().Tap(*Drop(Kind::Capsule, 9));
  EXPECT_EQ(player.currentWrongCount, 1);
  // Three touches of gold, one of ice and one of the capsule make five; all but the capsule's
  // count as right clicks.
  EXPECT_EQ(record.total(), 5);
  EXPECT_EQ(Game().Model().rightClickNum, 4);

  const Game53Item* saved = Drop(Kind::Capsule, 0.2f);
  // Ten frames of 0.04 are 0.4 seconds, twice what the fall takes.
  for (int i = 0; i < 10; ++i) Stage::Frame(0.04);
  // Gold, ice and the capsule that landed untouched. A landing is no touch, so the total stays at
  // five below.
  EXPECT_EQ(player.currentRightCount, 3);
  const SceneObject* behind = Pointers::Hit(saved->Host().WorldPosition());
  EXPECT_FALSE(behind && behind->IsInside(saved->Host())) << "it hides what comes down there";
  Drop(Kind::Rock, 0.2f);
  for (int i = 0; i < 10; ++i) Stage::Frame(0.04);
  EXPECT_EQ(player.currentWrongCount, 2);
  EXPECT_EQ(record.total(), 5);

  // After the round all stand where they are.
  Game53Item* late = Drop(Kind::Rock, 0.4f);
  // The rock would land after 0.4 seconds; the 0.8 that follow must neither move it nor count it
  // as wrong.
  Game().EndRound();
  const Vec2 place = late->Host().Position();
  for (int i = 0; i < 20; ++i) Stage::Frame(0.04);
  EXPECT_EQ(late->Host().Position(), place);
  EXPECT_EQ(player.currentWrongCount, 2);
}

// Otherwise who aims at a meteorite hits the capsule before it.
TEST_F(Game53Test, CapsulesAndMeteoritesKeepApart) {
  Play(53, 10);
  int together = 0, capsules = 0;
  for (double seconds = 0; seconds < 50; seconds += 0.1) {
    Stage::Frame(0.1);
    const auto items = Game().field->All<Game53Item>();
    for (const Game53Item* capsule : items) {
      // Capsules without a tap handler can't be hit any more, so their distance doesn't matter.
      if (capsule->kind != Kind::Capsule || !capsule->onTap) continue;
      // Counted once for each frame in which it is seen, so one capsule adds many sightings.
      ++capsules;
      together += std::ranges::any_of(items, [capsule](const Game53Item* item) {
        return item->kind != Kind::Capsule &&
               Distance(item->Host().Position(), capsule->Host().Position()) < 150;
      });
    }
  }
  // With too few sightings the share below would say little.
  ASSERT_GT(capsules, 100);
  // Less than one sighting in twenty may have a meteorite within 150 units: of 200, at most 9.
  EXPECT_LT(together * 20, capsules);
}

}  // namespace
}  // namespace game53
