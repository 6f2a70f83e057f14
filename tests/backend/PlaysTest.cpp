/*
 * Checks what the server makes of single plays: levels, grades, scores, histories, statistics and
 * the yearly report. Most tests start a record, settle it and compare the answer with what a later
 * request says about the same play. The user's state grows from step to step within a test, so the
 * order of plays is part of what is expected. Some tests also jump in time, reconnect or restart
 * the server, to see what is kept and what is worked out anew.
 */
#include "backend/Games.h"
#include "backend/Store.h"
#include "backend/World.h"
#include "engine/Clock.h"
#include "net/protocol/social.pb.h"
#include "net/protocol/statistics.pb.h"
#include "net/protocol/training.pb.h"
#include "tests/backend/PlaysFixture.h"

namespace {

class PlaysTest : public PlaysFixture {};

TEST_F(PlaysTest, APassedLevelOpensTheNextTheGradeAndTheEndlessMode) {
  // One user plays these rows in turn, so each builds on those before it. The two misses count up
  // to 2 and the first pass sets them back to 0. Replaying level 1 leaves the reached level at 4,
  // and the end is celebrated only the first time level 7 is passed.
  const struct {
    int level, score, reached;
    const char* grade;  // that was opened
    int failed;
    bool next, isFirstEnd;
  } plays[] = {{1, 99, 1, "", 1, false, false},     {1, 20, 1, "", 2, false, false},
               {1, 100, 2, "", 0, true, false},     {2, 250, 3, "", 0, true, false},
               {3, 100, 4, "fair", 0, true, false}, {1, 100, 4, "", 0, true, false},
               {4, 100, 5, "", 0, true, false},     {5, 100, 6, "hard", 0, true, false},
               {6, 100, 7, "", 0, true, false},     {7, 100, 7, "", 0, false, true},
               {7, 100, 7, "", 0, false, false}};
  for (const auto& play : plays) {
    const auto settled = Settle(Start(2, play.level), play.score);
    SCOPED_TRACE(settled.ShortDebugString());
    EXPECT_EQ(settled.match_result() == wire::WIN, play.score >= 100);
    EXPECT_EQ(settled.unlock_game_hard().name(), play.grade);
    EXPECT_EQ(settled.combo_wrong_count(), play.failed);
    EXPECT_EQ(settled.next_enable(), play.next);
    EXPECT_EQ(settled.fist_pass_last_level(), play.isFirstEnd);
    EXPECT_EQ(settled.up_brain_value() > 0, play.score >= 100);
    const auto detail = Detail(2);
    EXPECT_EQ(detail.game_level(), play.reached);
    // Compares with the condition that the server itself names, so the test holds for any level at
    // which the endless mode opens.
    EXPECT_EQ(detail.un_limit_unlock(), play.reached >= detail.un_limit_unlock_condition());
  }
  const auto detail = Detail(2);
  EXPECT_EQ(detail.history_max_score(), 250);
  ASSERT_EQ(detail.hard_levels_size(), 3);
  // A grade that is behind the user stays at the level where it was last, while the highest one
  // shows level 7.
  EXPECT_EQ(detail.hard_levels(0).current_level(), 1);
  EXPECT_EQ(detail.hard_levels(2).current_level(), 7);
  EXPECT_FALSE(Detail(5).has_play());
}

TEST_F(PlaysTest, APlayCountsOnceHoweverOftenItIsSettled) {
  const int record = Start(2, 1);
  wire::RequestGameSettleById_C2S again;
  again.set_game_record_id(record);
  // Send does not wait for an answer, where Ask would.
  socket->Send(token, again);  // not settled yet: no answer
  const auto first = Settle(record, 120);
  const float value = Value().brain_value();
  // Messages of protobuf have no comparison of their own, so their text is compared. The 500
  // points of the repeat must not show up anywhere.
  EXPECT_EQ(Settle(record, 500).ShortDebugString(), first.ShortDebugString());
  EXPECT_EQ(Ask<wire::Settle_S2C>(again).ShortDebugString(), first.ShortDebugString());
  EXPECT_EQ(Value().brain_value(), value);

  // Nor can anybody settle the plays of others.
  wire::ReportGameSettle_C2S foreign;
  foreign.set_record_id(record);
  foreign.set_score(1);
  const std::string other = Token(LogIn(3, {{"machineCode", "another"}}));
  // The record exists, but belongs to the first user; the other token makes the difference.
  EXPECT_EQ(socket->Ask<wire::CommonResult_S2C>(other, foreign).code(), wire::ERROR_PARAM);
}

TEST_F(PlaysTest, WhatWaitedForAnotherConnectionWasNotPlayedAllTheTime) {
  const int record = Start(2, 1);
  // An hour lies between start and end, and the end arrives over a new connection. The time
  // between must not count as training.
  Frame(3600);
  socket.emplace(server->SocketPort());
  Settle(record, 120);
  // In a week: ten minutes would be 33.
  EXPECT_LT(Ask<wire::TrainInfo_S2C>(wire::TrainInfo_C2S()).brain_vitality(), 10);
}

TEST_F(PlaysTest, OnlyPointsRaiseAnAbility) {
  // 20 points are below the target of 100 and still raise the value in these two modes, while a
  // level has to be passed for that.
  for (const wire::GameMode mode : {wire::TRAINING, wire::UN_LIMIT})
    for (const int score : {0, 20}) {
      const float before = Value().brain_value();
      const int record = Start(2, 1, mode);
      // The two calls return different types; casting both to void lets them stand in one
      // conditional expression.
      mode == wire::TRAINING ? (void)Settle<wire::TrainSettle_S2C>(record, score)
                             : (void)Settle(record, score);
      EXPECT_EQ(Value().brain_value() > before, score > 0) << wire::GameMode_Name(mode);
    }
}

TEST_F(PlaysTest, AResultSaysWhatWasReachedAndNoMore) {
  // 339 of 340 is 99.7 percent and must be rounded down, as 100 would claim that the target was
  // reached.
  EXPECT_EQ(Settle(Start(2, 1), 339, 340).pass_progress(), 99);
  EXPECT_EQ(Settle(Start(2, 1), 340, 340).pass_progress(), 100);
  // An exercise in reading has no target but its own score.
  EXPECT_EQ(Settle(Start(2, 1, wire::UN_LIMIT), 0, 0).match_result(), wire::FAIL);
  // Endless plays always end below a target, and nobody needs help after them.
  for (int i = 0; i < 3; ++i)
    EXPECT_EQ(Settle(Start(2, 1, wire::UN_LIMIT), 20).combo_wrong_count(), 0);
}

TEST_F(PlaysTest, AResultNamesTheFriendsWhoHavePassedTheLevel) {
  const auto alone = Settle(Start(2, 1), 100);
  EXPECT_EQ(alone.friends_pass_count(), 0);
  wire::AddFriend_C2S add;
  // Whoever leads the ranking of the level has passed it, which makes a friend who must be named
  // next time.
  add.add_friend_user_id(std::to_string(alone.settle_rank_info_list(0).user_id()));
  Ask<wire::AddFriend_S2C>(add);
  const auto settled = Settle(Start(2, 1), 100);
  EXPECT_EQ(settled.friends_pass_count(), 1);
  ASSERT_EQ(settled.friend_ids_size(), 1);
  EXPECT_EQ(settled.friend_ids(0), add.friend_user_id(0));
}

TEST_F(PlaysTest, TrainingAndStatisticsBringTheirHistory) {
  for (const int score : {10, 90, 40}) {
    const int record = Start(5, 1, wire::TRAINING);
    const auto settled = Settle<wire::TrainSettle_S2C>(record, score);
    EXPECT_EQ(settled.scores(settled.scores_size() - 1), score);
    // Leaves room above the highest score of the curve.
    EXPECT_GT(settled.score_y(), *std::ranges::max_element(settled.scores()));
    wire::ReportGameDepthData_C2S report;
    report.set_game_id(5);
    report.set_game_record_id(record);
    report.set_current_chat_data(static_cast<float>(score) / 10);
    report.mutable_game_depth_data()->mutable_game5_depth_data()->set_total_right_count(score);
    // The same report goes out twice. If it were noted twice, there would be more values than
    // scores in the check below.
    Ask<wire::ReportGameDepthData_S2C>(report);
    const auto reply = Ask<wire::ReportGameDepthData_S2C>(report);  // sent twice, noted once
    EXPECT_EQ(reply.chat_data_size(), settled.scores_size());
    EXPECT_EQ(reply.game_depth_data().game5_depth_data().total_right_count(), score);
    // The three plays noted 1, 9 and 4, so the average is 14 / 3.
    if (score == 40) EXPECT_NEAR(reply.chat_average_value(), 14 / 3.0, 0.01);
  }
}

// Also what was noted before the modes were told apart.
TEST_F(PlaysTest, ACurveShowsPlaysOfOneMode) {
  // The report itself names no mode. Only the record id links it to the mode that Start was given.
  const auto report = [this](wire::GameMode mode, float value) {
    wire::ReportGameDepthData_C2S play;
    play.set_game_id(5);
    play.set_game_record_id(Start(5, 1, mode));
    play.set_current_chat_data(value);
    const auto reply = Ask<wire::ReportGameDepthData_S2C>(play);
    return std::pair(std::vector<float>(reply.chat_data().begin(), reply.chat_data().end()),
                     reply.chat_average_value());
  };
  report(wire::CHALLENGE, 10);
  report(wire::UN_LIMIT, 40);
  // Brings the table back to a state without modes while it holds one play of each. The next
  // reports must tell these old rows apart again: 10 and 20 average 15, 40 and 60 average 50.
  backend::Store(folder + "/backend/state.sqlite").Run("ALTER TABLE statistics DROP COLUMN mode");
  EXPECT_EQ(report(wire::CHALLENGE, 20), std::pair(std::vector<float>({10, 20}), 15.0f));
  EXPECT_EQ(report(wire::UN_LIMIT, 60), std::pair(std::vector<float>({40, 60}), 50.0f));
}

TEST_F(PlaysTest, LevelsAndThePlanShareOneBestScoreEverywhere) {
  Settle(Start(2, 1), 120);
  Settle<wire::TrainSettle_S2C>(Start(2, 1, wire::TRAINING), 150);
  Settle(Start(2, 1, wire::UN_LIMIT), 900);
  // 150 from training replaces the 120 of the level in both modes, and in the world ranking below.
  // The 900 of the endless mode stay out of it.
  EXPECT_EQ(Detail(2).history_max_score(), 150);
  EXPECT_EQ(Detail(2, wire::TRAINING).history_max_score(), 150);
  EXPECT_EQ(Detail(2, wire::UN_LIMIT).history_max_score(), 900);
  wire::RankList_C2S ranks;
  ranks.set_rank_type(wire::GAME_WORLD);
  ranks.set_rank_id(2);
  ranks.set_page(1);
  ranks.set_page_count(10);
  EXPECT_EQ(Ask<wire::RankList_S2C>(ranks).current_user().num(), "150");
}

TEST_F(PlaysTest, TheReadyPageKnowsWhatWasSeenAndSet) {
  EXPECT_FALSE(Detail(2).has_guide());
  wire::ReportPlayGameGuide_C2S guide;
  guide.set_game_id(2);
  EXPECT_TRUE(Ask<wire::ReportPlayGameGuide_S2C>(guide).result());
  wire::ResetGameLevel_C2S level;
  level.set_game_id(2);
  // Beyond the last level; the answer is cut down to 7, the number of levels in the table.
  level.set_level(99);
  EXPECT_EQ(Ask<wire::ResetGameLevel_S2C>(level).level(), 7);
  EXPECT_TRUE(Detail(2).has_guide());
  EXPECT_EQ(Detail(2).history_max_level(), 7);

  wire::ReportTestGameData_C2S rounds;
  rounds.set_game_id(57);
  rounds.add_round_data1("1,0");
  rounds.add_round_data1("2,3");
  // No answer is awaited. The request after it goes over the same connection and must already find
  // both rounds.
  socket->Send(token, rounds);
  wire::RequestTestGameDetail_C2S test;
  test.set_game_id(57);
  const auto detail = Ask<wire::RequestTestGameDetail_S2C>(test);
  EXPECT_EQ(detail.history_max_round(), 2);
  // The guide seen above was that of game 2 and does not count for game 57.
  EXPECT_FALSE(detail.finish_guide());
}

TEST_F(PlaysTest, InventedPeopleMoveOnAndAgreeWithThemselves) {
  // With a single point the user ends up behind the leaders.
  const auto ranks = Settle(Start(2, 1), 1).settle_rank_info_list();
  ASSERT_GE(ranks.size(), 6);  // the first five, and the user behind them
  EXPECT_EQ(ranks[0].sort(), 1);
  EXPECT_GE(ranks[0].max_score(), ranks[1].max_score());
  wire::GetOtherUserInfo_C2S who;
  who.set_user_id(std::to_string(ranks[0].user_id()));
  const auto best = Ask<wire::GetOtherUserInfo_S2C>(who).user_info();
  EXPECT_EQ(best.nick(), ranks[0].nick());
  const std::string head = best.head_img_url();
  // Get takes a path, so the address is cut off before "/heads/". A PNG file starts with the byte
  // 0x89 and these three letters.
  EXPECT_TRUE(Get(head.substr(head.find("/heads/"))).body.starts_with("\x89PNG"));

  float before = 0, after = 0;
  for (const int64_t user : backend::People::All())
    before += Value(std::to_string(user)).brain_value();
  // Three days without any request in between: the values have to grow with the clock alone.
  Frame(3 * 24 * 3600);
  for (const int64_t user : backend::People::All())
    after += Value(std::to_string(user)).brain_value();
  EXPECT_GT(after, before);
  // From the beginning again, not from what was remembered.
  float fresh = 0;
  // A restarted server has to work the values out again. The sums can be compared exactly because
  // equal values are added in the same order.
  Restart();
  socket.emplace(server->SocketPort());
  for (const int64_t user : backend::People::All())
    fresh += Value(std::to_string(user)).brain_value();
  EXPECT_EQ(fresh, after);
}

TEST_F(PlaysTest, TheDriverAddsDaysOfPlays) {
  EXPECT_EQ(Value().brain_value(), 0);
  Get("/control?do=play&game=2&days=30");
  const auto value = Value();
  EXPECT_GT(value.attention(), 200);
  // Game 2 trains attention alone, so memory must stay untouched even after 30 days.
  EXPECT_EQ(value.memory(), 0);
  EXPECT_GT(value.brain_surpass(), 0);
  EXPECT_LT(value.brain_surpass(), 1);
}

TEST_F(PlaysTest, TheReportOnAYearIsThereAllThroughTheNext) {
  const auto firstPage = [this] {
    wire::RequestAnnualReportData_C2S request;
    request.set_user_id(0);
    return Ask<wire::RequestAnnualReportData_S2C>(request).first_page_data();
  };
  // Ten days up to 15 January all lie in the new year, so the report on the year before has none.
  Get("/control?do=play&game=2&days=10");
  EXPECT_EQ(firstPage().training_day(), 0) << "on 15 January it is about the year before";
  // Now it is 4 February. With no plays in the year before, the report turns to the current year
  // and finds the ten days.
  Frame(20 * 86400);
  token = Visitor();  // the old one is no longer taken
  socket.emplace(server->SocketPort());
  EXPECT_EQ(firstPage().training_day(), 10) << "who has come this year reads of it";
  Get("/control?do=play&game=2&days=40");  // since 27 December
  // 40 days reach back to 27 December, so there is a year before to report on again, with its last
  // five days.
  EXPECT_EQ(firstPage().training_day(), 5);
  Get("/control?do=play&game=2&days=500");
  // Of 500 days the first lies 499 before today, as today is one of them.
  EXPECT_EQ(backend::World::DayOf(firstPage().create_time()), backend::World::Today() - 499)
      << "where it all began, also in later years";
}

}  // namespace
