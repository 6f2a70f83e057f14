// What games build on: boards, draws, turning boards, gestures.
#include "game/kit/ArrowPad.h"
#include "game/kit/BoardFlip.h"
#include "game/kit/CellBoard.h"
#include "game/kit/CellEdge.h"
#include "game/kit/ChoiceRow.h"
#include "game/kit/Draws.h"
#include "game/kit/EndlessRoad.h"
#include "game/kit/GameResult.h"
#include "game/kit/Runner.h"
#include "game/kit/TallScreen.h"
#include "tests/game/SmallGameTest.h"
#include "ui/UIUtils.h"

namespace {

class TestPiece : public GamePiece {
  COMPONENT(TestPiece, GamePiece)
 public:
  int number = 0;
  void Show(int model) { number = model; }
};
EXPOSE(TestPiece, number)

// A game with a board, whose pieces note who was touched.
class BoardGame : public SingleGameBase {
  COMPONENT(BoardGame, SingleGameBase)
 public:
  Ref<CellBoard> board;
  std::vector<int> taps;
  void LoadRoundScene() override {
    board->Fill(std::vector<int>{0, 1, 2, 3, 4, 5, 6, 7, 8}, &BoardGame::Tap);
  }
  void Tap(TestPiece& piece) { taps.push_back(piece.number); }
  // The right answer is the middle piece and the wrong one the first, each touched after half a
  // second of thinking.
  Gesture Answer(bool right) override { return {board->All<TestPiece>()[right ? 4 : 0], 0.5f}; }
};
EXPOSE(BoardGame, board)

class KitTest : public SmallGameTest {
 protected:
  // Tables and templates must be in place before Start, which builds the game from them. The half
  // second after the round has begun lets the board come to rest, so that tests can measure and
  // touch it.
  void SetUp() override {
    SmallGameTest::SetUp();
    tables["Game990Config"] = Table("Level|SceneType|PassRound|GameTime|ErrorTimes\n1|1|1|60|-1");
    tables["Game990PassConfig"] = Table("RoundId|SceneType\n1|1");
    templates["Game/SingleGame/SingleGame990/Prefab/SingleGame990"] =
        R"(<BoardGame><CellBoard name="board" left="48" right="48" top="470"/></BoardGame>)";
    templates["Game/SingleGame/SingleGame990/Prefab/TestPiece"] =
        R"(<TestPiece size="200 200"><Image name="face" size="200 200"/></TestPiece>)";
    ASSERT_TRUE(Start(wire::CHALLENGE));
    AwaitRound();
    Pass(0.5);
  }
  static BoardGame& Game() {
    return static_cast<BoardGame&>(*SingleGameManager::Instance().currentGame);
  }
  static SceneObject& Piece(int index) {
    return Game().board->All<TestPiece>()[static_cast<size_t>(index)].Host();
  }
};

// Round the board's edge; a fast one crosses several cells in a frame.
TEST_F(KitTest, ARunnerAsksEachCellForTheWayOn) {
  constexpr double kFrame = 0.08;
  // At 0.03 seconds a cell, one frame of 0.08 covers more than two cells. The runner must still
  // ask at each of them, or it would miss a turn.
  for (const float secondsACell : {0.3f, 0.03f}) {
    SCOPED_TRACE(secondsACell);
    SceneObject* runner = SceneObject::Create("runner", &Game().board->Ground());
    std::vector<int> asked;
    // Goes straight on at odd calls and turns right at even ones: from cell 0 through 1 to corner
    // 2, then down through 5 to 8, and so on. Rows count downwards, so {1, 0} turns into {0, 1}.
    // The seventh call, at cell 3, returns no step and thereby ends the run.
    std::function<Vec2(Vec2, Vec2)> wayOn = [&](Vec2 cell, Vec2 step) -> Vec2 {
      asked.push_back(static_cast<int>(cell.y) * 3 + static_cast<int>(cell.x));
      if (asked.size() == 7) return {};
      return asked.size() % 2 ? step : Vec2{-step.y, step.x};
    };
    const Routine run =
        Game().Start(::Run(*runner, Game().board, {0, 0}, {1, 0}, secondsACell, std::move(wayOn)));
    double time = 0;
    // The limit of 5 seconds turns a runner that never stops into a failed check instead of an
    // endless loop.
    for (; run.IsRunning() && time < 5; time += kFrame) Stage::Frame(kFrame);
    EXPECT_NEAR(time, 7 * secondsACell, kFrame);
    EXPECT_EQ(asked, (std::vector<int>{1, 2, 5, 8, 7, 6, 3}));
    EXPECT_LT(Distance(runner->Position(), Game().board->PlaceOf(3)), 0.01f);
  }
}

TEST_F(KitTest, PiecesLieInRowsAndAreTouchedAtOnce) {
  EXPECT_EQ(Game().board->Columns(), 3);
  const Rect first = Piece(0).WorldRect(), last = Piece(8).WorldRect();
  EXPECT_LT(first.x, last.x);
  // World y grows upwards, so the first row has the greater value.
  EXPECT_GT(first.y, last.y);
  EXPECT_GE(first.width, 88);
  Down(first.Center());
  Down(last.Center(), 1);  // a second finger, and then the same piece again
  // The third finger lands beside the first on piece 0, which is still pressed, and so adds no
  // tap.
  Down(first.Center() + Vec2{9, 9}, 2);
  EXPECT_EQ(Game().taps, (std::vector{0, 8}));
  Game().SetOpen(false);
  // The first finger lifts before the tap, so that it is the closed game and not a piece still
  // held that keeps the tap from counting.
  Up(first.Center());
  Tap(first.Center());
  EXPECT_EQ(Game().taps, (std::vector{0, 8}));
}

TEST_F(KitTest, ALongBoardStaysOnTheScreen) {
  Game().board->SetColumns(3);
  // Thirty pieces in three columns make ten rows, 2000 high at full size even without gaps, so the
  // board has to make them smaller.
  Game().board->Fill(std::vector<int>(30), &BoardGame::Tap);
  EXPECT_GE(Game().board->Host().WorldRect().y, 160);
  // The y of a rectangle is its lower edge: the last row may not hang out below the board.
  EXPECT_GE(Piece(29).WorldRect().y, Game().board->Host().WorldRect().y);
}

TEST_F(KitTest, HandsDoWhatGesturesSay) {
  auto* hand = Stage::Lasting().GetOrAdd<Hand>();
  Routine doing = hand->Start(hand->Do(Game().Answer(true)));
  Pass(0.4);
  EXPECT_TRUE(Game().taps.empty());  // still thinking
  Pass(0.3);
  EXPECT_EQ(Game().taps, std::vector{4});
  EXPECT_FALSE(doing.IsRunning());

  bool isEnough = false;
  // Piece 1 is held until the condition turns true, while another finger strokes from piece 2 to a
  // point 50 away from its centre. The condition reads a local variable, which must live as long
  // as the gesture runs.
  const auto both = Gesture::Hold(Piece(1), [&] {
                      return isEnough;
                    }).With(Gesture::Stroke({Piece(2), {Piece(2), {0, 50}}}));
  doing = hand->Start(hand->Do(both));
  Pass(1);
  // After a second the stroke is over and its finger lifted, but the hold goes on.
  EXPECT_EQ(Game().taps, (std::vector{4, 1, 2}));
  EXPECT_TRUE(Piece(1).Get<TestPiece>()->IsPressed());
  EXPECT_FALSE(Piece(2).Get<TestPiece>()->IsPressed());
  isEnough = true;
  Frames(5);
  EXPECT_FALSE(Piece(1).Get<TestPiece>()->IsPressed());
}

TEST_F(KitTest, BoardsTurnWithTheirPieces) {
  using F = BoardFlip;
  const std::vector kinds{F::HorizontalFlip, F::VerticalFlip, F::ClockwiseRotate};
  Random chance(1);
  // The plan goes round the list in order, here from index 1: 1, 2, 0, 1, 2. A kind therefore
  // never follows itself as long as the list has more than one.
  EXPECT_EQ(PlanFlips(kinds, 5, false, chance),
            (std::vector{kinds[1], kinds[2], kinds[0], kinds[1], kinds[2]}));
  EXPECT_TRUE(PlanFlips({}, 3, true, chance).empty());
  // An empty text means that there is no fault. Fewer kinds than turns are fine, but turns without
  // any kind are not, and None does not count as a kind.
  EXPECT_EQ(FaultOfFlips({F::ClockwiseRotate, F::AnticlockwiseRotate, F::VerticalFlip}, 4), "");
  EXPECT_EQ(FaultOfFlips({}, 0), "");
  EXPECT_NE(FaultOfFlips({}, 1), "");
  EXPECT_NE(FaultOfFlips({F::VerticalFlip, F::None}, 1), "");
  EXPECT_NE(FaultOfFlips({static_cast<F>(5)}, 1), "");

  SceneObject& board = Game().board->Host();
  // With its pivot in the centre the board turns on the spot.
  board.SetPivot({0.5f, 0.5f});
  (void)Game().Start(FlipBoard(&board, {F::ClockwiseRotate, F::HorizontalFlip}));
  Pass(1.7);
  Tap(Piece(0));
  // A quarter turn clockwise brings the upper left piece to the upper right and the lower right
  // one to the lower left, so their order from left to right is reversed. The flip that follows
  // mirrors the board and restores that order.
  EXPECT_LT(Piece(8).WorldPosition().x, Piece(0).WorldPosition().x);
  Pass(1.7);
  Tap(Piece(0));  // seen from behind, it is touched where it lies
  EXPECT_GT(Piece(8).WorldPosition().x, Piece(0).WorldPosition().x);
  EXPECT_EQ(Game().taps, (std::vector{0, 0}));

  // What is to be read stands upright on it.
  SceneObject* sign = SceneObject::Create("sign", &board);
  sign->SetPivot({0.5f, 0.5f});
  StandUpright(*sign);
  const Affine& seen = sign->World();
  // These four numbers hold rotation, mirroring and scale. Being those of the identity, they show
  // that the sign undoes both the turn and the flip of the board it hangs on.
  for (const auto& [is, be] : {std::pair{seen.a, 1}, {seen.b, 0}, {seen.c, 0}, {seen.d, 1}})
    EXPECT_NEAR(is, be, 0.001);
}

TEST_F(KitTest, TheRightPieceIsShownAlsoAfterTheLastMistake) {
  Game().roundEnds = RoundEnd::Answers;
  // A Ref becomes empty when its object is destroyed, so the check below tells whether the piece
  // has outlived the end of the round.
  const Ref<SceneObject> right = &Piece(4);
  Game().Wrong(*Piece(0).Get<TestPiece>(), *right->Get<TestPiece>());
  Pass(0.4);
  EXPECT_FALSE(Game().IsOpen());
  ASSERT_TRUE(right);
  EXPECT_TRUE(right->Find("mark"));
}

TEST_F(KitTest, TheLastBoardStaysForTheResult) {
  Game().roundEnds = RoundEnd::Answers;
  Game().Right(*Piece(4).Get<TestPiece>());
  Pass(3);
  // Three seconds after the only round was won, neither have the pieces been cleared away nor has
  // the board faded.
  ASSERT_EQ(Game().board->All<TestPiece>().size(), 9u);
  EXPECT_EQ(Piece(0).Opacity(), 1);
}

TEST_F(KitTest, WhatAMissedMarkLiesAroundKeepsItsStrength) {
  SceneObject* mark = SceneObject::Create("mark", &Game().board->Ground());
  mark->SetSize({900, 200});
  mark->SetPosition(Game().board->PlaceOf(1));  // around the first row
  Game().gameModel->gameConfig->commonConfig.levelUpScore = 10;
  Game().PointOutMissed(*mark->Add<Image>());
  SingleGameManager::Instance().TimeUpGameOver();
  Pass(1);
  // The mark is 900 wide and 200 high around the middle of the top row, so pieces 0 to 2 lie
  // within it and stay at full strength. The other six must have faded.
  for (int i = 0; i < 9; ++i) EXPECT_EQ(Piece(i).Opacity() == 1, i < 3) << i;
}

TEST_F(KitTest, TallScreensBringTheBoardToTheThumbs) {
  templates["Tall"] = R"(<Group><Group name="parts">
    <Group name="ground" left="0" right="0" top="0" bottom="0"/><Text name="title" top="334"/>
    <Group name="board" size="900 900" top="470"/><Group name="keys" size="900 200" top="1400"/>
    <Group name="floor" top="1700" bottom="0"/><Group name="scene" height="300" bottom="0"/>
  </Group></Group>)";
  // Lays the parts out for a screen of this height and returns the distance of each part's top
  // from the screen's top. The ground and the title, which come first, are left out, so the
  // numbers stand for board, keys, floor and scene.
  const auto tops = [&](float height, bool isFilled) {
    SceneObject& parts = *Template::Create("Tall", &Game().Host())->Find("parts");
    // Without pins the edges no longer follow the parent, and the size set next holds.
    parts.Pin(NAN, NAN, NAN, NAN);
    parts.SetSize({1080, height});
    if (isFilled) parts.Find("board")->Pin(0, 0, 470, 90);
    TallScreen::Share(parts);
    std::vector<int> tops;
    for (const SceneObject* part : parts.Children())
      tops.push_back(
          static_cast<int>(std::lround(parts.WorldRect().Top() - part->WorldRect().Top())));
    return std::vector<int>(tops.begin() + 2, tops.end());
  };
  EXPECT_EQ(tops(1920, false), (std::vector{470, 1400, 1700, 1620}));
  // The screen is 420 higher than 1920, and half of that, 210, goes above the board: 470 becomes
  // 680, and keys and floor move along. The scene hangs on the lower edge, so its top is 2340 less
  // 300. A board that is pinned below grows instead, and nothing is moved.
  EXPECT_EQ(tops(2340, false), (std::vector{680, 1610, 1910, 2040}));
  EXPECT_EQ(tops(2340, true), (std::vector{470, 1400, 1700, 2040}));
}

