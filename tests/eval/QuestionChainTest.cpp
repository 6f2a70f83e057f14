/*
 * Checks how a questionnaire picks its questions: the age gives the first one, and from there the
 * answers give the follow-ups. One chain goes through the whole test, so the order of the calls
 * matters.
 */
#include <gtest/gtest.h>

#include "eval/questionnaire/QuestionChain.h"

namespace {

JsonData Rows(const char* json) { return JsonData::Parse(json); }

TEST(QuestionChainTest, TheFirstFollowsFromTheAgeAndTheOthersFromTheAnswers) {
  QuestionChain chain;
  chain.Read(Rows(R"([{"Id":"1"},{"Id":"2","AnswerA":"3,4","AnswerB":"0","QuestionType":"3,2"},
                      {"Id":"3"},{"Id":"4"},{"Id":"5"}])"),
             Rows(R"([{"AgeGroup":"12","QuestionId":"1"},{"AgeGroup":"18","QuestionId":"2"},
                      {"AgeGroup":"60","QuestionId":"3"},{"AgeGroup":"0","QuestionId":"4"}])"));
  // An age group ends before its number and 0 has no end: 17 still falls under 18, while 18 goes
  // on to 60.
  const std::pair<int, int> ages[] = {{11, 1}, {12, 2}, {17, 2}, {18, 3}, {60, 4}, {99, 4}};
  for (const auto& [age, question] : ages) EXPECT_EQ(chain.First(age)->id, question) << age;

  const QuestionModel& first = *chain.First(15);
  EXPECT_EQ(first.answerFollowQuestions[0], (std::vector<int>{3, 4}));
  EXPECT_EQ(first.answerFollowQuestions[1], std::vector<int>());
  EXPECT_TRUE(first.IsEnough(3));
  EXPECT_FALSE(first.IsEnough(1));
  // Next hands out 3 and keeps 4 waiting; the 5 then drops that 4.
  EXPECT_EQ(chain.Next({3, 4})->id, 3);
  EXPECT_EQ(chain.Next({5})->id, 5) << "takes the place of what was to come";
  EXPECT_EQ(chain.Next({}), nullptr);
  chain.First(15);
  chain.Next({3, 4});
  EXPECT_EQ(chain.Next({})->id, 4);
  EXPECT_EQ(chain.Next({99}), nullptr) << "the table lacks it";
}

}  // namespace
