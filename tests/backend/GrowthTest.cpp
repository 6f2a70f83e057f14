/*
 * Checks how plays and evaluations change a user's brain values, and how those values come back as
 * curves, ranges, game progress and comparisons. The tests add plays through the /control page or
 * through Start and Settle, then ask the server over the fixture's socket. Many expected figures
 * are other answers of the same server, chiefly Value(), so the answers are held to one another
 * and not to fixed scores.
 */
#include <google/protobuf/text_format.h>

#include <cmath>

#include "backend/World.h"
#include "engine/Clock.h"
#include "net/protocol/evaluation.pb.h"
#include "net/protocol/training.pb.h"
#include "tests/backend/PlaysFixture.h"

namespace {

class GrowthTest : public PlaysFixture {
 protected:
  wire::RequestBrainCurve_S2C Curves(int days, wire::TimeUnit unit) {
    wire::RequestBrainCurve_C2S request;
    request.set_days(days);
    request.set_unit(unit);
    return Ask<wire::RequestBrainCurve_S2C>(request);
  }
  wire::RequestBrainDistribute_S2C Distribution() {
    return Ask<wire::RequestBrainDistribute_S2C>(wire::RequestBrainDistribute_C2S());
  }
};

TEST_F(GrowthTest, ACurveBeginsWhereTheUserDid) {
  EXPECT_EQ(Curves(6, wire::DAY).brain_curves(0).data_size(), 0) << "nothing played";
  // Ten days that end today begin nine days ago. Today's value is told apart as current_score,
  // which leaves nine points; the request for two billion days is cut down to those, and a
  // negative number of days gives none.
  Get("/control?do=play&game=2&days=10");
  const struct {
    int days;
    wire::TimeUnit unit;
    int points;
  } cases[] = {{6, wire::DAY, 6},
               {30, wire::WEEK, 1},
               {360, wire::MONTH, 1},
               {-5, wire::DAY, 0},
               {2'000'000'000, wire::DAY, 9}};
  for (const auto& test : cases) {
    const auto reply = Curves(test.days, test.unit);
    ASSERT_EQ(reply.brain_curves_size(), 7);
    const wire::BrainCurve& total = reply.brain_curves(0);
    SCOPED_TRACE(total.ShortDebugString());
    EXPECT_EQ(total.unit(), test.unit);
    EXPECT_EQ(total.data_size(), test.points);
    EXPECT_EQ(total.current_score(), Value().brain_value());
    EXPECT_GT(total.y_max(), total.current_score());
    // The points must rise strictly, as there were plays on each day, and current_score must be
    // higher than the last of them.
    for (int i = 0; i < total.data_size(); ++i)
      EXPECT_LT(total.data(i),
                i + 1 < total.data_size() ? total.data(i + 1) : total.current_score());
  }
}

TEST_F(GrowthTest, EverybodyStandsInOneOfTheRanges) {
  // 0 leaves the user without plays, so a score of 0 has to find its range too. The later rounds
  // add to the same user.
  for (const int days : {0, 1, 200}) {
    SCOPED_TRACE(days);
    if (days) Get("/control?do=play&game=2&days=" + std::to_string(days));
    const auto reply = Distribution();
    float most = 0;
    for (int i = 0; i < reply.data_size(); ++i) {
      most = std::max(most, reply.data(i).proportion());
      // A range begins where the one before it ends, so no score can fall between two.
      if (i) EXPECT_EQ(reply.data(i).min(), reply.data(i - 1).max());
    }
    // Proportions are scaled to the fullest range, which gets exactly 1.
    EXPECT_EQ(most, 1);
    EXPECT_EQ(reply.score(), std::round(Value().brain_value()));
    // The lower end belongs to the range and the upper one does not, so a score on a boundary has
    // only one place.
    EXPECT_LE(reply.current_user().min(), reply.score());
    EXPECT_GT(reply.current_user().max(), reply.score());
    EXPECT_GT(reply.current_user().proportion(), 0);
    EXPECT_EQ(reply.x_values(0), reply.data(0).min());
    EXPECT_EQ(*reply.x_values().rbegin(), reply.data().rbegin()->max());
  }
}

TEST_F(GrowthTest, GamesCountTheLevelsThatWerePassed) {
  Settle(Start(5, 1), 100);
  Settle(Start(5, 2), 100);
  // 50 misses the 100 points that the level asks for, so two of seven levels count below.
  Settle(Start(5, 3), 50);
  const auto reply = Ask<wire::GameProcess_S2C>(wire::GameProcess_C2S());
  ASSERT_EQ(reply.game_process_list_size(), 3) << "the one to rest has no levels";
  EXPECT_EQ(reply.game_process_list(0).game_id(), 5) << "memory comes first";
  EXPECT_FLOAT_EQ(reply.game_process_list(0).process(), 2 / 7.f);
  EXPECT_EQ(reply.game_process_list(1).process(), 0);
}

TEST_F(GrowthTest, WhatCountsIsHowFarOneGot) {
  WriteTable("commonresources/config/unlimitmathconfig",
             R"([{"GameId":"2","SelectionPassIds":"21,22,23,24"}])");
  const auto grown = [this](int step, int target) {
    return Settle(Start(2, 1, wire::UN_LIMIT), 500, target, step).up_brain_value();
  };
  // Each further play of the same worth brings a little less.
  const float first = grown(21, 900), last = grown(24, 900);
  // The play at step 24 comes second and so loses a little, but 24 is the last of the four listed
  // steps and 21 the first. How far one got must outweigh the repetition.
  EXPECT_GT(last, first);
  const float reading = grown(24, 500);  // has no target but its own score
  // Reaching 500 of 500 at the last step has the same worth as the play before it. As the third
  // play it brings less than that one, but still more than the first step did.
  EXPECT_LT(reading, last);
  EXPECT_GT(reading, first);

  // An evaluation counts without its warm-ups, and for its day.
  wire::ReportDepthEvaluation_C2S record;
  // g_questions begins with game 5 twice, the warm-ups, and goes on with game 3. Game 5 trains
  // memory and game 3 attention, so memory staying at 0 below shows that the warm-ups were left
  // out.
  ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(
      R"(age: 30 sleep_time: 8 work_time: 8 rest_time: 8 job_language_id: "" test_time: 600
         accuracy: 1 grade: WEEKLY_GRADE_A beyond_percent: 0.5 suggest_cycle: 3 result_score: "9"
         predict_beyond_percent: 0.7 t_questions: "" t_answers: "" t_result: "" t_time: ""
         g_questions: "5,5,3,3,3,3,3,3" g_score: "9,9,9,9,9,9,9,9" g_time: "9,9,9,9,9,9,9,9"
         g_level_score: "9,9,9,9,9,9,9,9" g_score_progress: "" f_time: "" f_score: "")",
      &record));
  Ask<wire::ReportDepthEvaluation_S2C>(record);
  const float before = Value().attention();
  // The sync comes a day after the report. Counted from now there must be no day of training,
  // since the evaluation belongs to the day on which it was reported.
  Frame(86400);
  EXPECT_TRUE(Ask<wire::SyncDepthEvaluation_S2C>(wire::SyncDepthEvaluation_C2S()).result());
  EXPECT_GT(Value().attention(), before);
  EXPECT_EQ(Value().memory(), 0);
  wire::RequestTrainTotalDays_C2S today;
  today.set_start_time(engine::Clock::UnixMillis());
  EXPECT_EQ(Ask<wire::RequestTrainTotalDays_S2C>(today).days(), 0);

  record.set_age(31);
  Ask<wire::ReportDepthEvaluation_S2C>(record);
  // Puts the clock two days before the second report, so the evaluation lies in the future when it
  // is synced. Attention must rise all the same.
  engine::Clock::UseSteps(engine::Clock::UnixMillis() - 2 * 86400'000);
  const float earlier = Value().attention();
  Ask<wire::SyncDepthEvaluation_S2C>(wire::SyncDepthEvaluation_C2S());
  EXPECT_GT(Value().attention(), earlier) << "its day is still to come";
}

TEST_F(GrowthTest, AComparisonIsWithTheOthersOfTheGroup) {
  Settle(Start(5, 1), 100);
  const std::string other = std::to_string(backend::People::All().front());
  wire::BrainCompare_C2S request;
  request.set_brain_compare_type(wire::FRIEND_COMPARE);
  request.set_friend_id(other);
  const auto reply = Ask<wire::BrainCompare_S2C>(request);
  ASSERT_EQ(reply.brain_compare_all_size(), 7);
  EXPECT_EQ(reply.brain_compare_all(0).value(), Value(other).brain_value());
  EXPECT_EQ(reply.brain_compare_user(0).value(), Value().brain_value());
  // An unknown friend is answered with CommonResult_S2C, so that is the type to ask for.
  request.set_friend_id("nobody");
  EXPECT_FALSE(Ask<wire::CommonResult_S2C>(request).result());

  // Everybody belongs to one group of each kind.
  for (const bool isAge : {true, false}) {
    request.set_brain_compare_type(isAge ? wire::AGE : wire::PROFESSIONAL);
    int groups = 0;
    // Both ids are set each time, so one loop serves both kinds. The comparison gives 0 or 1,
    // which makes groups the number of ids that have people with a value.
    for (int id = 0; id <= 12; ++id) {
      request.set_age_id(id);
      request.set_professional(id);
      groups += Ask<wire::BrainCompare_S2C>(request).brain_compare_all(0).value() > 0;
    }
    EXPECT_GE(groups, isAge ? 5 : 9);
  }
}

}  // namespace
