// Who is fed, fed twice and still hungry, in a play with the game's own tables.
#include "games/game12/Game12Node.h"
#include "tests/games/LessonTest.h"

namespace game12 {
namespace {

class Game12RunTest : public LessonTest<Game12Node> {
 protected:
  // Looks the fish up anew at each call. The place counts targets alone, in the order in which All
  // lists them, and at() throws if there are fewer.
  static Game12Fish& Fish(size_t place) {
    std::vector<Game12Fish*> fish;
    for (Game12Fish* each : Game().ActorNode->All<Game12Fish>())
      if (each->isTarget) fish.push_back(each);
    return *fish.at(place);
  }
  static void Feed(Game12Fish& fish) {
    // Waits up to 200 frames, 4 seconds, for the turret to be ready, because a shot before that
    // sends nothing.
    for (int i = 0; i < 200 && !Game().Turret->IsReady(); ++i) Stage::Frame(0.02);
    Game().Shoot(fish);
  }
};

TEST_F(Game12RunTest, EveryFishHasItsShrimp) {
  Play(12, 1);
  const auto& player = SingleGamePlayerManager::GetSelfPlayer();
  Game().Shoot(Fish(0));
  EXPECT_EQ(Fish(0).coming, 0) << "none is ready yet";
  // Two on their way to the same fish: the first one feeds it.
  Feed(Fish(0));
  Feed(Fish(0));
  // Only one action is recorded at this moment. After the pause both shrimps have been judged, one
  // as right and one as wrong.
  EXPECT_EQ(player.CurrentRoundActionCount(), 1);
  Pass(1.5);
  EXPECT_EQ(player.currentRightCount, 1);
  EXPECT_EQ(player.currentWrongCount, 1);
  Feed(Fish(1));
  // How long the shrimp flies depends on where the fish is.
  const auto isHungry = [&] { return Fish(2).Host().Find("Game12Hungry") != nullptr; };
  // Runs for 3 seconds at most and stops at the first frame that shows the thought, so the checks
  // below see the moment at which it appears.
  for (int i = 0; i < 150 && !isHungry(); ++i) Stage::Frame(0.02);
  EXPECT_TRUE(isHungry()) << "it got nothing";
  EXPECT_FALSE(Game().IsOpen()) << "as many have landed as there are fish";
  const wire::Game12DepthData report = Game().Model().GenDepthData();
  // Two of the three shrimps were right, and the report gives the rate with two decimals: 0.67,
  // where a bare 2/3 would fail the comparison.
  EXPECT_FLOAT_EQ(report.right_rate(), 0.67f);
}

TEST_F(Game12RunTest, WhoLearnsAndFeedsOneTwiceBeginsAnew) {
  OpenLesson(12);
  // Three fish are needed here: three shrimps with one fish fed twice leave the third fish hungry.
  Await([] { return Teaching().IsAlone() && Game().Row().GenTarget.count == 3; }, true);
  Feed(Fish(0));
  Feed(Fish(0));
  Feed(Fish(1));
  const auto isHungry = [](const Game12Fish* fish) { return !fish->IsHit; };
  // A fresh start is recognised by an open game in which no fish has been hit, though two of them
  // were fed just before.
  Await([&] {
    return Game().IsOpen() && std::ranges::all_of(Game().ActorNode->All<Game12Fish>(), isHungry);
  });
  EXPECT_FALSE(Teaching().IsOver());
}

TEST_F(Game12RunTest, AThoughtAtTheRightEdgeIsSeenWhole) {
  Play(12, 1);
  const auto isAtEdge = [] { return Fish(0).Host().Position().x > 400; };
  // How long the fish takes to get there is left to its swimming, hence the high limit of 20000
  // frames, or 400 seconds of play.
  for (int i = 0; i < 20000 && !isAtEdge(); ++i) Stage::Frame(0.02);
  ASSERT_TRUE(isAtEdge());
  (void)Game().Start(Game().PlaySceneAnimation(false, false));
  Pass(0.3);
  const Rect thought = Fish(0).Host().Need("Game12Hungry").WorldRect();
  EXPECT_LE(thought.Right(), Game().Host().WorldRect().Right());
}

TEST_F(Game12RunTest, OfFishThatCrossTheNearestOneIsFed) {
  Play(12, 10);
  // The touch below can only send a shrimp if one is ready, so this has to come first.
  for (int i = 0; i < 300 && !Game().Turret->IsReady(); ++i) Stage::Frame(0.02);
  SceneObject &behind = Fish(0).Host(), &front = Fish(1).Host();
  // The touch goes to the very middle of the first fish, while the second is about 72 away (60
  // across, 40 along the other axis). Both may lie under the finger, but the first is nearer.
  front.SetPosition(behind.Position() + Vec2{60, 40});
  Pointers::Down(1, behind.WorldPosition());
  // A single millisecond lets the touch be handled before the fish swim on.
  Stage::Frame(0.001);
  EXPECT_EQ(Fish(0).coming, 1);
}

TEST_F(Game12RunTest, WhoEatsNoShrimpsShakesTheirHead) {
  Play(12, 5);
  const auto turtle = []() -> Game12Fish& {
    for (Game12Fish* each : Game().ActorNode->All<Game12Fish>())
      if (!each->isTarget) return *each;
    throw std::runtime_error("only fish swim here");
  };
  // True when all fish that eat are at least 230 away from the turtle, so that a tap on it can't
  // be meant for one of them.
  const auto isAlone = [&] {
    for (size_t i = 0; i < static_cast<size_t>(Game().Row().GenTarget.count); ++i)
      if (Distance(Fish(i).Host().Position(), turtle().Host().Position()) < 230) return false;
    return true;
  };
  // Both must hold in the same frame, as the turtle and the fish keep moving. The wait ends after
  // 60 seconds at the latest.
  for (int i = 0; i < 3000 && !(Game().Turret->IsReady() && isAlone()); ++i) Stage::Frame(0.02);
  ASSERT_TRUE(isAlone());
  Tap(turtle().Host().WorldPosition());
  EXPECT_TRUE(Game().isRefused);
  EXPECT_TRUE(Game().Turret->IsReady()) << "the shrimp is kept";
}

TEST(Game12RulesTest, FishBeginApart) {
  engine::Random chance(1);
  const engine::Vec2 limit{425, 320};
  for (int i = 0; i < 200; ++i) {
    // Asks for 230 between the places but accepts anything above 150. With ten places distance no
    // longer matters, only that all ten are returned.
    const auto places = Spread(5, 230, limit, chance);
    for (size_t a = 0; a < places.size(); ++a)
      for (size_t b = 0; b < a; ++b) EXPECT_GT(Distance(places[a], places[b]), 150);
    EXPECT_EQ(Spread(10, 230, limit, chance).size(), 10u) << "more than there is room for";
  }
}

TEST(Game12RulesTest, FishThatLookAlikeStayClearOfEachOther) {
  engine::Random chance(1);
  Game12RoundConfig round;
  round.MoveSpeed = 115;
  round.RotateSpeed = 7;
  const engine::Vec2 limit{425, 320};
  constexpr int kRounds = 200, kFrames = 500;
  constexpr float kFrame = 0.02f, kOnEachOther = 60;
  int confused = 0;
  for (int i = 0; i < kRounds; ++i) {
    std::vector<Swimmer> school;
    // Each swimmer gets its own place as its first goal; real goals come from SearchTarget once
    // Swim returns false.
    for (const engine::Vec2 place : Spread(6, 230, limit, chance)) school.push_back({place, place});
    bool isConfused = false;
    for (int frame = 0; frame < kFrames; ++frame)
      for (Swimmer& fish : school) {
        // Collected again for each fish and frame, because the fish before it in the school have
        // already moved in this frame.
        std::vector<Swimmer> others;
        for (const Swimmer& other : school)
          if (&other != &fish) others.push_back(other);
        const engine::Vec2 before = fish.place;
        if (!Swim(fish, kFrame, round)) fish.goal = SearchTarget(fish, others, limit, chance);
        // A frame allows a step of 115 * 0.02 = 2.3; the added 0.01 is for rounding.
        ASSERT_LE(Distance(before, fish.place), round.MoveSpeed * kFrame + 0.01f);
        ASSERT_LE(std::abs(fish.place.x), limit.x + 0.1f);
        ASSERT_LE(std::abs(fish.place.y), limit.y + 0.1f);
        for (const Swimmer& other : others)
          isConfused = isConfused || Distance(fish.place, other.place) < kOnEachOther;
      }
    // Adds 1 for a round however many frames had two fish closer than 60.
    confused += isConfused;
  }
  // 200 / 50 is 4, so at most three rounds may have fish on top of each other.
  EXPECT_LT(confused, kRounds / 50);
}

}  // namespace
}  // namespace game12