TEST_F(KitTest, ShortScreensShowTheWholeGame) {
  SceneObject& screen = *SceneObject::Create("screen", &Stage::Pages());
  for (const float height : {1728.f, 1920.f, 2340.f}) {
    screen.SetSize({1080, height});
    SceneObject& page = *SceneObject::Create("page", &screen);
    page.Fill();
    UIUtils::ShowWhole(page);
    EXPECT_NEAR(page.WorldRect().y, screen.WorldRect().y, 0.01);
    EXPECT_NEAR(page.WorldRect().width, 1080, 0.01);
    EXPECT_GE(page.Height(), 1920);
    // At 1728 the scale is 0.9. The page is then 1920 high and 1200 wide in its own units, which
    // fills the 1080 of the screen exactly. A higher screen is not scaled up; there the page just
    // gets longer.
    EXPECT_EQ(page.Scale().x, std::min(1.f, height / 1920));
  }
}

TEST_F(KitTest, WhatFollowsAMarkRunsOnceItWasSeen) {
  int seen = 0;
  Game().Marks().ShowResult(false, Bind(&Game(), [&] { ++seen; }));
  Pass(0.7);
  EXPECT_EQ(seen, 0);
  Pass(0.3);
  EXPECT_EQ(seen, 1);
}

TEST_F(KitTest, OnePillTellsOfARun) {
  GameResult& marks = Game().Marks();
  // Returns the places of all marks, so that one comparison checks both how many there are and
  // where they lie.
  const auto pills = [&] {
    std::vector<Vec2> places;
    for (const SceneObject* child : marks.Host().Children())
      if (child->Name() == "mark") places.push_back(child->WorldPosition());
    return places;
  };
  // The middle of the lower edge, as a list of one to compare with the pills.
  const auto edgeOf = [](const SceneObject& board) {
    const Rect box = board.WorldRect();
    return std::vector{Vec2{box.Center().x, box.y}};
  };
  marks.ShowPill("3");
  marks.ShowPill("4");
  EXPECT_EQ(pills(), edgeOf(Game().board->Host()));
  SceneObject* table = SceneObject::Create("table", &Game().Host());
  table->SetSize({1000, 1200});
  // A board set here takes precedence over the game's own, and the pill moves to its edge.
  marks.board = table;
  marks.ShowPill("5");
  EXPECT_EQ(pills(), edgeOf(*table));
}

