// What an unfinished picture brings when the time is up.
#include "games/game4/Game4Node.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

namespace game4 {
namespace {

class Game4TimeTest : public GameTestOf<Game4Node> {};

TEST_F(Game4TimeTest, EachRightRowBringsItsShareButNotTheTarget) {
  Play(4, 1);
  const Game4Checker& stand = Game().Checker();
  // The first lines of the checker are its rows, so the columns are left out of the count.
  const auto rightRows = [&] {
    int count = 0;
    for (int row = 0; row < stand.Rows(); ++row) count += stand.IsCorrect(row);
    return count;
  };
  Person person({"certain", 0.2f, 1000});
  // Stops in the middle of the picture, with at least two rows right but the game still going.
  for (int i = 0; i < 5000 && rightRows() < 2; ++i) {
    person.Play();
    Stage::Frame(0.02);
  }
  ASSERT_GE(rightRows(), 2);
  const int rows = rightRows();
  SingleGameManager::Instance().TimeUpGameOver();
  const int target = SingleGameManager::Instance().singleGameRootNode->Common().levelUpScore;
  const int score = SingleGamePlayerManager::GetSelfPlayer().currentScore;
  // Nine tenths of the target are shared out among the rows, multiplied first and divided last so
  // that little is lost to rounding. With a target of 100 and 2 of 5 rows right, it is 1800 / 50 =
  // 36.
  EXPECT_EQ(score, target * 9 * rows / (10 * stand.Rows()));
  EXPECT_LT(score, target);
}

}  // namespace
}  // namespace game4
