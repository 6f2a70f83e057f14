/*
 * Turns answers and game results into a report and checks its numbers against small tables written
 * here. Points come from the weights of the chosen answers and from how far a game reached its
 * goal, with a limit for each ability. The total then leads to a grade and to the share of people
 * left behind.
 */
#include <gtest/gtest.h>

#include "eval/deep/EvaluationScore.h"

namespace {

// In this order: the questions, the ranges of the grades and the ranges of the percentages.
EvaluationScore Tables() {
  return {JsonData::Parse(R"([
    {"Id":"10001","Type":"1"}, {"Id":"10002","Type":"1"},
    {"Id":"10003","Type":"1","AnswersValue":"5,7"}, {"Id":"10004","Type":"1","AnswersValue":"8,9"},
    {"Id":"10005","Type":"1","AnswersValue":"1,2"},
    {"Id":"1","Type":"2","AnswerJudgement":"0,1,0","Logic":"0,20,0","Calculation":"5,30,0"},
    {"Id":"2","Type":"2","AnswerJudgement":"1,0","Imagination":"70,0"},
    {"Id":"3","Type":"4","GameId":"9","Memory":"1,1"},
    {"Id":"4","Type":"3","GameId":"9","Reaction":"50"}])"),
          JsonData::Parse(R"([{"StartingPoint":"0","EndPoints":"90"},
    {"StartingPoint":"90","EndPoints":"160"}, {"StartingPoint":"160","EndPoints":"230"},
    {"StartingPoint":"230","EndPoints":"360"}])"),
          JsonData::Parse(R"([{"StartingPoint":"0","EndPoints":"100","PercentageValue":"0.2"},
    {"StartingPoint":"100","EndPoints":"200","PercentageValue":"60"},
    {"StartingPoint":"200","EndPoints":"361","PercentageValue":"99.8"}])")};
}

std::string Scores(const wire::ReportDepthEvaluation_C2S& report) {
  std::string all;
  // The cast cuts off fractions, so the expected texts hold whole points.
  for (const wire::BrainReport& each : report.game_score())
    all += std::to_string(each.brain_type()) + ":" +
           std::to_string(static_cast<int>(each.brain_score())) + " ";
  return all;
}

TEST(EvaluationScoreTest, AnswersAndGamesBecomeTheReport) {
  const auto report =
      Tables().Report({{10001, "36", 0},
                       {10002, "350100032", 0},
                       {10003, "0,1", 0},
                       {10004, "1,0", 0},
                       {10005, "0,1", 0},
                       {1, "0,1,0", 12},
                       {2, "0", 30}},
                      {{9, 600, 300, 60, true}, {9, 150, 300, 45}, {9, 87.9f, 0, 10}}, 0);
  // The right answer to question 1 gives 30 and 20. The second game reached 150 of 300 and so
  // earns half of 50, which is 25; the warm-up before it earns nothing.
  EXPECT_EQ(Scores(report), "10:0 20:30 30:0 40:25 50:20 60:0 ");
  EXPECT_EQ(report.age(), 36);
  EXPECT_EQ(report.job_language_id(), "350100032");
  // The position of the 1 picks from AnswersValue: 0,1 takes the second of 5,7.
  EXPECT_EQ(report.sleep_time(), 7);
  EXPECT_EQ(report.work_time(), 8);
  EXPECT_EQ(report.rest_time(), 2);
  EXPECT_FLOAT_EQ(report.accuracy(), 0.5f) << "habits are neither right nor wrong";
  EXPECT_EQ(report.answers_size(), 6);
  // Positions of the chosen answers, with -1 for question 2, where none was chosen.
  EXPECT_EQ(report.t_answers(), ",1,0,1,1,-1");
  EXPECT_EQ(report.t_result(), "0,0,0,0,1,0");
  EXPECT_EQ(report.g_score(), "600,150,87");
  // 600 / 300, 150 / 300, and 0 for the game whose goal is 0.
  EXPECT_EQ(report.g_score_progress(), "2,0.5,0");
  // 12 + 30 + 45 + 10; the 60 of the warm-up are left out.
  EXPECT_EQ(report.test_time(), 97) << "without the warm-up";
  EXPECT_EQ(report.result_score(), "75");
}

TEST(EvaluationScoreTest, NobodyHasMoreThanAll) {
  const EvaluationScore tables = Tables();
  const auto report = tables.Report({{2, "1,0", 3}}, {{9, 900, 300, 45}}, 0);
  // Three times the goal still earns 50, and the 70 points of question 2 are cut to 60.
  EXPECT_EQ(Scores(report), "10:0 20:0 30:0 40:50 50:0 60:60 ");
  EXPECT_EQ(report.g_score_progress(), "3");
  EXPECT_EQ(report.job_language_id(), "00000000");
  const struct {
    float total;
    wire::WeeklyGradeEnum grade;
    float beyond;
  } ends[] = {{0, wire::WEEKLY_GRADE_D, 0},        {90, wire::WEEKLY_GRADE_D, 0},
              {90.5f, wire::WEEKLY_GRADE_C, 0},    {100, wire::WEEKLY_GRADE_C, 0.595f},
              {160, wire::WEEKLY_GRADE_C, 0.595f}, {230, wire::WEEKLY_GRADE_B, 0.993f},
              {360, wire::WEEKLY_GRADE_A, 0.993f}};
  // A grade includes the end of its range, so 90 is still D, while a percentage begins with its
  // start: 100 already has 60. The second argument shifts the percentage: 60 - 0.5 gives 0.595,
  // and 0.2 - 0.5 stops at 0.
  for (const auto& [total, grade, beyond] : ends) {
    EXPECT_EQ(tables.Grade(total), grade) << total;
    EXPECT_FLOAT_EQ(tables.BeyondPercent(total, -0.5f), beyond) << total;
  }
  EXPECT_EQ(tables.BeyondPercent(360, 0.5f), 1);
}

}  // namespace