TEST_F(KitTest, OneChoiceStaysLit) {
  auto* row = Template::Create("Prefab/Game/ChoiceRow", &Game().Host())->Get<ChoiceRow>();
  std::vector<int> heard;
  row->onChoose = [&](int index) { heard.push_back(index); };
  for (const int count : {7, 4}) {  // the second offer replaces the first
    row->Offer(std::vector<std::string>(static_cast<size_t>(count), "a word too long"));
    Frames(2);
    // A new offer starts without a choice.
    EXPECT_EQ(row->Chosen(), -1);
    EXPECT_GE(row->At(0).Host().Width(), 88);
    EXPECT_NEAR(row->At(0).Host().WorldRect().x, row->Host().WorldRect().x, 0.1);
    EXPECT_LE(row->At(0).label->PreferredWidth(), row->At(0).Host().Width());
  }
  Tap(row->At(2).Host());
  Tap(row->At(3).Host());
  Tap(row->At(3).Host());
  EXPECT_EQ(row->Chosen(), 3);
  EXPECT_FALSE(row->At(2).light->IsOn());
  Game().SetOpen(false);
  // In a closed game a tap neither changes the choice nor is reported.
  Tap(row->At(0).Host());
  EXPECT_EQ(row->Chosen(), 3);
  row->Choose(-1);
  EXPECT_EQ(row->Chosen(), -1);
  // Tapping the lit choice again is reported once more, whereas choosing -1 from code is not
  // reported at all.
  EXPECT_EQ(heard, (std::vector{2, 3, 3}));
}

