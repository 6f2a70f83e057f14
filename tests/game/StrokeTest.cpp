// Fingers that draw over a board's cells, and what moves along a way.
#include "game/kit/CellBoard.h"
#include "game/kit/CellStrokes.h"
#include "game/kit/Travel.h"
#include "tests/game/SmallGameTest.h"

namespace {

// Tests how a finger's path becomes a list of cells, how a page of a board turns and how an object
// travels along a way. DrawGame fills a board of 25 blank cells and hangs its notes on the
// callbacks of CellStrokes; the tests move numbered fingers through Pointers, let time pass and
// compare the notes. SetUp has the round open already, so each test begins with a board that can
// be touched.
class PaperCell : public GamePiece {
  COMPONENT(PaperCell, GamePiece)
 public:
  void Show(int) {}
  unsigned Handles() const override { return 0; }
};
EXPOSE(PaperCell)

// Notes what is drawn on a board of five by five.
class DrawGame : public SingleGameBase {
  COMPONENT(DrawGame, SingleGameBase)
 public:
  Ref<CellBoard> board;
  std::vector<int> drawn;
  int ends = 0, lifts = 0;
  void LoadRoundScene() override {
    board->Fill<PaperCell>(std::vector<int>(25));
    auto* strokes = board->Get<CellStrokes>();
    strokes->onBegin = [this](int cell) {
      drawn = {cell};
      // Refuses a stroke that begins on the last cell. The cell is noted before that, so a refused
      // stroke still leaves {24}.
      return cell != 24;
    };
    strokes->onEnter = [this](int cell) { drawn.push_back(cell); };
    strokes->onLift = [this] { ++lifts; };
    strokes->onEnd = [this] { ++ends; };
  }
};
EXPOSE(DrawGame, board)

class StrokeTest : public SmallGameTest {
 protected:
  void SetUp() override {
    SmallGameTest::SetUp();
    tables["Game990Config"] = Table("Level|SceneType|PassRound|GameTime|ErrorTimes\n1|1|1|60|-1");
    tables["Game990PassConfig"] = Table("RoundId|SceneType\n1|1");
    templates["Game/SingleGame/SingleGame990/Prefab/SingleGame990"] =
        R"(<DrawGame><CellBoard name="board" left="48" right="48" top="470"><With><CellStrokes/></With>
             <Image left="0" right="0" top="0" bottom="0"/></CellBoard></DrawGame>)";
    templates["Game/SingleGame/SingleGame990/Prefab/PaperCell"] =
        R"(<PaperCell size="200 200"><Image size="200 200"/></PaperCell>)";
    ASSERT_TRUE(Start(wire::CHALLENGE));
    AwaitRound();
    Pass(0.5);
  }
  static DrawGame& Game() {
    return static_cast<DrawGame&>(*SingleGameManager::Instance().currentGame);
  }
  // The middle of a cell, or so many steps beside it.
  static Vec2 At(int cell, Vec2 beside = {}) {
    // Asks the board where it is now, so the point is right even while the board is sliding.
    // `beside` counts in steps between cells.
    const CellBoard& board = *Game().board;
    return board.Host().ToWorld(board.Host().LocalRect().Center() + board.PlaceOf(cell) +
                                beside * board.Step());
  }
};

TEST_F(StrokeTest, AFingerTakesEveryCellOnItsWay) {
  Down(At(0), 3);
  // One jump over three cells: 1 and 2 were never under the finger but must be taken in order.
  Pointers::Move(3, At(3));  // at once
  Pass(0.1);
  EXPECT_EQ(Game().drawn, (std::vector{0, 1, 2, 3}));
  // 0.6 of a step is past the halfway line, yet no new cell is added, so a shaky finger doesn't
  // slip into another row.
  Pointers::Move(3, At(3, {0, -0.6f}));  // close to the next row is not in it
  Pass(0.1);
  EXPECT_EQ(Game().drawn.size(), 4u);
  // From 3 to 9 is one column and one row, so the way leads over 4 or 8, whichever comes first.
  Pointers::Move(3, At(9));  // slanting: by way of a neighbour
  Pass(0.1);
  ASSERT_EQ(Game().drawn.size(), 6u);
  EXPECT_TRUE(Game().drawn[4] == 4 || Game().drawn[4] == 8);
  EXPECT_EQ(Game().drawn[5], 9);
  Pointers::Move(3, At(9, {9, 0}));  // beyond the board
  Pass(0.1);
  EXPECT_EQ(Game().drawn.size(), 6u);
}

