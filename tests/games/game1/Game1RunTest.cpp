// Engines on their way, in a play with the game's own tables.
#include <set>

#include "games/game1/Game1Node.h"
#include "games/game1/TargetGrid.h"
#include "net/MessageProcessor.h"
#include "net/protocol/wrappers.pb.h"
#include "tests/games/GameTest.h"

namespace game1 {
namespace {

class Game1RunTest : public GameTestOf<Game1Node> {
 protected:
  // Waits at most 2000 frames of 0.01 s, which is 20 s. The assertion leaves only this function,
  // so a caller goes on after a failure.
  template <class Condition>
  static void Until(Condition condition) {
    for (int i = 0; i < 2000 && !condition(); ++i) Stage::Frame(0.01);
    ASSERT_TRUE(condition());
  }
  // The first engine, as soon as it has come so far on its way from one cell to the next.
  static ItemActor& Follow(int cells, float part) {
    // Each call starts a new play, so use only the engine from the latest call.
    Play(1, 1);
    ItemActor& engine = *Game().Host().GetBelow<ItemActor>();
    const int start = engine.Cell;
    // Adding kSize to a cell leads one row down, so this counts cells straight below the start.
    Until([&] {
      return engine.Cell == start + cells * Game1Map::kSize && engine.Part(*Game().board) >= part;
    });
    return engine;
  }
  static void TurnDisc() {
    // Calls the handler of the disc itself, without a touch on the screen.
    auto& disc = *Game().Host().GetBelow<SwitchGrid>();
    disc.onTap(disc);
  }
};

// In level 1 the disc lies three cells below the tunnel.
TEST_F(Game1RunTest, AnEngineTakesTheWayThatTheDiscShowsWhenItGetsThere) {
  for (const bool isLate : {false, true}) {
    SCOPED_TRACE(isLate);
    // Late is just after the engine has entered the cell of the disc, early is at 96 percent of
    // the way from the cell above it.
    const ItemActor& engine = isLate ? Follow(3, 0.02f) : Follow(2, 0.96f);
    const int disc = Game().Map().Search(ITEMTYPE::SWITCH).at(0);
    const FORWARD before = Game().Map()[disc].forward;
    TurnDisc();
    const FORWARD after = Game().Map()[disc].forward;
    EXPECT_NE(before, after);
    Until([&] { return engine.Cell == disc; });
    // The direction is settled on entering the cell: a later turn leaves this engine on the old
    // track, though it still counts as a change.
    EXPECT_EQ(engine.MoveForward,
              GetToConterAfterMoveForward(FORWARD::DOWN, isLate ? before : after));
    EXPECT_EQ(Game().Record().total_change_track_count(), 1);
  }
}

TEST_F(Game1RunTest, TheFirstEngineMayLookForAnyStation) {
  std::set<int> stations;
  // Twelve new plays, each looked at as soon as its engine is there, have to show both stations.
  for (int i = 0; i < 12; ++i) stations.insert(Follow(0, 0).Target);
  EXPECT_EQ(stations.size(), 2);
}

TEST_F(Game1RunTest, StationsTakeEveryEngineInWhileHelpLasts) {
  for (const bool isHelped : {false, true}) {
    SCOPED_TRACE(isHelped);
    const ItemActor& engine = Follow(2, 0);
    // Away from home.
    const int disc = Game().Map().Search(ITEMTYPE::SWITCH).at(0);
    const auto way = Game().Map().FindWay({engine.Cell, engine.MoveForward, engine.Target});
    // If the disc already shows the right track it is turned away, so that the engine is sure to
    // arrive at the wrong station.
    if (way.at(0).track == Game().Map()[disc].forward) TurnDisc();
    // Cell / kSize is the row. By then the engine is past the disc and can't be led back.
    Until([&] { return engine.Cell / Game1Map::kSize == 5; });
    // Help begins with the server's reply, which is handed in here as if it had arrived.
    if (isHelped) MessageProcessor::AnalysisMessage(wire::WrapReply(wire::GameUseHelp_S2C()));
    const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
    Until([&] { return player.CurrentRoundActionCount() == 1; });
    // The bool counts as 0 or 1: one right arrival with help, none without.
    EXPECT_EQ(player.currentRightCount, isHelped);
    EXPECT_EQ(Game().Record().right_count(), isHelped);
    // A station that never returns to its normal state fails here.
    Until([] { return Game().Host().GetBelow<TargetGrid>()->State == STATETYPE::NORMAL; });
  }
}

TEST_F(Game1RunTest, AnEndlessRoundGoesOnToItsLastEngine) {
  ASSERT_TRUE(Games::Start(1, 1, wire::UN_LIMIT));
  Open();
  const int engines = Game().Row().GenCnt;
  // Every engine is answered wrongly, and still the round may close only after the last.
  for (int i = 1; i <= engines; ++i) {
    EXPECT_TRUE(Game().IsOpen());
    Game().WrongAction();
  }
  EXPECT_FALSE(Game().IsOpen());
}

}  // namespace
}  // namespace game1
