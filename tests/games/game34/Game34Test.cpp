/*
 * Tests a game in which lights come and go and those of one colour have to be touched. The dealing
 * is checked by counting, the report by filling in a record by hand, and the rest by playing with
 * a fixed seed and short frames. Presses, misses and touches of other colours end up in the
 * round's record and in the player's wrong count, so the tests compare the two.
 */
#include <set>

#include "foundation/MultilingualManager.h"
#include "game/teaching/BaseTeaching.h"
#include "game/teaching/GameTeachingNode.h"
#include "game/teaching/TalkTeaching.h"
#include "games/game34/Game34Node.h"
#include "tests/games/GameTest.h"

namespace game34 {
namespace {

// Luck decides where the targets are, but not how many.
TEST(Game34RulesTest, EveryFlightBringsAsManyTargets) {
  Random chance(3);
  // With 16 cells, 0.75 makes 12 coloured ones; 0.45 of these is 5.4, so 5 disturb and 7 are
  // targets. In the last case 0.9 of a cell is rounded to one, and that one stays a target.
  const struct {
    float colored, others;
    int colors, cells, targets, disturbing;
  } cases[] = {{0.6f, 0, 0, 9, 5, 0},
               {0.75f, 0.45f, 2, 16, 7, 5},
               {0.85f, 0.5f, 4, 16, 7, 7},
               {1, 0, 0, 9, 9, 0},
               {0.1f, 0.9f, 1, 9, 1, 0}};
  for (const auto& one : cases) {
    Game34RoundConfig round;
    round.targetProbability = one.colored;
    round.disturbProbability = one.others;
    round.disturbColorCount = one.colors;
    std::set<std::vector<int>> orders;
    for (int i = 0; i < 20; ++i) {
      const Colors colors = ChooseColors(8, one.colors, chance);
      std::vector<int> lights = DealLights(round, colors, one.cells, chance);
      ASSERT_EQ(lights.size(), static_cast<size_t>(one.cells));
      EXPECT_EQ(std::ranges::count(lights, colors.target), one.targets);
      EXPECT_EQ(std::ranges::count(lights, kNeutral), one.cells - one.targets - one.disturbing);
      // Each light becomes 1 for a target and 0 for the rest. Otherwise a change of colours alone
      // would look like a new order.
      for (int& light : lights) light = light == colors.target;
      orders.insert(lights);
    }
    // When all cells are targets there is only one order, so more than one is expected just when
    // some cell isn't.
    EXPECT_EQ(orders.size() > 1, one.targets < one.cells);
  }
}

class Game34Test : public GameTestOf<Game34Node> {
 protected:
  void SetUp() override {
    GameTest::SetUp();
    // The seed has to be set before Play, or the round would be dealt from whatever state the
    // shared generator is in.
    Random::Main().Seed(2);
    Play(34, 2);
  }
  // Until the next one that is, or isn't, of the target's colour.
  static Vec2 Await(bool isTarget) {
    // A light that fits already is waited out first, so the one returned has only just come on and
    // its whole time is left.
    const auto isLit = [&] { return Game().lit && Game().IsTarget() == isTarget; };
    while (isLit()) Stage::Frame(0.02);
    while (!isLit()) Stage::Frame(0.02);
    return Game().lit->Host().WorldPosition();
  }
};

// The press counts, however late the finger leaves; a second one adds nothing.
TEST_F(Game34Test, PressedInTimeAndLiftedLate) {
  // The comma makes Await run before the light is read. The reference is kept so that it can be
  // compared after the light has moved on.
  const Ref<Game34Item> first = (Await(true), Game().lit);
  const Vec2 place = first->Host().WorldPosition();
  // Targets may have gone by during the wait, so later counts are measured against this number and
  // not against zero.
  const int missed = Game().Record().wrong_miss_count();
  Pass(Game().Row().intervalTime - 0.1);
  // Finger 1 presses just before the light leaves and stays down, while the tap with another
  // finger is the second press that must add nothing.
  Down(place, 1);
  Tap(place);
  Pass(0.3);
  EXPECT_NE(Game().lit, first);
  Up(place, 1);
  Tap(place);  // it is dark by now
  EXPECT_EQ(Game().Record().right_count(), 1);
  EXPECT_EQ(Game().Record().wrong_miss_count(), missed);
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentWrongCount, missed);

