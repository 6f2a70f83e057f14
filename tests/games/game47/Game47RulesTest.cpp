/*
 * Checks the orders and the pans of the kitchen game by themselves, then taps through running
 * games, and at last checks the figures of the report. Orders are served by index and refilled one
 * at a time. A pan goes from empty to cooking to done, and from there either to success and back
 * to empty or, left too long, to failed. The played tests look at how taps on shelf, pan and fire
 * drive these states.
 */
#include <algorithm>

#include "game/GameConfig.h"
#include "games/game47/Game47Node.h"
#include "tests/games/GameTest.h"

namespace game47 {
namespace {

class Game47RulesTest : public GameTestOf<Game47Node> {};
using Statu = Game47PenStatu;

// However many orders are served, no two are ever alike and each can be cooked.
TEST_F(Game47RulesTest, OrdersNeverRepeatEachOther) {
  Random chance(1);
  for (const JsonData& row : GameConfig::tables("Game47PassConfig", 47)) {
    SCOPED_TRACE(row[0].Text());
    Game47RoundConfig round;
    Columns columns(row);
    round.Read(columns);
    for (int play = 0; play < 20; ++play) {
      Game47Menus menus(round, chance);
      for (int i = 0; i < 60; ++i) {
        const auto& all = menus.Menus();
        ASSERT_EQ(static_cast<int>(all.size()), round.MapSize);
        for (size_t menu = 0; menu < all.size(); ++menu) {
          const int size = static_cast<int>(all[menu].size());
          EXPECT_TRUE(size >= round.Least() && size <= round.Most());
          // The first orders have either the least or the greatest length. Later ones may also lie
          // in between.
          if (i == 0) EXPECT_TRUE(size == round.Least() || size == round.Most());
          for (const int food : all[menu])
            EXPECT_EQ(std::count(menus.Shelf().begin(), menus.Shelf().end(), food), 1);
          // The order of the foods must not matter: 1, 2 and 2, 1 are the same dish. Finding the
          // reversed menu at its own index also shows that no other order was taken for it.
          const Foods turned(all[menu].rbegin(), all[menu].rend());
          EXPECT_EQ(menus.CheckMenuDuplicate(turned), static_cast<int>(menu));
        }
        const int served = chance.Range(0, round.MapSize);
        // This has to be a copy, because the list is only referred to and Serve changes it. The
        // dish must be gone before RefreshMenu fills the gap.
        const Foods dish = all[static_cast<size_t>(served)];
        menus.Serve(served);
        EXPECT_EQ(menus.CheckMenuDuplicate(dish), -1);
        menus.RefreshMenu(served, chance);
      }
    }
  }
  Game47RoundConfig crowded;
  crowded.MapSize = 6;  // four foods make only six pairs
  EXPECT_NE(crowded.Fault(), "");
}

TEST_F(Game47RulesTest, APanCooksAndBurnsByItself) {
  Game47Pen pen;
  EXPECT_FALSE(pen.Fire(5));
  // The second 1 is refused because it is already in the pan, and the 5 because four foods are in
  // it.
  for (const auto& [food, fits] :
       {std::pair{1, true}, {1, false}, {2, true}, {3, true}, {4, true}, {5, false}})
    EXPECT_EQ(pen.AddFood(food), fits) << food;
  // Fired for 5 seconds, the pan is still cooking after 4.9 and done after 5.1. Step returns true
  // only when the state changes. Fire on a done pan takes the dish out, a second Fire does
  // nothing, and 1.1 seconds later the pan is empty.
  const struct {
    bool isFire;  // else that many seconds pass
    float seconds;
    bool result;
    Statu statu;
  } steps[] = {
      {true, 0, true, Statu::Cooking},      {true, 0, false, Statu::Cooking},
      {false, 4.9f, false, Statu::Cooking}, {false, 0.2f, true, Statu::Done},
      {false, 2.95f, false, Statu::Done},  // in the last moment
      {true, 0, true, Statu::Success},      {true, 0, false, Statu::Success},
      {false, 1.1f, true, Statu::Empty},
  };
  for (const auto& [isFire, seconds, result, statu] : steps) {
    EXPECT_EQ(isFire ? pen.Fire(5) : pen.Step(seconds), result);
    EXPECT_EQ(pen.CurrentStatu(), statu);
  }
  EXPECT_TRUE(pen.Ids().empty());
  // The calls run from left to right and each must succeed: 6 seconds finish the dish, and 4 more
  // burn it. After that the pan takes no food, no fire and no further change through time.
  EXPECT_TRUE(pen.AddFood(1) && pen.Fire(5) && pen.Step(6) && pen.Step(4));
  EXPECT_EQ(pen.CurrentStatu(), Statu::Failed);
  EXPECT_FALSE(pen.AddFood(2) || pen.Fire(5) || pen.Step(100));
}

// The light and the aim of the shelf are one; a pan on the fire isn't thrown away by a tap.
TEST_F(Game47RulesTest, TheShelfFillsTheChosenPan) {
  Play(47, 1);
  auto& game = Game();
  const auto tap = [](Component& piece) {
    Tap(piece.Host());
    Frames(2);
  };
  // The index only says which pan is watched, so that tapping stops at two foods. Where the food
  // goes depends on the pan chosen in the game.
  const auto fill = [&](int index) {
    for (Game47FoodItem* food : game.Host().GetAllBelow<Game47FoodItem>())
      if (game.Pen(index).pen.Ids().size() < 2) tap(*food);
  };
  fill(0);
  EXPECT_TRUE(game.Pen(0).pen.Ids().empty()) << "no pan was chosen";
  tap(*game.Pen(0).penBody);
  fill(0);
  tap(*game.Pen(0).btnFire);
  // Lighting the first pan hands the choice on to the second without a tap. Once that one is lit
  // too, -1 says that no pan is chosen.
  EXPECT_EQ(game.SelectPenIndex(), 1);
  fill(1);
  tap(*game.Pen(1).btnFire);
  EXPECT_EQ(game.SelectPenIndex(), -1);
  for (const int index : {0, 1}) {
    EXPECT_FALSE(game.Pen(index).chosen->ActiveSelf());
    EXPECT_EQ(game.Pen(index).pen.CurrentStatu(), Statu::Cooking);
  }
  tap(*game.Pen(1).penBody);
  EXPECT_EQ(game.Pen(1).pen.CurrentStatu(), Statu::Cooking);
  tap(*game.Pen(1).penBody);  // the second one means it
  EXPECT_EQ(game.Pen(1).pen.CurrentStatu(), Statu::Empty);
}

// Who taps the finished pan, even twice, serves the dish; a burnt one goes with the first tap.
TEST_F(Game47RulesTest, ATapOnAPanTakesOutWhatIsDone) {
  Play(47, 1);
  auto& game = Game();
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  Game47PenItem& item = game.Pen(0);
  // Chooses the pan, puts in the foods of the first order and lights the fire, then waits up to
  // 200 frames of 0.05 seconds, which is 10 seconds. A failed ASSERT leaves only this lambda, so
  // the callers have to check for it themselves.
  const auto cookUntil = [&](Statu wanted) {
    Tap(item.penBody->Host());
    for (Game47FoodItem* food : game.Host().GetAllBelow<Game47FoodItem>()) {
      const Foods& order = game.Menus().Menus().front();
      if (std::count(order.begin(), order.end(), food->Id)) Tap(food->Host());
    }
    Tap(item.btnFire->Host());
    for (int i = 0; i < 200 && item.pen.CurrentStatu() != wanted; ++i) Stage::Frame(0.05);
    ASSERT_EQ(item.pen.CurrentStatu(), wanted);
  };
  ASSERT_NO_FATAL_FAILURE(cookUntil(Statu::Done));
  Tap(item.penBody->Host());
  Tap(item.penBody->Host());
  EXPECT_EQ(item.pen.CurrentStatu(), Statu::Success);
  // Both taps fell on the same dish, so it must be counted once.
  EXPECT_EQ(player.currentRightCount, 1);
  while (item.pen.CurrentStatu() != Statu::Empty) Stage::Frame(0.05);
  ASSERT_NO_FATAL_FAILURE(cookUntil(Statu::Failed));
  Tap(item.penBody->Host());
  EXPECT_EQ(item.pen.CurrentStatu(), Statu::Empty);
}

TEST_F(Game47RulesTest, WhatBurnsWhileOneReadsTheOrdersIsMarkedInSight) {
  Play(47, 10);
  auto& game = Game();
  ASSERT_TRUE(game.HasViews() && !game.isKitchen);
  const Vec2 place = game.switchBtn->Host().Position();
  // The pans are filled directly, because the game starts at the orders and not in the kitchen.
  // The second one is lit 0.1 seconds later, so the two burn shortly after each other.
  for (const int index : {0, 1}) {
    ASSERT_TRUE(game.Pen(index).pen.AddFood(1) && game.Pen(index).pen.Fire(1));
    Pass(0.1);
  }
  for (int i = 0; i < 500 && game.Pen(1).pen.CurrentStatu() != Statu::Failed; ++i) Frames();
  EXPECT_TRUE(game.switchBtn->Host().Find("mark"));
  EXPECT_FALSE(game.Pen(0).penBody->Host().Find("mark"));
  Pass(1);
  // Both pans have burnt by now, and the button must be back at its old place.
  EXPECT_EQ(game.switchBtn->Host().Position(), place);
}

TEST_F(Game47RulesTest, TheReportTellsTheWorkOfADish) {
  Game47CheckPointDataModel model;
  model.gameConfig = std::make_unique<GameConfig>();
  auto row = std::make_unique<Game47RoundConfig>();
  row->MapSize = 3;
  model.gameConfig->roundConfig.row = std::move(row);
  model.RefreshRoundData(&model.gameConfig->roundConfig);
  // 12 dishes in 120 seconds make 10 seconds each and a speed of 0.1. Two dishes in 4 seconds show
  // that the work can be 0 although each took 2 seconds. With no dish there is nothing to divide
  // by, and the figures must be 0.
  for (const auto& [dishes, seconds, each, work, speed] : {std::tuple{12, 120.f, 10.f, 7.92f, 0.1f},
                                                           {2, 4.f, 2.f, 0.f, 0.5f},
                                                           {0, 60.f, 0.f, 0.f, 0.f}}) {
    model.Record().set_finish_count(dishes);
    model.playTime = seconds;
    const wire::Game47DepthData report = model.GenDepthData();
    EXPECT_FLOAT_EQ(report.avg_time(), each);
    EXPECT_FLOAT_EQ(report.action_time(), work);
    EXPECT_FLOAT_EQ(report.history_data(), speed);
  }
  SingleGamePlayerManager::ClearAllGamePlayer();
}

}  // namespace
}  // namespace game47