TEST_F(KitTest, TheArrowPressedLastIsHeld) {
  auto* pad = Template::Create("Prefab/Game/ArrowPad", &Game().Host())->Get<ArrowPad>();
  std::vector<Vec2> heard;
  pad->onHold = [&](Vec2 way) { heard.push_back(way); };
  Frames(1);
  // Ways count y downwards, unlike world positions, so up is -1.
  const Vec2 up{0, -1}, left{-1, 0}, none;
  const auto place = [&](Vec2 way) { return pad->Arrow(way).Host().WorldPosition(); };
  // Each step builds on the fingers the earlier ones left behind, so their order must be kept.
  // After Forget, or after the game was closed, a thumb that still lies there counts for nothing
  // until it presses anew.
  const struct {
    const char* what;
    std::function<void()> touch;
    Vec2 held;
  } steps[] = {
      {"one thumb", [&] { Pointers::Down(1, place(up)); }, up},
      {"the other one", [&] { Pointers::Down(2, place(left)); }, left},
      {"the first lets go", [&] { Pointers::Up(1, place(up)); }, left},
      {"it slides on", [&] { Pointers::Move(2, place(up)); }, up},
      {"it slides off", [&] { Pointers::Move(2, {5, 5}); }, none},
      {"and comes back", [&] { Pointers::Move(2, place(left)); }, left},
      {"all is forgotten", [&] { pad->Forget(); }, none},
      {"the thumb still lies there", [&] { Pointers::Move(2, place(left) + Vec2{9, 9}); }, none},
      {"it presses anew", [&] { Pointers::Up(2, {}), Pointers::Down(2, place(left)); }, left},
      {"the game is closed", [&] { Game().SetOpen(false), Pointers::Move(2, place(up)); }, none},
      {"and opens again", [&] { Game().SetOpen(true); }, none},
  };
  for (const auto& [what, touch, held] : steps) {
    SCOPED_TRACE(what);
    touch();
    Frames(1);
    EXPECT_EQ(pad->Held(), held);
    for (const Vec2 way : {up, left}) EXPECT_EQ(pad->Arrow(way).lit->ActiveSelf(), held == way);
  }
  // Only a newly held arrow is reported. Letting go, sliding off and Forget are not, and lifting
  // the first thumb changes nothing while the second holds left.
  EXPECT_EQ(heard, (std::vector{up, left, up, left, left}));
}

