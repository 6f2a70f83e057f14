// The post office: every board can be reasoned, and sums that are held go when the board is solved.
#include "foundation/JsonData.h"
#include "games/game40/Game40Node.h"
#include "tests/games/GameTest.h"

namespace game40 {
namespace {

// What is certain after looking at one line after the other, until nothing new is found: 1, 0, or
// -1 where it takes a guess.
std::vector<int> Reason(const Game40Model& board) {
  // The last row and column hold the prices, so only side - 1 cells of a line can be chosen.
  const int side = board.Side(), last = side - 1;
  std::vector<int> known(static_cast<size_t>(side * side), -1);
  for (bool isNew = true; isNew;) {
    isNew = false;
    for (int line = 0; line < board.Lines(); ++line) {
      std::vector<size_t> cells;
      for (int i = 0; i < last; ++i)
        cells.push_back(
            static_cast<size_t>(line < last ? line * side + i : i * side + line - last));
      const int price = board.itemNums[static_cast<size_t>(board.PriceOf(line))];
      // Each way of choosing is a number whose bit i stands for cell i. `always` keeps the bits
      // set in all ways that reach the price, `ever` those set in at least one.
      unsigned always = ~0u, ever = 0;
      for (unsigned way = 0; way < 1u << last; ++way) {
        int sum = 0;
        bool fits = true;
        for (size_t i = 0; i < cells.size(); ++i) {
          const bool isOn = way >> i & 1;
          if (isOn) sum += board.itemNums[cells[i]];
          fits = fits && (known[cells[i]] < 0 || known[cells[i]] == static_cast<int>(isOn));
        }
        // A way must reach the price and agree with what is already known, so each cell found
        // narrows its crossing line.
        if (!fits || sum != price) continue;
        always &= way;
        ever |= way;
      }
      for (size_t i = 0; i < cells.size(); ++i) {
        // A cell is certain when both bits agree. Cells worth 1, 2 and 3 with price 5 allow only 2
        // + 3, which settles all three; price 3 allows 1 + 2 or 3 alone and settles none. If no
        // way fits, the bits differ and nothing is concluded.
        if (known[cells[i]] >= 0 || (always >> i & 1) != (ever >> i & 1)) continue;
        known[cells[i]] = static_cast<int>(always >> i & 1);
        isNew = true;
      }
    }
  }
  return known;
}

class Game40Test : public GameTestOf<Game40Node> {
 protected:
  void SetUp() override {
    GameTest::SetUp();
    Play(40, 1);
  }
};

TEST_F(Game40Test, EveryBoardFollowsFromItsPrices) {
  std::set<int> played;
  for (const JsonData& row : Game().GetJsonData("Gme40MapDateConfig")) {
    const Game40Model board = Game40Model::Read(row);
    SCOPED_TRACE(board.mapDateId);
    const std::vector<int> known = Reason(board);
    for (size_t cell = 0; cell < board.itemType.size(); ++cell)
      if (board.IsStamp(static_cast<int>(cell))) EXPECT_EQ(known[cell], board.itemType[cell]);
    // A board listed twice would make insert report false.
    EXPECT_TRUE(played.insert(board.mapDateId).second);
  }
  EXPECT_GE(played.size(), 60);
}

TEST_F(Game40Test, HeldSumsGoWithTheSolvedBoard) {
  const auto items = Game().board->All<Game40Item>();
  std::vector<Game40Item*> prices;
  for (Game40Item& item : items)
    if (item.kind == Game40ItemModel::Price) prices.push_back(&item);
  // Finger 5 stays down until the end of the test, so the solving below happens while the sums are
  // held.
  Down(Game().allAddBtn->Host().WorldRect().Center(), 5);
  Frames(2);
  int sum = 0;
  // The first three items are the cells of the top row, whose price shows their sum while the
  // button is held.
  for (int i = 0; i < 3; ++i) sum += items[static_cast<size_t>(i)].num;
  EXPECT_EQ(prices[0]->priceText->GetText(), std::to_string(sum));
  for (int i = 0; i < 40 && Game().IsOpen(); ++i) {
    Tap(*Game().Answer(true).fingers[0].places[0].object);
    Pass(0.1);
  }
  EXPECT_FALSE(Game().IsOpen());
  // The finger is still down, yet each price must show its own number again.
  for (const Game40Item* price : prices)
    EXPECT_EQ(price->priceText->GetText(), std::to_string(price->num));
  EXPECT_GT(Game().Record().right_count(), 0);
}

}  // namespace
}  // namespace game40
