/*
 * Checks when biscuits count as a built house, first on a small house made by hand, then on the
 * game's table, and at last with fingers in a running play. The rule tests call House directly
 * with lists of places. The play tests drag biscuits, partly along the gesture that Answer
 * proposes, and read the result from the record and the player's count of right rounds. How a
 * touch ends, by lifting, by cancelling or not at all, is what tells the last ones apart.
 */
#include "games/game52/Game52Node.h"
#include "tests/games/GameTest.h"

namespace game52 {
namespace {

// Three walls in a corner; the second and the third look alike.
House Corner(bool isAlike) {
  House house;
  house.biscuits.resize(3);
  // A place is row, then column: this biscuit lies two columns beside the first, and the next one
  // two rows from it. All are 2 by 2, so they touch without overlapping.
  house.biscuits[1].place = {0, 2};
  house.biscuits[2].place = {2, 0};
  house.biscuits[0].place = {0, 0};
  for (int i = 0; i < 3; ++i) {
    Biscuit& biscuit = house.biscuits[static_cast<size_t>(i)];
    biscuit.width = biscuit.height = 2;
    // If alike, the kinds are 0, 1, 1, otherwise 0, 1, 2.
    biscuit.kind = isAlike ? std::min(i, 1) : i;
  }
  return house;
}

// Each case is judged three times: with distinct kinds, with the last two alike, and for mere
// contact. Exchanged places {7, 5} and {5, 7} thus fail the first and pass the second. A shift of
// all by five changes nothing, and empty braces stand for the biscuit in the hand.
TEST(Game52RulesTest, OnlyHowTheyLieToEachOtherCounts) {
  const struct {
    const char* what;
    std::vector<Cell> places;
    bool isBuilt, isBuiltAlike, areTogether;
  } cases[] = {
      {"as in the picture", {{0, 0}, {0, 2}, {2, 0}}, true, true, true},
      {"moved", {{5, 5}, {5, 7}, {7, 5}}, true, true, true},
      {"one is off", {{5, 5}, {5, 7}, {7, 6}}, false, false, true},
      {"one is a dot away", {{5, 5}, {5, 7}, {8, 5}}, false, false, false},
      {"only corners meet", {{5, 5}, {5, 7}, {7, 3}}, false, false, false},
      {"in a row", {{5, 5}, {5, 9}, {5, 7}}, false, false, true},
      {"two have changed places", {{5, 5}, {7, 5}, {5, 7}}, false, true, true},
      {"mirrored", {{5, 5}, {5, 3}, {7, 5}}, false, false, true},
      {"two on one place", {{5, 5}, {5, 7}, {5, 7}}, false, false, true},
      {"one is held", {{5, 5}, {5, 7}, {}}, false, false, false},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    EXPECT_EQ(Corner(false).IsBuilt(one.places), one.isBuilt);
    EXPECT_EQ(Corner(true).IsBuilt(one.places), one.isBuiltAlike);
    EXPECT_EQ(Corner(true).AreTogether(one.places), one.areTogether);
  }
}

class Game52Test : public GameTestOf<Game52Node> {};

// Every house of the table has room, and can be built from wherever its biscuits are.
TEST_F(Game52Test, EveryHouseCanBeBuilt) {
  // The fixed seed gives the same layouts at each run, so a failure can be repeated.
  Random chance(1);
  int count = 0;
  for (const JsonData& row : GameConfig::tables("Game52MapDateConfig", 52)) {
    SCOPED_TRACE(++count);
    const House house(row);
    std::vector<Cell> places = house.FirstLayout();
    for (size_t i = 0; i < places.size(); ++i) {
      EXPECT_LE(places[i].row + house.biscuits[i].height, kSide);
      EXPECT_LE(places[i].column + house.biscuits[i].width, kSide);
    }
    // The first round starts from the house's own layout, the later ones from the places scattered
    // at the end of the round before. Neither may happen to be a finished house.
    for (int round = 0; round < 20; ++round) {
      EXPECT_FALSE(house.IsBuilt(places));
      // Only the first missing move is carried out, then the rest is asked for again, because a
      // move can change what is missing. The assertion ends the loop if these moves lead to no
      // house.
      for (size_t moves = 0; !house.IsBuilt(places); ++moves) {
        ASSERT_LE(moves, places.size());
        const House::Move next = house.Missing(places).at(0);
        places[next.biscuit] = next.to;
      }
      // Scattered biscuits may overlap; the house must be reachable from there too.
      for (size_t i = 0; i < places.size(); ++i)
        places[i] = {chance.Range(0, kSide + 1 - house.biscuits[i].height),
                     chance.Range(0, kSide + 1 - house.biscuits[i].width)};
    }
  }
  // Whoever adds or removes a house in the table has to change this number.
  EXPECT_EQ(count, 14);
}

// It hangs where it was taken, stops at the edge, and a second finger finds nothing to do.
TEST_F(Game52Test, ABiscuitNeverGetsLost) {
  Play(52, 1);
  const auto items = Game().tray->All<Game52Item>();
  SceneObject& biscuit = items[0]->Host();
  // Taken away from its middle, the biscuit has to keep this distance to the finger instead of
  // jumping under it.
  const Vec2 home = biscuit.WorldPosition(), grip{60, 40};
  Down(home + grip, 1);
  // Three cells to the right and four down, with 9 units too much each way; after the release the
  // biscuit must lie on whole cells again.
  Pointers::Move(1, home + grip + Vec2{3 * kCell + 9, -4 * kCell - 9});
  Pass(0.2);
  const Vec2 other = items[1]->Host().WorldPosition();
  Down(other, 2);
  Pointers::Move(2, other + Vec2{100, 0});
  Pass(0.1);
  EXPECT_EQ(items[1]->Host().WorldPosition(), other);
  Up(home + grip + Vec2{3 * kCell + 9, -4 * kCell - 9}, 1);
  Pass(0.3);
  EXPECT_NEAR(Distance(biscuit.WorldPosition(), home + Vec2{3 * kCell, -4 * kCell}), 0, 0.1);
  // Only the first finger's biscuit was put down, so the second finger adds nothing to the total.
  EXPECT_EQ(Game().Record().total(), 1);

  Down(biscuit.WorldPosition(), 1);
  // Far beyond the left and the upper edge, so the biscuit is held back at the corner.
  Pointers::Move(1, {-500, 5000});
  Pass(0.2);
  Pointers::Cancel(1);
  Pass(0.5);
  EXPECT_NEAR(Distance(biscuit.WorldPosition(), home), 0, 0.1);  // the corner that it came from
  // A cancelled touch has to undo the look of being held as well, and it counts as a second
  // putting down.
  EXPECT_FLOAT_EQ(biscuit.Scale().x, 1);
  EXPECT_EQ(Game().Record().total(), 2);
}

// The last biscuit lies right when a call takes the finger away.
TEST_F(Game52Test, AHouseIsDoneHoweverTheFingerLeaves) {
  Play(52, 1);
  // The first biscuit is put down by lifting, the second by cancelling; only then is the house
  // complete.
  for (const bool isCancelled : {false, true}) {
    const Gesture move = Game().Answer(true);
    const auto& places = move.fingers.at(0).places;
    ASSERT_EQ(places.size(), 2u);
    const Vec2 to = places[1].Now();
    Drag(places[0].Now(), to);
    Pass(0.2);
    if (isCancelled)
      Pointers::Cancel(0);
    else
      Up(to);
    Pass(0.2);
  }
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentRightCount, 1);
}

// It lies right when the time runs out, but was never put down.
TEST_F(Game52Test, ABiscuitStillHeldWhenTheTimeEndsBuildsNoHouse) {
  Play(52, 1);
  for (int move = 0; move < 2; ++move) {
    const Gesture next = Game().Answer(true);
    const auto& places = next.fingers.at(0).places;
    const Vec2 to = places.at(1).Now();
    Drag(places[0].Now(), to);
    Pass(0.2);
    // The second biscuit stays in the hand at its right place, so the record shows one biscuit put
    // down and no finished house.
    if (move == 0) Up(to);
  }
  Manager().TimeUpGameOver();
  Pass(0.5);
  EXPECT_EQ(Game().Record().total(), 1);
  EXPECT_EQ(Game().Record().number_graphics(), 0);
}

}  // namespace
}  // namespace game52