  Tap(Await(false));
  EXPECT_EQ(Game().Record().right_count(), 1);
  // The player's wrong count holds the misses as well as the wrong touch. Both are read now
  // because more targets may have been missed meanwhile.
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentWrongCount,
            Game().Record().wrong_miss_count() + 1);
}

TEST_F(Game34Test, TheReportOfAPlay) {
  // The last value agrees with caught and ignored over these and the wrong ones: 6/8 is 0.75 and
  // 1/9 is 0.11. With nothing lit, the first rate is 1 and the second 0.
  const struct {
    int lit, caught, missed, others, ignored, wrong;
    float right, sure;
  } cases[] = {
      {10, 4, 2, 2, 2, 2, 0.6f, 0.75f}, {10, 0, 8, 1, 1, 8, 0, 0.11f}, {0, 0, 0, 0, 0, 0, 1, 0}};
  for (const auto& one : cases) {
    auto& record = Game().Record();
    record.set_total_count(one.lit);
    record.set_right_count(one.caught);
    record.set_wrong_miss_count(one.missed);
    record.set_interfere_count(one.others);
    record.set_interfere_click_count(one.ignored);
    SingleGamePlayerManager::GetSelfPlayer().currentWrongCount = one.wrong;
    const wire::Game34DepthData all = Game().Model().GenDepthData();
    EXPECT_FLOAT_EQ(all.right_rate(), one.right);
    EXPECT_FLOAT_EQ(all.history_eye_resolution_rate(), one.sure);
  }
}

class Game34TeachingTest : public GameTestOf<Game34Node> {};

// Who has caught up on a missed one and then touches another colour reads about the colour, and
// meets it again.
TEST_F(Game34TeachingTest, TheHintIsAboutTheLastMistake) {
  Random::Main().Seed(2);
  GameTeachingNode::OpenGameTeaching(34, wire::CHALLENGE, wire::GAME_TYPE_NORMAL, false);
  Frames(3);
  const SceneObject& tutorial = GameTeachingNode::gameTeachingNode->Host();
  const auto& words = tutorial.GetBelow<TalkTeaching>()->talkContent;
  const auto await = [](const auto& isSo) {
    // At most 1000 frames, or 20 seconds of play, so a state that never comes fails instead of
    // hanging.
    for (int frame = 0; frame < 1000 && !isSo(); ++frame) Stage::Frame(0.02);
    ASSERT_TRUE(isSo());
  };
  const auto touch = [] { Tap(Game().lit->Host()); };
  await([] { return Game().IsOpen() && Game().lit; });
  touch();
  // The first target was caught; now one is let go by until the lesson stops and waits for it.
  await([&] { return tutorial.GetBelow<BaseTeaching>()->IsAlone() && Game().IsAwaited(); });
  Frames(2);
  EXPECT_EQ(words->GetText(), Game().GetLanguage("800134010"));
  touch();
  await([] { return Game().lit && !Game().IsTarget(); });
  const Ref<Game34Item> other = Game().lit;
  touch();
  Frames(2);
  EXPECT_EQ(words->GetText(), MultilingualManager::Format("800134009", Game().TargetName()));
  // The touched wrong light comes back after the dark. The first time it is touched again, so it
  // must return once more; the second time it is left alone and another may follow.
  for (int i = 0; i < 2; ++i) {
    await([] { return !Game().lit; });
    await([] { return Game().lit; });
    EXPECT_EQ(Game().lit, other);
    if (i == 0) touch();
  }
  await([&] { return Game().lit != other; });
  EXPECT_FALSE(other->answer) << "it was left alone in the end";
}

}  // namespace
}  // namespace game34
