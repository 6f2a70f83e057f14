/*
 * Covers the blanket puzzle from its table to the played round. The rules are checked first:
 * pieces generated for each round must fill the blanket, and malformed squares must be refused.
 * The round tests then lay pieces at random with MoveAny and see whether the game can still be
 * finished, whether mistakes are marked rightly, and whether help ends a round only once. They
 * share the running game through Game(), so pieces are fetched anew after each Play.
 */
#include "engine/template/Styles.h"
#include "games/game54/Game54Node.h"
#include "tests/games/GameTest.h"
#include "tests/games/Puzzle.h"
#include "tools/play/Person.h"

namespace game54 {
namespace {

using polyomino::GridInfo;
using polyomino::ItemModel;

class Game54RulesTest : public PuzzleTest {};

TEST_F(Game54RulesTest, EveryRoundHasABlanketWhosePiecesFillIt) {
  const JsonData maps = GameConfig::tables("Game54MapDateConfig", 54);
  ForEachRound<Game54RoundConfig>(54, 1, [&](const auto& row, const auto&, auto& chance) {
    // The rounds count maps from 1 and the map table from 0, so MapID 1 looks for PassID 0.
    const Blanket blanket(maps.FindRow("PassID", std::to_string(row.MapID - 1)));
    polyomino::Checker board(blanket.grids);
    const std::vector<ItemModel> items = GenItems(blanket.grids, chance);
    EXPECT_TRUE(items.size() >= 3 && items.size() <= 8) << items.size() << " pieces";
    for (const ItemModel& item : items) {
      EXPECT_TRUE(item.size.x <= 3 && item.size.y <= 4) << "too large for its slot";
      // Asked before each piece is dropped: if the board were finished already, this piece would
      // be superfluous.
      EXPECT_FALSE(board.isFinishAllChecker());
      board.Drop(item, item.home);
    }
    EXPECT_TRUE(board.isFinishAllChecker());
    for (const GridInfo& grid : blanket.grids) EXPECT_NE(board.CoverOf(grid.dim), -1);
  });
}

// Two squares, of which the second one is told by the case.
TEST_F(Game54RulesTest, SquaresAreReadOrRefused) {
  // The first square is the same good one in all cases, so a refusal can only come from the
  // second. The board is 1 by 2, which makes "0,1" the only right position for it. Active "2"
  // keeps the square but drops its group to -1, and with "0" even the colour may be missing.
  const struct {
    const char* square;
    bool isActive;
    int group;  // -2: refused
  } cases[] = {
      {R"({"Dim":"0,1","GroupID":3,"Active":"1","Color":"0,0.5,1,1"})", true, 3},
      {R"({"Dim":"0,1","GroupID":3,"Active":"2","Color":"0,0.5,1,1"})", true, -1},
      {R"({"Dim":"0,1","GroupID":3,"Active":"0"})", false, -1},
      {R"({"Dim":"1,0","GroupID":3,"Active":"1","Color":"0,0.5,1,1"})", false, -2},
      {R"({"Dim":"0","GroupID":3,"Active":"1","Color":"0,0.5,1,1"})", false, -2},
      {R"({"Dim":"0,1","GroupID":"x","Active":"1","Color":"0,0.5,1,1"})", false, -2},
      {R"({"Dim":"0,1","GroupID":3,"Active":"1","Color":"0,0.5,1"})", false, -2},
      {R"({"Dim":"0,1","GroupID":3,"Active":"1"})", false, -2},
  };
  for (const auto& [square, isActive, group] : cases) {
    SCOPED_TRACE(square);
    const JsonData row = JsonData::Parse(
        R"({"Dim":"1,2","GridList":[{"Dim":"0,0","GroupID":0,"Active":"1","Color":"1,1,1,1"},)" +
        std::string(square) + "]}");
    // Refused squares must throw while the blanket is being made, so there is nothing left to
    // compare.
    if (group == -2) {
      EXPECT_THROW(Blanket{row}, std::runtime_error);
      continue;
    }
    const Blanket blanket(row);
    EXPECT_EQ(blanket.grids[1].IsActive, isActive);
    EXPECT_EQ(blanket.grids[1].GroupID, group);
    // The second part of the colour "0,0.5,1,1" is the green one.
    if (isActive) EXPECT_EQ(blanket.wool[1].g, 0.5f);
  }
  // Two squares are needed for 1 by 2; an empty list is refused too.
  EXPECT_THROW(Blanket{JsonData::Parse(R"({"Dim":"1,2","GridList":[]})")}, std::runtime_error);
}

class Game54RoundTest : public GameTestOf<Game54Node> {
 protected:
  static int Rights() { return SingleGamePlayerManager::GetSelfPlayer().currentRightCount; }
  // Any piece to anywhere on the board, also onto others.
  static void MoveAny(Random& chance) {
    // The target may be any point in the board's rectangle, so the piece can come to lie over
    // others or not stay there at all.
    const Rect board = Game().table->board->Host().WorldRect();
    const auto items = Game().table->tray->All<FillItem>();
    const Vec2 from = chance.Pick(items)->Tiles()[0]->Host().WorldPosition();
    const Vec2 to{chance.Range(board.x, board.Right()), chance.Range(board.y, board.Top())};
    Drag(from, to);
    Up(to);
    Pass(0.3);
  }
};

TEST_F(Game54RoundTest, WhateverLiesThereItCanBeFinished) {
  for (int level = 1; level <= 10; level += 3) {
    SCOPED_TRACE(level);
    // Seeded with the level, so each level has its own moves and repeats them in the next run.
    Random chance(static_cast<uint64_t>(level));
    Play(54, level);
    const auto items = Game().table->tray->All<FillItem>();
    const auto isLying = [](FillItem* item) { return item->IsPlaced(); };
    // At least ten moves, and more until some piece lies on the board; otherwise there would be
    // nothing in the way. It gives up at 200.
    for (int i = 0; i < 10 || std::none_of(items.begin(), items.end(), isLying); ++i) {
      ASSERT_LT(i, 200) << "no piece stays on the board";
      MoveAny(chance);
    }
    // Each pass plays one proposed step to its end. Misplaced pieces cost additional steps, so
    // there is room for 40 before the count of right rounds is checked.
    for (int i = 0; i < 40 && Rights() == 0; ++i) {
      Pass(0.3);  // until the tray stands still
      Routine acting = Person::Do(Game(), true, 0);
      while (acting.IsRunning()) Frames(1);
    }
    EXPECT_EQ(Rights(), 1);
  }
}

// Alike pieces may change places.
TEST_F(Game54RoundTest, OnlyWhatLiesWhereNoneOfItsShapeBelongsIsWrong) {
  Random chance(3);
  int wrong = 0, right = 0;
  // Goes on until both a wrong and a right piece have been seen, for at most 30 plays. Those with
  // an odd number begin with help.
  for (int i = 0; i < 30 && (!wrong || !right); ++i) {
    Play(54, 1 + i % 10);
    FillTable& table = *Game().table;
    if (i % 2) Game().HelpResponse();
    for (int moves = 0; moves < 8; ++moves) MoveAny(chance);
    const auto items = table.tray->All<FillItem>();
    const engine::Color red = Styles::ColorOf("wrong");
    const bool isAny = table.ShowMistakes();
    // The colour is read only after this time, so that the marking can show.
    Pass(0.2);
    int reds = 0;
    for (const FillItem* item : items) {
      // Pieces in the tray are neither right nor wrong.
      if (!item->IsPlaced()) continue;
      const bool isRed = item->Tiles()[0]->body->GetColor() == red;
      // Looks at the square where the piece's first cell belongs and asks whose group covers it. A
      // piece that lies on its twin's place isn't home by this, yet needn't be red; therefore only
      // red and home together are ruled out.
      const bool isHome =
          table.Checker().CoverOf(item->model.home + item->model.cells[0]) == item->model.GroupID;
      EXPECT_FALSE(isRed && isHome);
      reds += isRed;
      right += isHome;
    }
    EXPECT_EQ(isAny, reds > 0);
    wrong += reds;
    Manager().GameExit(false);
    Pass(0.5);
  }
  // Without these, a run that met no wrong or no right piece would pass without having proved
  // anything.
  EXPECT_GT(wrong, 0);
  EXPECT_GT(right, 0);
}

TEST_F(Game54RoundTest, HelpWithTheLastPieceEndsTheRoundOnce) {
  Play(54, 1);
  const auto items = Game().table->tray->All<FillItem>();
  // Starts at 1, so help is asked for once less than there are pieces.
  for (size_t i = 1; i < items.size(); ++i) Game().HelpResponse();
  EXPECT_EQ(Rights(), 0);
  // The last one is in the player's hand.
  Drag(items.back()->Host().WorldPosition(), {540, 1700});
  Game().HelpResponse();
  EXPECT_EQ(Rights(), 1);
  // Neither more help nor the late release of the held piece may count the round a second time.
  Game().HelpResponse();
  Up({540, 1700});
  EXPECT_EQ(Rights(), 1);
  EXPECT_TRUE(Game().awake->IsActive());
}

}  // namespace
}  // namespace game54