TEST_F(StrokeTest, AStrokeBelongsToItsFingerAndItsRound) {
  // The stroke is refused, so the move to 22 adds nothing and no end is counted either.
  Down(At(24));  // refused
  Pointers::Move(0, At(22));
  Up(At(22));
  EXPECT_EQ(Game().drawn, std::vector{24});

  Down(At(10), 1);
  // The second finger neither draws nor ends the first one's stroke when it lifts.
  Down(At(0), 2);
  Pointers::Move(2, At(2));
  Pointers::Move(1, At(11));
  Pass(0.1);
  EXPECT_EQ(Game().drawn, (std::vector{10, 11}));
  Pointers::Up(2, At(2));
  Pass(0.1);
  EXPECT_EQ(Game().ends, 0);

  // Ending the round ends the stroke, but it isn't a lift: the finger is still down.
  Game().EndRound();
  Pass(0.1);
  EXPECT_EQ(Game().ends, 1);
  EXPECT_EQ(Game().lifts, 0);
  Game().LoadRound();
  Game().BeginRound();
  // Finger 1 has been down since the last round, and its moves must not draw in the new one.
  Pointers::Move(1, At(13));
  Pass(0.1);
  EXPECT_EQ(Game().drawn, (std::vector{10, 11}));
  Pointers::Up(1, At(13));
  // A tap is a whole stroke with a lift and an end. The cancelled touch after it ends without a
  // lift, which makes one lift and three ends in all.
  Tap(At(5));
  Down(At(6));
  Pointers::Cancel(0);
  Pass(0.1);
  EXPECT_EQ(Game().lifts, 1);
  EXPECT_EQ(Game().ends, 3);
}

// The board that leaves and the one that comes are the same; it can be touched where it is seen.
TEST_F(StrokeTest, PagesLeaveToTheLeftAndComeFromTheRight) {
  CellBoard& board = *Game().board;
  const float home = board.Host().WorldPosition().x;
  const auto away = [&] { return board.Host().WorldPosition().x - home; };
  board.isPage = true;
  Game().NextQuestion();
  // Just before the turn the board is far to the left; 0.1 seconds later it has jumped to the
  // right side and is coming in.
  Pass(CellBoard::kTurning - 0.05);
  EXPECT_LT(away(), -200);
  Pass(0.1);
  EXPECT_GT(away(), 400);
  Pass(0.15);
  EXPECT_NE(away(), 0);
  // Still sliding, so the touch must be matched to where the cell is seen, not to where it will
  // rest.
  Tap(At(7));
  EXPECT_EQ(Game().drawn, std::vector{7});
  Pass(0.2);
  EXPECT_EQ(away(), 0);
}

// The Ref is a copy kept by the routine, while `hasArrived` must outlive it. The flag is written
// only when Travel comes back.
Routine Note(SceneObject& host, Ref<SceneObject> traveller, bool* hasArrived) {
  *hasArrived = co_await Travel(*traveller, {{0, 0}, {100, 0}, {100, 300}}, 4, true);
}

TEST_F(StrokeTest, TravellersArriveUnlessTheyAreDestroyed) {
  SceneObject& game = Game().Host();
  SceneObject *first = SceneObject::Create("first", &game),
              *second = SceneObject::Create("second", &game);
  bool hasArrived = false, isGoneArrived = false;
  (void)Game().Start(Note(game, first, &hasArrived));
  (void)Game().Start(Note(game, second, &isGoneArrived));
  // The way is 100 and then 300 long, 400 in 4 seconds. After 2 seconds 200 are done: all of the
  // first leg and 100 of the second, so the traveller is at (100, 100) and turned by 90 degrees.
  Pass(2);
  EXPECT_NEAR(first->Position().x, 100, 1);
  EXPECT_NEAR(first->Position().y, 100, 12);
  EXPECT_NEAR(first->Angles().z, 90, 0.1);
  second->Destroy();
  // At 3.9 seconds it is still on its way, at 4.2 it has arrived.
  Pass(1.9);
  EXPECT_FALSE(hasArrived);
  Pass(0.3);
  EXPECT_TRUE(hasArrived);
  EXPECT_FALSE(isGoneArrived);
  EXPECT_EQ(first->Position(), (Vec2{100, 300}));
}

}  // namespace
