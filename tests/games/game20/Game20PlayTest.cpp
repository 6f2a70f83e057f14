/*
 * Plays the digit game through its nodes, by taps on digits, cells and tools, and checks the
 * colours and the counts in the record. Cell picks an open cell, Plant puts a digit there, and
 * Clashing finds a digit that is bound to clash since its row holds it as given. The last two
 * tests open the teaching first and act before the finger that shows how.
 */
#include "game/teaching/GameTeachingNode.h"
#include "game/teaching/TeachingFrame.h"
#include "games/game20/Game20Node.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

namespace game20 {
namespace {

class Game20PlayTest : public GameTestOf<Game20Node> {
 protected:
  // Counts only cells that aren't given, in the order of the board. A cell that help has filled is
  // given from then on, so Cell(0) names another one afterwards.
  static Game20Item& Cell(int open) {
    for (Game20Item& item : Game().board->All<Game20Item>())
      if (!item.isInnate && open-- == 0) return item;
    throw std::runtime_error("no such cell");
  }
  // The digit has to be chosen before the cell is tapped. Digit 1 is at index 0.
  static void Plant(Game20Item& item, int digit) {
    Tap(Game().numsTf->At(digit - 1).Host());
    Tap(item.Host());
  }
  // A digit that stands in the same row already, given.
  static int Clashing(const Game20Item& item) {
    // On a board of 4 columns, index 6 gives row 1, whose cells are 4 to 7.
    const int size = Game().board->Columns(), row = Game().board->IndexOf(item) / size;
    for (int column = 0; column < size; ++column)
      if (const auto& other =
              Game().board->All<Game20Item>()[static_cast<size_t>(row * size + column)];
          other.isInnate)
        return other.Num();
    return 0;
  }
};

TEST_F(Game20PlayTest, ErasingLeavesTheOtherClashesAndCountsAsAChange) {
  ASSERT_NO_FATAL_FAILURE(Play(20, 1));
  Game20Item &first = Cell(0), &second = Cell(6);
  Tap(first.Host());
  EXPECT_EQ(first.Num(), 0) << "no digit is chosen yet";

  Plant(first, Clashing(first));
  Plant(second, Clashing(second));
  Tap(second.Host());  // the same digit again changes nothing
  const Color clash = first.hole->GetColor();
  EXPECT_EQ(second.hole->GetColor(), clash);
  // Both digits clash and are counted all the same; erasing one brings the number down to 1.
  EXPECT_EQ(Game().Record().determine_right_count(), 2);
  EXPECT_EQ(Game().Record().repent_count(), 0);

  Tap(Game().tools->At(1).Host());
  Tap(second.Host());
  EXPECT_EQ(second.Num(), 0);
  EXPECT_EQ(first.hole->GetColor(), clash);
  EXPECT_NE(second.hole->GetColor(), clash);
  EXPECT_EQ(Game().Record().determine_right_count(), 1);
  EXPECT_EQ(Game().Record().repent_count(), 1);

  // Help gives the answer, which stays.
  Game().RequestHelp();
  // The wrong digit gives way to the answer, which counts as the second change after the erasing.
  Tap(first.Host());
  EXPECT_TRUE(first.isInnate);
  EXPECT_EQ(Game().Record().repent_count(), 2);
  EXPECT_EQ(Game().currentStatu, Game20Statu::Input);
}

// Who learns with two thumbs can be faster than the finger that shows how.
TEST_F(Game20PlayTest, FieldsAreExplainedThoughAllIsPlanted) {
  GameTeachingNode::OpenGameTeaching(20, wire::CHALLENGE, wire::GAME_TYPE_NORMAL, false);
  Frames(3);
  Open();
  for (int blank = 0; blank < 2; ++blank) {
    Game().RequestHelp();
    Game().Tap(Cell(0));
  }
  Pass(8);
  ASSERT_TRUE(GameTeachingNode::gameTeachingNode);
  int pale = 0;
  for (const Game20Item& item : Game().board->All<Game20Item>()) pale += item.Host().Opacity() < 1;
  EXPECT_GE(pale, 12);  // one field of four is shown
}

// Also who has filled the board with wrong ones before the finger came.
TEST_F(Game20PlayTest, LearnersEraseADigit) {
  GameTeachingNode::OpenGameTeaching(20, wire::CHALLENGE, wire::GAME_TYPE_NORMAL, false);
  Frames(3);
  Open();
  // Wrong digits leave their cells open, so the blanks are Cell(0) and Cell(1) here, where help
  // needs Cell(0) twice.
  for (int blank = 0; blank < 2; ++blank) {
    Game().numsTf->Choose(Clashing(Cell(blank)) - 1);
    Game().Tap(Cell(blank));
  }
  const auto& talk = GameTeachingNode::gameTeachingNode->Host().GetBelow<TeachingFrame>()->talk;
  const auto isErased = [] {
    return Game().currentStatu == Game20Statu::Delete && !Game().HasClash();
  };
  Person follower({"following", 0.4f, 1000});
  // At most 1000 frames of 0.04, so a teaching that hangs ends in a failed check and not in an
  // endless loop.
  for (int i = 0; i < 1000 && !isErased(); ++i) {
    if (talk->callBack) Tap({540, 200});
    follower.Play();
    Stage::Frame(0.04);
  }
  EXPECT_TRUE(isErased());
  // The blank shows that the clash went by erasing, not by planting another digit over it.
  EXPECT_TRUE(Game().HasBlank());
}

}  // namespace
}  // namespace game20