// In all four directions: the panels leave no gap, and what lies on the road comes in at one edge
// and leaves at the other.
TEST_F(KitTest, ARoadNeverEnds) {
  templates["Road"] =
      R"(<EndlessRoad size="500 700"><Group name="panel" size="300 200"/><Group name="load"/></EndlessRoad>)";
  auto* road = Template::Create("Road", &Game().Host())->Get<EndlessRoad>();
  Frames(1);
  const Rect area = road->Host().WorldRect();
  for (const Vec2 heading : {Vec2{0, -1}, Vec2{0, 1}, Vec2{-1, 0}, Vec2{1, 0}}) {
    SCOPED_TRACE(testing::Message() << heading.x << " " << heading.y);
    const bool isAcross = heading.x != 0;
    const float length = isAcross ? 500 : 700;
    road->heading = heading;
    road->Clear();
    int left = 0;
    road->onLeave = [&](SceneObject&) { ++left; };
    SceneObject* piece = SceneObject::Create("piece", &Game().Host());
    piece->SetSize({60, 60});
    road->Lay(*piece, 10);
    const Vec2 start = piece->WorldRect().Center();
    // How far the piece's centre is from the edge where things come in, measured along the
    // heading. The piece is 60 long and laid 10 deep, so its centre lies 30 less 10, that is 20,
    // before that edge.
    const float slid = (start.x - area.Center().x) * heading.x +
                       (start.y - area.Center().y) * heading.y + length / 2;
    EXPECT_NEAR(slid, -20, 0.01);
    // The piece's rear end starts 50 before the edge, so it is out after length plus 50. On the
    // road of 700 it is still there at 735 and gone at 770; on the one of 500 the steps are 525
    // and 560.
    for (float gone = 0; gone < length + 49; gone += 35) {
      EXPECT_EQ(left, 0);
      road->Slide(35);
      std::vector<std::pair<float, float>> panels;
      for (SceneObject* child : road->Host().Children()) {
        const Rect rect = child->WorldRect();
        if (child->Name() == "panel")
          panels.push_back(isAcross ? std::pair{rect.x - area.x, rect.Right() - area.x}
                                    : std::pair{rect.y - area.y, rect.Top() - area.y});
      }
      std::sort(panels.begin(), panels.end());
      float covered = 0;
      // Sorted by their start, the panels extend the covered stretch only where they touch it. A
      // gap therefore stops it short of the length.
      for (const auto& [from, to] : panels)
        if (from <= covered + 0.01f) covered = std::max(covered, to);
      EXPECT_GE(covered, length - 0.01f);
      EXPECT_LE(panels.front().first, 0.01f);
    }
    EXPECT_EQ(left, 1);
    EXPECT_EQ(road->load->ChildCount(), 0);
  }
}

