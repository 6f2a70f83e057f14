/*
 * Checks the boarding plan, the questions about it and the time that counts as answering. Plans
 * are generated for many rounds and counted again from their own lists, so the stored answers are
 * compared with what really boards. Wrong answers are checked for the range they come from. A
 * played game then shows that time spent watching is left out of the report.
 */
#include <algorithm>
#include <set>

#include "games/game19/Game19Node.h"
#include "games/game19/Game19Rules.h"
#include "tests/games/GameTest.h"
#include "tests/games/Puzzle.h"
#include "tools/play/Person.h"

namespace game19 {
namespace {

class Game19RulesTest : public PuzzleTest {};

// Who counts everybody that comes can answer every question.
TEST_F(Game19RulesTest, AnswersAreWhatHasBoarded) {
  constexpr int kColors = 5;
  ForEachRound<Game19RoundConfig>(19, 200, [](const auto& row, const auto&, auto& chance) {
    const Boarding boarding = GenPassData(row, kColors, chance);
    ASSERT_EQ(boarding.genConfigList.size(), row.GenNumConfig.size());
    std::vector<int> counts;
    std::set<int> colors, kinds;
    for (const GenInfo& bus : boarding.genConfigList) {
      counts.push_back(static_cast<int>(bus.genConfig.size()));
      colors.insert(bus.color);
      // Beginning at 0 makes the first passenger wait for GenMinTime as well; each later one is
      // measured from the one before.
      float before = 0;
      for (const ActorInfo& actor : bus.genConfig) {
        kinds.insert(actor.type);
        EXPECT_GE(actor.begins - before, row.GenMinTime);
        before = actor.begins;
      }
      // The last passenger must have finished moving before the display ends; the 0.001 is for
      // rounding.
      EXPECT_LE(before + row.MoveTime, boarding.disPlayTime + 0.001f);
    }
    // The buses may come in any order, so counts of 5 and 3 match a row of 3 and 5.
    EXPECT_TRUE(std::is_permutation(counts.begin(), counts.end(), row.GenNumConfig.begin()));
    EXPECT_EQ(colors.size(), counts.size()) << "two buses look alike";
    // Chance may leave a kind out, so there can be fewer than the row allows but not more.
    EXPECT_LE(static_cast<int>(kinds.size()), row.ElementNum);

    ASSERT_EQ(static_cast<int>(boarding.questions.size()), row.QuestionNum);
    std::set<std::pair<int, int>> asked;
    for (const QuestionInfo& question : boarding.questions) {
      EXPECT_TRUE(asked.insert({question.color, question.type}).second) << "asked twice";
      // Counts the passengers of the type asked for again, on the bus of the colour asked for.
      int seen = 0;
      for (const GenInfo& bus : boarding.genConfigList)
        for (const ActorInfo& actor : bus.genConfig)
          seen += bus.color == question.color && actor.type == question.type;
      EXPECT_EQ(question.answerNum, seen);
      const auto& answers = question.Answers;
      EXPECT_EQ(std::count(answers.begin(), answers.end(), seen), 1);
      EXPECT_EQ(std::set(answers.begin(), answers.end()).size(),
                static_cast<size_t>(row.QuestionSelectNum));
      // The right answer is among these, so this also rules out a question about passengers of
      // whom none has boarded.
      EXPECT_GE(*std::min_element(answers.begin(), answers.end()), 1);
    }
  });
}

TEST_F(Game19RulesTest, WrongAnswersLieAroundTheRightOne) {
  // A right answer of 5 with a spread of 0.4 reaches 2 to either side, from 3 to 7. For 2 with 0.5
  // it is 1 to 3, enough for three answers but not for four, so 4 and 5 come in.
  const struct {
    int right, count;
    float spread;
    std::set<int> possible;
  } cases[] = {
      {5, 4, 0.4f, {3, 4, 5, 6, 7}},
      {1, 4, 0.5f, {1, 2, 3, 4, 5}},
      {2, 4, 0.5f, {1, 2, 3, 4, 5}},  // too few around it: others follow
      {2, 3, 0.5f, {1, 2, 3}},
  };
  for (const auto& [right, count, spread, possible] : cases) {
    engine::Random chance(1);
    std::set<int> seen;
    // Gathers the answers of 200 draws; the set must match exactly, so a possible number that
    // never appears fails as well.
    for (int i = 0; i < 200; ++i)
      for (const int answer : GenAnswer(right, count, spread, chance)) seen.insert(answer);
    EXPECT_EQ(seen, possible) << right << " among " << count;
  }
}

// Only the time between a question and its answer counts as answering, in all rounds.
class Game19RoundTest : public GameTestOf<Game19Node> {};

TEST_F(Game19RoundTest, WatchingIsNoAnswering) {
  ASSERT_TRUE(Games::Start(19, 1, wire::CHALLENGE));
  auto& game = Game();
  const auto report = [&] { return game.Model().GenDepthData(); };
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  for (int round = 1; round <= 2; ++round) {
    for (int question = 1; question <= 2; ++question) {
      // Waits until boarding is over and the question can be answered, for 40 seconds at most.
      for (int i = 0; i < 2000 && !game.IsOpen(); ++i) Stage::Frame(0.02);
      ASSERT_TRUE(game.IsOpen());
      Pass(3);
      Routine acting = Person::Do(game, true, 0);
      while (acting.IsRunning()) Stage::Frame(0.02);
    }
    EXPECT_EQ(player.currentRightCount, 2 * round);
    // Twice three seconds, and what lies between the two questions.
    EXPECT_NEAR(report().answer_time(), 7.2 * round, 0.6 * round);
  }
  // They are boarding again.
  Pass(5);
  // After two rounds at least 13.2 seconds are on the clock, so these five seconds of boarding
  // would push it past 16 if they counted.
  EXPECT_LT(report().answer_time(), 16);
  EXPECT_GT(report().focus_memory_efficiency(), 0);
}

}  // namespace
}  // namespace game19
