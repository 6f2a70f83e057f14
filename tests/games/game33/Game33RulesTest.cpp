/*
 * Tests how pages of couplets are dealt and scored. The dealer is given numbered couplets, so a
 * card's text tells where its halves come from, and it is asked for page after page because what
 * it dealt before affects the next one. The configured scores are held against blind tapping, and
 * one real game is played across a change of level.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "foundation/JsonData.h"
#include "game/GameConfig.h"
#include "game/kit/GameMap.h"
#include "games/game33/Game33Node.h"
#include "tests/games/GameTest.h"

namespace game33 {
namespace {

class Game33TableTest : public GameTest {};

using Cards = std::vector<Game33ItemModel>;

// Couplet 7 is a7 and b7. Without the letter, both halves show the same number, which is how the
// tests tell whether they belong together.
Cards Couplets(int count) {
  Cards all;
  for (int i = 0; i < count; ++i) all.push_back({"a" + std::to_string(i), "b" + std::to_string(i)});
  return all;
}

TEST(Game33RulesTest, EveryPageHasTwoCoupletsHoweverManyWereDealt) {
  // 22 couplets for 20 cards leave just enough once the two found ones are set aside; 9 for 9
  // don't, and still each page must be full.
  for (const auto& [couplets, cards] : {std::pair{60, 20}, {60, 6}, {9, 9}, {22, 20}}) {
    SCOPED_TRACE(couplets);
    engine::Random chance(2);
    Game33Dealer dealer(Couplets(couplets));
    for (int page = 0; page < 100; ++page) {
      const Cards dealt = dealer.Deal(cards, chance);
      ASSERT_EQ(dealt.size(), static_cast<size_t>(cards));
      std::set<std::string> rows;
      int true_ones = 0;
      for (const Game33ItemModel& card : dealt) {
        EXPECT_TRUE(rows.insert(card.up.substr(1)).second) << card.up << " is there twice";
        // A card with two different halves is a true couplet; the others carry the same row twice.
        true_ones += card.up != card.down;
        if (card.up != card.down) EXPECT_EQ(card.up.substr(1), card.down.substr(1));
      }
      EXPECT_EQ(true_ones, 2);
    }
  }
  engine::Random chance(2);
  EXPECT_THROW(Game33Dealer(Couplets(5)).Deal(6, chance), std::runtime_error);
}

// Who taps all cards in turn needs so many of them on average until both couplets are found, and
// ends with nothing.
TEST_F(Game33TableTest, TappingAllInTurnBringsNothing) {
  const GameMap maps(GameConfig::tables("Game33MapSizeConfig", 33));
  for (const JsonData& json : GameConfig::tables("Game33PassConfig", 33)) {
    GameRoundConfig round;
    round.DecodeJsonData(33, json, 0);
    const auto& row = static_cast<const Game33RoundConfig&>(*round.row);
    const GameMapModel& map = maps.GetTargetMapData(row.MapId);
    const auto cards = static_cast<float>(map.mapColumn * map.mapRow);
    // The later of two cards hidden among n is met at tap 2(n + 1) / 3 on average, and two of
    // those taps are right. Nine cards give 20 / 3 - 2, about 4.7 wrong ones.
    const float wrongs = 2 * (cards + 1) / 3 - 2;
    EXPECT_LE(2 * static_cast<float>(round.ClickRightScore),
              wrongs * static_cast<float>(round.ClickWrongScore))
        << "round " << row.RoundId;
  }
}

TEST_F(Game33TableTest, ThePageOfALevelsChangeCountsForTheOldOne) {
  ASSERT_TRUE(Games::Start(33, 1, wire::UN_LIMIT));
  Open();
  auto& game = static_cast<Game33Node&>(*SingleGameManager::Instance().currentGame);
  const auto find = [&] {
    Tap(*game.Answer(true).fingers[0].places[0].object);
    Pass(0.1);
  };
  find();
  // The new round is asked for while one couplet is still to be found. The second find must go
  // into the old record, and the second record appears only when the page changes.
  game.Model().RefreshRoundData(&game.Model().gameConfig->roundConfig);
  find();
  ASSERT_EQ(game.Model().Records().size(), 1u);
  EXPECT_EQ(game.Record().right_count(), 2);
  EXPECT_GT(game.Record().min_time(), 0);
  Pass(2);
  ASSERT_EQ(game.Model().Records().size(), 2u);
  EXPECT_EQ(game.Record().page_index(), 1);
  EXPECT_EQ(game.Record().total(), 6);
}

TEST(Game33RulesTest, WhatWasFoundStaysAwayWhileOthersFillThePage) {
  engine::Random chance(4);
  // Two of the eleven are found on the first page, which leaves exactly the nine that the second
  // needs.
  Game33Dealer dealer(Couplets(11));
  std::set<std::string> found;
  for (const Game33ItemModel& card : dealer.Deal(9, chance))
    if (card.up != card.down) found.insert(card.up.substr(1));
  for (const Game33ItemModel& card : dealer.Deal(9, chance))
    EXPECT_FALSE(found.contains(card.up.substr(1)));
}

}  // namespace
}  // namespace game33