TEST_F(KitTest, AFingerMeansTheNearestEdge) {
  using E = CellEdge;
  const CellBoard& board = *Game().board;  // three by three
  const struct {
    Vec2 cells;
    E edge;
    int across;
  } cases[] = {{{1.4f, 1.1f}, {1, 1, E::Right}, 5}, {{1.6f, 1.1f}, {2, 1, E::Left}, 4},
               {{0.1f, 0.3f}, {0, 0, E::Down}, 3},  {{1, 1.7f}, {1, 2, E::Up}, 4},
               {{-0.4f, 1}, {0, 1, E::Left}, -1},   {{2.1f, 3.5f}, {2, 2, E::Down}, -1}};
  // Whole numbers are the centres of cells and halves their borders: 1.4 lies in column 1 near its
  // right edge, 1.6 in column 2 near its left one. A point off the board counts for the closest
  // cell, and beyond an outer edge there is no cell, hence -1.
  for (const auto& [cells, edge, across] : cases) {
    SCOPED_TRACE(testing::Message() << cells.x << " " << cells.y);
    const E found = E::Nearest(board, board.Host().ToWorld(board.PlaceAt(cells)));
    EXPECT_EQ(found, edge);
    EXPECT_EQ(found.Across().CellOn(board), across);
    EXPECT_EQ(found.Across().Middle(), found.Middle());
    // An edge between two cells can be named from either side, and the cell given first decides
    // whose edge it is.
    if (across >= 0) EXPECT_EQ(E::Between(board, found.CellOn(board), across), found);
  }
}

TEST(ColumnsTest, OnlyMaybeForgivesAMissingColumn) {
  // Count has a column but an empty cell, and Speed has no column at all. Both keep the value they
  // had, but a missing column that is not asked for with Maybe throws.
  const JsonData table = Table("Count|Time\n|2.5");
  int count = 7, speed = 8;
  float time = 0;
  Columns row(table[0]);
  row("Count", count)("Time", time).Maybe("Speed", speed);
  EXPECT_EQ(count, 7);  // an empty cell
  EXPECT_EQ(time, 2.5f);
  EXPECT_EQ(speed, 8);
  EXPECT_THROW(row("Speed", speed), std::runtime_error);
}

TEST(DrawsTest, NothingIsDrawnTwice) {
  Random chance(1);
  for (int i = 0; i < 100; ++i) {
    // Up to eleven numbers are asked for where there are only nine, and then all nine come.
    std::vector<int> drawn = DrawNumbers(9, i % 12, chance);
    EXPECT_EQ(drawn.size(), static_cast<size_t>(std::min(i % 12, 9)));
    // unique only finds equal neighbours, so the numbers are sorted first.
    std::sort(drawn.begin(), drawn.end());
    EXPECT_EQ(std::unique(drawn.begin(), drawn.end()), drawn.end());
  }
}

}  // namespace
