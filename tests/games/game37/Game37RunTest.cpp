/*
 * Plays the colouring game through taps, pinches and its own buttons, then reads back the board,
 * the view and the record. SetUp leaves a drawing of three pieces ready to be painted, and most
 * tests go on from there. The board holds the colours and the steps for undo and redo, the palette
 * the chosen pot, the view the zoom, and the record what each finished try brought. The last test
 * shows the drawings of the config table one by one and measures them.
 */
#include "game/SingleGamePlayer.h"
#include "game/top/GameTop.h"
#include "games/game37/Game37Node.h"
#include "tests/games/GameTest.h"

namespace game37 {
namespace {

class Game37RunTest : public GameTestOf<Game37Node> {
 protected:
  void SetUp() override {
    GameTest::SetUp();
    // Seeded before Play, so that the game's random choices are the same in each run.
    Random::Main().Seed(5);
    Play(37, 1);
  }
  static PaintBoard& Board() { return *Game().board; }
  // Asked anew for each tap, since zooming moves the pieces on the screen.
  static Vec2 At(int piece) { return Board().PlaceOf(piece).Now(); }
  // The colours as numbers of pots; -1 for what isn't painted.
  static std::vector<int> Painted() {
    // Counts down from the last pot until it is the very one that PotOf names, compared by
    // address. White matches none and runs down to -1, and PotOf isn't asked about it. With four
    // pots, a piece in the colour of pot 1 goes 3, 2, 1 and stops.
    std::vector<int> pots;
    for (const engine::Color& color : Board().Colors()) {
      int pot = Game().palette->Count() - 1;
      const bool isWhite = color == Board().initColor;
      while (pot >= 0 && (isWhite || &Game().palette->PotOf(color) != &Game().palette->At(pot)))
        --pot;
      pots.push_back(pot);
    }
    return pots;
  }
  // The pot stays chosen afterwards, so a later tap on another piece paints with it again.
  static void Paint(int piece, int pot) {
    Tap(Game().palette->At(pot).Host());
    Tap(At(piece));
  }
};

TEST_F(Game37RunTest, StepsKeepTheColoursAimedAt) {
  using Pots = std::vector<int>;
  Tap(At(0));
  EXPECT_EQ(Painted(), (Pots{-1, -1, -1})) << "no colour is chosen";
  Paint(0, 0);
  Paint(0, 1);  // while the first colour still fades in
  Tap(Game().backBtn->Host());
  // The undone step brings back the whole colour of pot 0, although the piece was still on its way
  // there when pot 1 came.
  EXPECT_EQ(Painted(), (Pots{0, -1, -1}));
  Tap(Game().recdBtn->Host());
  Paint(1, 2);
  EXPECT_EQ(Painted(), (Pots{1, 2, -1}));
  EXPECT_FALSE(Board().CanRedo());

  // A second finger on the drawing: nothing is painted until both are lifted, but the buttons work.
  Down(At(0), 1);
  Tap(At(2), 2);
  Tap(Game().clearBtn->Host());
  EXPECT_EQ(Painted(), (Pots{-1, -1, -1}));
  // Clearing is a single step: one tap on back restores both painted pieces.
  Tap(Game().backBtn->Host());
  Tap(Game().finishBtn->Host());  // it shows the white one
  Up(At(0), 1);
  // Pot 2 is chosen all the while. Had either finger painted, piece 0 or piece 2 would now show a
  // 2.
  EXPECT_EQ(Painted(), (Pots{1, 2, -1})) << "one step";
  Frames(2);
  Tap(Game().finishBtn->Host());
  EXPECT_EQ(Game().Record().report_count(), 0) << "a piece is still white";
  Tap(At(2));
  // Lets the fade end. Painted reads the colours aimed at, while the loop below compares them with
  // what the pieces really show.
  Pass(0.4);
  EXPECT_EQ(Painted(), (Pots{1, 2, 2}));
  for (int i = 0; i < 3; ++i)
    EXPECT_EQ(Board().Piece(i).GetColor(), Board().Colors()[static_cast<size_t>(i)]);
}

TEST_F(Game37RunTest, TwoFingersZoomWithinLimits) {
  ZoomView& view = *Board().view;
  // Off the centre on purpose: zooming about the view's own centre would pass unnoticed if the
  // fingers were there.
  const Vec2 middle = view.Host().WorldPosition() + Vec2{30, 60};
  // Two fingers start at `from` on either side of the middle and end at `to`, while the middle
  // itself wanders by `way`. The scale should change by to / from, within the limits.
  const auto pinch = [&](float from, float to, Vec2 way) {
    Down(middle - Vec2{from, 0}, 1);
    Down(middle + Vec2{from, 0}, 2);
    for (int i = 1; i <= 10; ++i) {
      const float apart = from + (to - from) * static_cast<float>(i) / 10;
      const Vec2 moved = middle + way * (static_cast<float>(i) / 10);
      Move(moved - Vec2{apart, 0}, 1);
      Move(moved + Vec2{apart, 0}, 2);
    }
    EXPECT_TRUE(view.IsMoving());
    Up(middle + way - Vec2{to, 0}, 1);
    Up(middle + way + Vec2{to, 0}, 2);
    Frames(2);
    EXPECT_FALSE(view.IsMoving());
  };
  pinch(200, 300, {50, 0});
  EXPECT_NEAR(view.content->Scale().x, 1.5f, 0.01f);
  const Vec2 place = view.content->Position();
  // A point m from the centre stays put if the content moves by m * (1 - scale), plus the way of
  // the fingers: 30 * -0.5 + 50 = 35 across and 60 * -0.5 = -30 in height.
  EXPECT_NEAR(place.x, 30 * (1 - 1.5f) + 50, 1) << "what lay between the fingers still does";
  EXPECT_NEAR(place.y, 60 * (1 - 1.5f), 1);
  // Each of these asks for eight times the size and a shift of 300, far more than the limits
  // should let through.
  for (int i = 0; i < 4; ++i) pinch(50, 400, {0, 300});
  EXPECT_EQ(view.content->Scale().x, view.maxSize);
  EXPECT_EQ(view.content->Position().y, view.reach.y);
  for (int i = 0; i < 5; ++i) pinch(400, 50, {});
  EXPECT_EQ(view.content->Scale().x, view.minSize);
  EXPECT_FALSE(Board().CanUndo()) << "nothing was painted";
}

TEST_F(Game37RunTest, AWrongPictureStaysOpenAndIsCounted) {
  const auto finish = [](bool right) {
    // The count of reports tells when to stop: a wrong finish runs from 0 to 1, a right one from 1
    // to 2. So it works only in this order, wrong first. Answer is asked again before each tap
    // because the last tap changed what comes next.
    while (Game().Record().report_count() == (right ? 1 : 0)) {
      const Gesture next = Game().Answer(right);
      Tap(next.fingers[0].places[0].Now());
    }
  };
  const auto hasCross = [] { return Board().pieces->Find("Game37Cross") != nullptr; };
  EXPECT_FALSE(hasCross());
  finish(false);
  EXPECT_TRUE(Game().IsOpen());
  Tap(Game().finishBtn->Host());
  EXPECT_EQ(Game().Record().report_count(), 1) << "a double tap is one try";
  Pass(2);
  EXPECT_TRUE(hasCross()) << "what is wrong stays marked";
  Board().Clear();
  EXPECT_FALSE(hasCross());
  // The crosses belong to the step and come back with the colours they judged.
  Board().Undo();
  EXPECT_TRUE(hasCross());
  EXPECT_EQ(SingleGamePlayerManager::GetSelfPlayer().currentWrongCount, 1);
  // One of the three pieces was painted wrong.
  EXPECT_EQ(Game().Record().last_right_count(), 2);
  finish(true);
  EXPECT_FALSE(Game().IsOpen());
  // Set by hand, so that the rates below don't depend on how long the taps and waits took.
  Game().Model().playTime = 15;
  const wire::Game37DepthData sent = Game().Model().GenDepthData();
  EXPECT_EQ(sent.total(), 3);
  EXPECT_EQ(sent.last_right_count(), 3);
  EXPECT_EQ(sent.total_right_count(), 5);
  EXPECT_EQ(sent.right_color_count(), 3);
  // Both tries count: 2 + 3 right pieces out of 2 * 3 are 5 / 6, kept to two decimals.
  EXPECT_FLOAT_EQ(sent.memory_right_rate(), 0.83f);
  EXPECT_FLOAT_EQ(sent.right_effectiveness(), 0.5f) << "the time to remember doesn't count";
  EXPECT_FLOAT_EQ(sent.history_effectiveness(), 0.2f);
}

// Zoomed in one would miss it.
TEST_F(Game37RunTest, WhatIsPointedOutIsInSight) {
  SceneObject& content = *Board().view->content;
  // Zooms in and shifts the content first, so that a step which leaves the view alone fails. Both
  // scale and position must be back exactly.
  const auto zoomsOutFor = [&](auto step) {
    content.SetScale(2);
    content.SetPosition({300, 0});
    step();
    return content.Scale() == Vec2{1, 1} && content.Position() == Vec2{};
  };
  const auto finish = [] { Tap(Game().finishBtn->Host()); };
  EXPECT_TRUE(zoomsOutFor(finish)) << "white pieces";
  // Painted straight on the board: with no piece white any more, finishing gets past that check
  // and judges the colours.
  for (int i = 0; i < 3; ++i) Board().Paint(i, {0, 0, 0, 1});
  EXPECT_TRUE(zoomsOutFor(finish)) << "crosses";
  EXPECT_TRUE(Game().HasWrongs());
  EXPECT_TRUE(zoomsOutFor([] {
    Manager().TimeUpGameOver();
    Pass(1);
  })) << "the answer";
  EXPECT_EQ(Root().gameTop->task->GetText(), Game().GetLanguage("game.answer"));
}

TEST_F(Game37RunTest, APictureThatIsStillLearntHasNoAnswer) {
  // SetUp's Play has already brought the game to the painting, so it is left and started again to
  // catch the time of learning.
  Manager().GameExit(false);
  Pass(0.5);
  ASSERT_TRUE(Games::Start(37, 1, wire::CHALLENGE));
  while (Board().pieces->Opacity() < 1) Frames(1);
  Manager().TimeUpGameOver();
  Pass(1);
  EXPECT_EQ(Root().gameTop->task->GetText(), Game().GetLanguage("game37.remember"));
}

// Each piece can be touched, and each pot is another colour.
TEST_F(Game37RunTest, EveryDrawingCanBePainted) {
  int last = 0;
  for (const JsonData& row : Game().GetJsonData("Game37PassConfig")) {
    Game37RoundConfig round;
    Columns columns(row);
    round.Read(columns);
    SCOPED_TRACE("round " + std::to_string(round.RoundId));
    const Game37Model& drawing = Board().Show("Game37MapDateConfig", round.DataId);
    // Only the rows of this scene type must grow from one to the next. The others may have any
    // number of pieces, but pass all the checks that follow.
    if (row["SceneType"].Text() == "1,2") {
      EXPECT_GE(Board().Count(), last) << "no step back";
      last = Board().Count();
    }
    for (int i = 0; i < Board().Count(); ++i) {
      const Vec2 size = Board().Piece(i).Host().Size();
      EXPECT_GE(std::min(size.x, size.y), 88) << "piece " << i;
      EXPECT_EQ(Pointers::Hit(At(i)), &Board().Piece(i).Host()) << "piece " << i;
      // A cross lies on no edge, and stays there when one zooms in.
      const auto cross = [i] { return Board().pieces->ToLocal(Board().PlaceOf(i, 40).Now()); };
      // Measured inside the pieces' own space, where zooming shouldn't move it.
      const Vec2 place = cross();
      for (int degrees = 0; degrees < 360; degrees += 45) {
        const float angle = static_cast<float>(degrees) * 0.0174533f;
        // Eight points on a circle of 27 around the cross, 45 degrees apart, must all hit the same
        // piece. The factor above turns degrees into radians.
        const Vec2 edge = place + Vec2{std::cos(angle), std::sin(angle)} * 27.f;
        EXPECT_EQ(Pointers::Hit(Board().pieces->ToWorld(edge)), &Board().Piece(i).Host())
            << "piece " << i;
      }
      Board().view->content->SetScale(2);
      EXPECT_LT(Distance(cross(), place), 1) << "piece " << i;
      // The next piece has to be measured unzoomed again.
      Board().view->Reset();
    }
    const Colors pots = MixPalette(drawing.ItemColors, drawing.MoreColors, round.SurplusColorCount,
                                   Game().Chance());
    EXPECT_EQ(pots.size(), Distinct(drawing.ItemColors).size() + round.SurplusColorCount);
    EXPECT_LE(pots.size(), 7u);
    EXPECT_EQ(Distinct(pots), pots);
    // White stands for unpainted, so a piece painted from a white pot could never be finished.
    EXPECT_EQ(std::count(pots.begin(), pots.end(), Board().initColor), 0);
    const Colors shared = ShareColors(drawing.ItemColors, Game().Chance());
    // Sharing may deal the colours out anew but must lose none: red, red, blue has to come back
    // with two different colours.
    EXPECT_EQ(Distinct(shared).size(), Distinct(drawing.ItemColors).size()) << "one is left out";
  }
  EXPECT_EQ(last, 10);
}

}  // namespace
}  // namespace game37
