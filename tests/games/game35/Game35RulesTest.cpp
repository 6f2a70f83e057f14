/*
 * Checks first how a question is drawn from the config tables, then how a played one opens, takes
 * touches and closes. The rules test calls MakeQuestion directly, a hundred times for each row,
 * since one draw could be right by luck. The second test lets the running game name the card to
 * touch, and ends with the report that the model makes of those touches.
 */
#include <set>

#include "game/GameConfig.h"
#include "games/game35/Game35Node.h"
#include "tests/games/GameTest.h"

namespace game35 {
namespace {

class Game35RulesTest : public GameTestOf<Game35Node> {};

TEST_F(Game35RulesTest, TheMissingWordWasNeverOnStage) {
  Random chance(1);
  const int words = static_cast<int>(GameConfig::tables("Game35DataConfig", 35).Size());
  for (const JsonData& row : GameConfig::tables("Game35PassConfig", 35)) {
    Game35RoundConfig round;
    Columns columns(row);
    round.Read(columns);
    for (int i = 0; i < 100; ++i) {
      const Game35Question question = MakeQuestion(round, words, chance);
      // Sets drop repeats, so a word drawn twice makes the size fall short of the configured
      // count.
      const std::set<int> seen(question.usingTexts.begin(), question.usingTexts.end());
      const std::set<int> options(question.options.begin(), question.options.end());
      EXPECT_EQ(static_cast<int>(seen.size()), round.WordsCount);
      EXPECT_EQ(static_cast<int>(options.size()), round.OptionCount);
      for (const int word : options) EXPECT_EQ(seen.count(word) == 0, word == question.targetText);
    }
    // With just as many words in the table as are shown, none is left over to be the missing one.
    EXPECT_ANY_THROW(MakeQuestion(round, round.WordsCount, chance));
  }
}

// One mistake leaves the question open, the second one ends it; a pink card takes no more touches.
TEST_F(Game35RulesTest, TheSecondMistakeEndsTheQuestion) {
  Play(35, 1);
  const auto tap = [](bool isRight) {
    const Gesture gesture = Game().Answer(isRight);
    Tap(*gesture.fingers[0].places[0].object);
    Frames(2);
    return gesture.fingers[0].places[0].object;
  };
  // Kept before the first tap, because the game's question is replaced on Open.
  const int missing = Game().Question().targetText;
  const auto pink = tap(false);
  EXPECT_TRUE(Game().IsOpen());
  // The same card again: wrongNum staying at 1 shows that this touch wasn't taken as the second
  // mistake.
  Tap(*pink);
  EXPECT_EQ(Game().wrongNum, 1);
  tap(false);
  EXPECT_FALSE(Game().IsOpen());
  Open();
  EXPECT_NE(Game().Question().targetText, missing);
  tap(true);
  EXPECT_FALSE(Game().IsOpen());
  Open();
  const wire::Game35DepthData report = Game().Model().GenDepthData();
  EXPECT_EQ(report.total(), 12);
  EXPECT_EQ(report.error_total(), 4);
  EXPECT_EQ(report.right_count(), 1);
  EXPECT_FLOAT_EQ(report.right_rate(), 0.2f);
  EXPECT_GT(report.question_time(), 1.5f);
  EXPECT_LT(report.question_time(), 4);
}

}  // namespace
}  // namespace game35
