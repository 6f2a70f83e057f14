/*
 * Checks daily plans, programmes, levels and results through the requests that an app would send.
 * A play is begun with Start, lasts as long as Frame moves the clock, and counts once Settle hands
 * in its score; the tests then ask again and compare. Frame(86400) moves on by one day, so whole
 * weeks pass without waiting. Tests that depend on certain games or level rules write those tables
 * before they ask for anything.
 */
#include "backend/Store.h"
#include "backend/World.h"
#include "engine/Clock.h"
#include "net/protocol/training.pb.h"
#include "tests/backend/PlaysFixture.h"

namespace {

// Where a test writes no games of its own, the expectations rest on 2 and 3 training one ability
// and 5 another.
class TrainingTest : public PlaysFixture {
 protected:
  wire::RequestTrainInfo_S2C Plan() {
    return Ask<wire::RequestTrainInfo_S2C>(wire::RequestTrainInfo_C2S());
  }
  // Trains a game of the plan or a programme for a minute.
  wire::TrainSettle_S2C Train(int game, int score = 100,
                              wire::TrainSchemeEnum scheme = wire::DAILY) {
    // The level is always 1 here. Tests that are about levels call Start themselves.
    const int record = Start(game, 1, wire::TRAINING, scheme);
    Frame(60);
    return Settle<wire::TrainSettle_S2C>(record, score);
  }
  std::vector<int> Programme(wire::TrainSchemeEnum scheme) {
    wire::RequestMemberTrainInfo_C2S request;
    request.set_id(scheme);
    // The order is kept, as tests compare it and go on with the third and fourth game.
    std::vector<int> games;
    const auto programme = Ask<wire::RequestMemberTrainInfo_S2C>(request);
    for (const auto& item : programme.train_item_list()) games.push_back(item.game_id());
    return games;
  }
  wire::RequestTrainingReport_S2C Result() {
    return Ask<wire::RequestTrainingReport_S2C>(wire::RequestTrainingReport_C2S());
  }
  // A plan has 1, 2 and 3, the next one 4, 5 and 6: 1 is liked at once.
  void WriteSixGames() { WriteGames({2, 3, 4, 1, 5, 6}); }
  // All train the same ability.
  void WriteGames(const std::vector<int>& ids) {
    std::string games;
    for (const int id : ids)
      games += (games.empty() ? "" : ",") +
               std::string(R"({"GameAbilityMainType":"30","GameID":")") + std::to_string(id) +
               "\"}";
    WriteTable("commonresources/config/gameconfig", "[" + games + "]");
  }
  // As the app has them: two levels down, and up after three wins once there was a loss.
  void WriteStrictRules() {
    WriteTable("commonresources/config/traininggamelevelconfig",
               R"([{"TrainingId":"1001","MinLevel":"1","DowngradeCount":"1","DowngradeLevel":"2",
                    "UpgradeCount":"1","UpgradeLevel":"1","MaxUpgradeCount":"3",
                    "DefaultMaxLevel":"5","MaxIntervalLevel":"3"}])");
  }
};

TEST_F(TrainingTest, ThePlanIsTickedGameByGameAndIsNewTheNextDay) {
  wire::ReportUserAttention_C2S target;
  target.add_type(wire::FOCUS);
  target.add_type(wire::SPATIAL);
  target.set_train_strength_enum(wire::TRAIN_STRENGTH_ENUM_LOW);
  EXPECT_TRUE(Ask<wire::ReportUserAttention_S2C>(target).result());
  const auto plan = Plan();
  const int games = plan.train_item_list_size();
  // With a single game there would be no next one to compare, and the midnight part below needs
  // one game before the last.
  ASSERT_GE(games, 2);
  EXPECT_EQ(plan.training_info().train_process(), 0);

  for (int i = 0; i < games; ++i) {
    const auto settled = Train(plan.train_item_list(i).game_id());
    const bool isLast = i + 1 == games;
    // The reply names the game that follows in the plan, and -1 after the last.
    EXPECT_EQ(settled.next_game_id(), isLast ? -1 : plan.train_item_list(i + 1).game_id());
    // The number counts up: with three games it is 1, 2 and 3.
    EXPECT_EQ(settled.remaining_game_num(), i + 1);
    EXPECT_EQ(settled.is_train_finish(), isLast);
  }
  // New targets count from tomorrow on.
  target.set_type(0, wire::MEMORY);
  // The plan is asked for again straight away, and still has to be the finished one.
  Ask<wire::ReportUserAttention_S2C>(target);
  EXPECT_EQ(Plan().training_info().train_process(), 1);

  const auto result = Result();
  EXPECT_EQ(result.items_size(), games);
  EXPECT_GT(result.new_brain_value(), result.old_brain_value());
  EXPECT_EQ(result.week_record_size(), 7);
  // The last of the seven entries is today, the one before it yesterday.
  EXPECT_TRUE(result.week_record(6));
  EXPECT_FALSE(result.week_record(5));

  // Exactly one midnight passes. The result still belongs to the day of training, which has moved
  // from entry 6 to entry 5.
  Frame(86400);
  const auto later = Result();
  EXPECT_EQ(later.items_size(), games) << "it may open after midnight";
  EXPECT_EQ(later.old_brain_value(), result.old_brain_value());
  EXPECT_TRUE(later.week_record(5)) << "the day that it is about";
  EXPECT_FALSE(later.week_record(6));
  EXPECT_EQ(Plan().training_info().train_process(), 0);
  const auto figures = Ask<wire::TrainInfo_S2C>(wire::TrainInfo_C2S());
  // Today has no training yet, but that doesn't break the run that ended yesterday.
  EXPECT_EQ(figures.combo_days(), 1);
  EXPECT_EQ(figures.add_up_days(), 1);

  // Midnight passes during the last game.
  const auto second = Plan();
  // All but the last game are settled today. The last one is only begun, so that its play lies
  // across midnight.
  for (int i = 0; i + 1 < games; ++i) Train(second.train_item_list(i).game_id());
  const int last =
      Start(second.train_item_list(games - 1).game_id(), 1, wire::TRAINING, wire::DAILY);
  Frame(86400);
  const auto settled = Settle<wire::TrainSettle_S2C>(last, 100);
  // The play ticks the plan in which it was begun, and the plan of the new day stays untouched.
  EXPECT_TRUE(settled.is_train_finish());
  EXPECT_EQ(settled.remaining_game_num(), games);
  EXPECT_EQ(Plan().training_info().train_process(), 0);
}

// Yesterday has no values yet.
TEST_F(TrainingTest, OnTheFirstDayProgrammesKnowWhatWasJustTrained) {
  // Only game 5 has been trained, so one programme offers the other two and the other one offers
  // 5.
  Train(5);
  EXPECT_EQ(Programme(wire::TRAIN_4060), (std::vector{2, 3})) << "what was not";
  EXPECT_EQ(Programme(wire::TRAIN_4070), std::vector{5}) << "the best ability";
  // What is counted while its first game is played doesn't change the list.
  const int record = Start(2, 1, wire::TRAINING, wire::TRAIN_4060);
  // These plays fall between the start and the end of the programme's first game. They would
  // change what was trained least if the list were worked out anew.
  for (int i = 0; i < 3; ++i) Train(3);
  Settle<wire::TrainSettle_S2C>(record, 100);
  EXPECT_EQ(Programme(wire::TRAIN_4060), (std::vector{2, 3}));
}

TEST_F(TrainingTest, WhoeverIsInAPlanAtMidnightGoesOnWithIt) {
  WriteSixGames();
  // Nobody has asked for the plan before. The play alone is enough to begin it.
  Train(1);
  Frame(86400);
  EXPECT_EQ(Plan().train_item_list(0).game_id(), 4) << "the new one is shown";
  // 1 is not in today's plan of 4, 5 and 6, so the play goes to yesterday's, where 2 follows.
  EXPECT_EQ(Train(1).next_game_id(), 2) << "also who plays the first one again";
  const auto next = Train(2);
  // Game 1 was played twice but is ticked once: 1 and 2 make two.
  EXPECT_EQ(next.remaining_game_num(), 2);
  EXPECT_EQ(next.next_game_id(), 3);
  const auto figures = Ask<wire::TrainInfo_S2C>(wire::TrainInfo_C2S());
  EXPECT_EQ(figures.combo_days(), 2) << "trained on both days";

  // Now it is the fourth day, and 3 is still missing from the plan of the first.
  Frame(2 * 86400);
  EXPECT_TRUE(Train(3).is_train_finish()) << "however many nights";
  const auto result = Result();
  EXPECT_EQ(result.items_size(), 3);
  // The comparison is with the time before the plan was begun, when nothing had been trained, and
  // not with yesterday.
  EXPECT_EQ(result.old_brain_value(), 0);
  EXPECT_EQ(result.old_brain_vitality(), 0);
  EXPECT_GT(result.new_brain_vitality(), 0);
  EXPECT_GT(result.achievement_infos_size(), 0) << "of the first day";
  // Entry 6 is today, when 3 was trained. Nothing happened the day before, 2 was trained two days
  // ago and 1 three days ago, which gives entries 6, 4 and 3.
  const auto& week = result.week_record();
  EXPECT_EQ(std::vector(week.begin(), week.end()),
            (std::vector{false, false, false, true, true, false, true}));
  // Finishing the old plan has ticked nothing in today's.
  EXPECT_EQ(Plan().training_info().train_process(), 0);

  // A game of today's plan is counted there: one is done and 5 is next.
  const auto first = Train(4);
  EXPECT_EQ(first.remaining_game_num(), 1);
  EXPECT_EQ(first.next_game_id(), 5);
}

TEST_F(TrainingTest, APlanThatIsBegunAfterMidnightCountsWhenItsPageWasOpen) {
  WriteSixGames();
  // Asking is what counts as opening the page. No game of the plan has been trained yet.
  EXPECT_EQ(Plan().train_item_list(0).game_id(), 1);
  Settle(Start(1, 1), 100);  // played elsewhere, so that the next plan has others
  Frame(86400);
  // 1 is followed by 2 only in yesterday's plan, so the reply shows which plan was ticked.
  const auto settled = Train(1);
  EXPECT_EQ(settled.remaining_game_num(), 1);
  EXPECT_EQ(settled.next_game_id(), 2);
}

TEST_F(TrainingTest, AGameThatNewTargetsHaveTakenOutIsOfNoPlanOfLongAgo) {
  // Ten games are enough for two plans of three without a repeat, and four are left over for the
  // third day.
  WriteGames({2, 3, 4, 5, 6, 7, 8, 9, 10, 11});
  std::vector<int> first;
  for (int day = 0; day < 2; ++day) {
    const auto plan = Plan();
    for (const auto& item : plan.train_item_list()) {
      // Only the games of the first day are kept, for the play two days later.
      if (!day) first.push_back(item.game_id());
      Train(item.game_id());
    }
    Frame(86400);
  }
  // The plan that had this game is finished and two days old. The play ticks nothing, so the count
  // is 0 and the reply leads to the start of today's plan.
  const auto settled = Train(first.at(0));
  EXPECT_EQ(settled.remaining_game_num(), 0);
  EXPECT_EQ(settled.next_game_id(), Plan().train_item_list(0).game_id());
}

TEST_F(TrainingTest, AProgrammeGoesOnAfterMidnightToo) {
  // Eleven games: after yesterday's four there are seven left, enough for a programme that shares
  // none with it.
  WriteGames({2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12});
  constexpr auto kScheme = wire::ENDURANCE_TRAINING;
  const auto games = Programme(kScheme);
  ASSERT_EQ(games.size(), 4);
  // Half of the programme is done before midnight.
  for (int i = 0; i < 2; ++i) Train(games[i], 100, kScheme);
  Frame(86400);
  const auto today = Programme(kScheme);
  for (const int game : games) EXPECT_EQ(std::ranges::count(today, game), 0) << "it has come";
  // The third game of yesterday's list makes three done and leads to its fourth, although today's
  // list has neither.
  const auto settled = Train(games[2], 100, kScheme);
  EXPECT_EQ(settled.remaining_game_num(), 3);
  EXPECT_EQ(settled.next_game_id(), games[3]);
  // Going on with the old programme must not change the new one.
  EXPECT_EQ(Programme(kScheme), today);
}

TEST_F(TrainingTest, AnUpdateLosesNothingThatWasBegun) {
  const std::vector games{2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12};
  WriteGames(games);
  for (const int game : games) WriteLevels(game);
  WriteStrictRules();
  // As it was written before programmes and shares were kept: yesterday's plan is done, today's is
  // begun with a loss, and so is a programme with 6, 8, 9 and 10.
  const int64_t today = backend::World::Today();
  // The rows below need the number of the account, and the back end tells it in this reply.
  const int64_t user =
      std::stoll(Ask<wire::GetBrainValue_S2C>(wire::GetBrainValue_C2S()).user_id());
  // This is the database of the running back end, opened a second time.
  backend::Store file(folder + "/backend/state.sqlite");
  // The present table of plans is dropped and the earlier one put in its place, which knows only
  // user, day, place and game.
  for (const char* statement :
       {"DROP TABLE IF EXISTS planned",
        "CREATE TABLE plans (user INTEGER, day INTEGER, place INTEGER, game INTEGER,"
        " PRIMARY KEY (user, day, place)) WITHOUT ROWID"})
    file.Run(statement);
  // ?1 is the user and ?2 today, so ?2 - 1 is yesterday. The places are filled as 5, 12, 7, which
  // is not the order of the ids, so a plan that was sorted or made anew would show.
  file.Run(
      "INSERT INTO plans VALUES (?1, ?2 - 1, 0, 2), (?1, ?2 - 1, 1, 3), (?1, ?2 - 1, 2, 4),"
      " (?1, ?2, 0, 5), (?1, ?2, 1, 12), (?1, ?2, 2, 7)",
      {user, today});
  // Yesterday's three plays cover its whole plan. Today has two won plays of the programme and the
  // lost one of 5.
  file.Run(
      "INSERT INTO plays (user, day, game, mode, level, score, seconds, won, scheme, share)"
      " VALUES (?1, ?2 - 1, 2, 3, 1, 110, 60, 1, 1001, 1.0),"
      " (?1, ?2 - 1, 3, 3, 2, 110, 60, 1, 1001, 1.0),"
      " (?1, ?2 - 1, 4, 3, 3, 110, 60, 1, 1001, 1.0),"
      " (?1, ?2, 6, 3, 4, 110, 60, 1, 4030, 1.0), (?1, ?2, 8, 3, 5, 110, 60, 1, 4030, 1.0),"
      " (?1, ?2, 5, 3, 6, 99, 60, 0, 1001, 1.0)",
      {user, today});

  const auto plan = Plan();
  ASSERT_EQ(plan.train_item_list_size(), 3);
  for (const int place : {0, 1, 2}) {
    EXPECT_EQ(plan.train_item_list(place).game_id(), (std::vector{5, 12, 7}[place]));
    // A lost play ticks its game as well: 5 was lost with 99 and is finished.
    EXPECT_EQ(plan.train_item_list(place).is_finish(), place == 0);
  }
  EXPECT_EQ(Detail(5, wire::TRAINING).game_level(), 4) << "where it had led by then";
  // Only 5 belongs to today's plan so far. The two plays of the programme aren't items of its
  // result.
  EXPECT_EQ(Result().items_size(), 1);

  Frame(86400);
  // 6 and 8 were played before midnight, so 9 is the third of that programme.
  EXPECT_EQ(Train(9, 100, wire::ENDURANCE_TRAINING).remaining_game_num(), 3);
  // 5 and 12 make two of the plan that was begun before midnight.
  EXPECT_EQ(Train(12).remaining_game_num(), 2);
}

TEST_F(TrainingTest, TrainingNeverLowersWhatItHasBrought) {
  const auto train = [this](int seconds) {
    const int record = Start(2, 1, wire::TRAINING, wire::DAILY);
    Frame(seconds);
    Settle<wire::TrainSettle_S2C>(record, 100);
  };
  // Ten minutes now and a single minute a week later: measured by time alone, the second training
  // would come out lower.
  train(600);
  Frame(7 * 86400);  // that day is no longer among the last seven
  train(60);
  const auto result = Result();
  // The first training has run out by now, so the old value is 0 and the minute can only raise it.
  EXPECT_EQ(result.old_brain_vitality(), 0);
  EXPECT_GT(result.new_brain_vitality(), 0);
}

TEST_F(TrainingTest, AResultIsTakenAlsoWhenTheClockWasSetBackMeanwhile) {
  const int record = Start(2, 1, wire::TRAINING, wire::DAILY);
  // The clock goes back by 30 hours, more than a day, so the play ends on an earlier date than it
  // began.
  engine::Clock::UseSteps(engine::Clock::UnixMillis() - 30 * 3600'000);
  const auto settled = Settle<wire::TrainSettle_S2C>(record, 100);
  EXPECT_EQ(settled.scores_size(), 1);
  const auto result = Result();
  // The date at the end decides, not the one at the start.
  EXPECT_TRUE(result.week_record(6)) << "it counts today";
  EXPECT_EQ(result.new_brain_vitality(), 0) << "nobody trains for less than no time";
}

TEST_F(TrainingTest, TheLevelOfAGameFollowsThePlays) {
  constexpr auto kPlan = wire::TRAINING, kLevels = wire::CHALLENGE;
  // The rows are one story in order: each expectation depends on the plays before it. 100 wins
  // here and 99 loses. Until the first loss one win lifts the level, as from 1 to 2; after it two
  // in a row are needed, so a win at level 2 leaves 2 and the loss that follows leads to 1. Seven
  // is the highest level.
  const struct {
    int game;
    wire::GameMode mode;
    int level, score, next;
    const char* what;
  } plays[] = {{2, kPlan, 1, 100, 2, "won"},
               {2, kPlan, 1, 100, 2, "again what is passed"},
               {2, kPlan, 1, 0, 2, "again and lost"},
               {2, kPlan, 2, 100, 3, "won"},
               {2, kPlan, 3, 99, 2, "lost"},
               {2, kPlan, 3, 99, 2, "the same once more"},
               {2, kPlan, 3, 100, 3, "won after all: back there, and no higher"},
               {2, kPlan, 3, 99, 2, "lost again"},
               {2, kPlan, 2, 100, 2, "from now on twice in a row"},
               {2, kPlan, 2, 0, 1, "lost between"},
               {2, kPlan, 1, 0, 1, "nothing is below the first"},
               {2, kPlan, 1, 100, 1, "once"},
               {2, kPlan, 1, 100, 2, "twice"},
               {3, kPlan, 2, 100, 2, "a new game takes over what the last one has shown"},
               {3, kPlan, 2, 100, 3, "twice"},
               {2, kLevels, 6, 99, 2, "a lost level moves nothing"},
               {2, kLevels, 6, 100, 7, "a won one lifts the plan"},
               {2, kLevels, 1, 100, 7, "but never leads down"},
               {2, kPlan, 7, 100, 7, "once"},
               {2, kPlan, 7, 100, 7, "the last one"},
               {5, kPlan, 1, 100, 2, "another ability begins anew"}};
  for (const auto& play : plays) {
    // The number of the row is how far it lies from the start of the array. A failure names it,
    // since many rows look alike.
    SCOPED_TRACE(std::to_string(&play - plays) + ": " + play.what);
    const int record = Start(play.game, play.level, play.mode, wire::DAILY);
    // The two replies have different types, and both sides of the conditional need the same one,
    // so both are cast to void.
    play.mode == kPlan ? (void)Settle<wire::TrainSettle_S2C>(record, play.score)
                       : (void)Settle(record, play.score);
    EXPECT_EQ(Detail(play.game, kPlan).game_level(), play.next);
    const auto plan = Plan();
    // A plan holds only some of the games. If the one just played is among them, it must show the
    // same level as the detail page.
    for (const wire::TrainItem& item : plan.train_item_list())
      if (item.game_id() == play.game) EXPECT_EQ(item.lv(), play.next);
  }
  // The plan opens no levels. Growth counts what was won anywhere.
  EXPECT_EQ(Detail(3).game_level(), 1);
  EXPECT_EQ(Detail(2).game_level(), 7);
  const auto growth = Ask<wire::GameProcess_S2C>(wire::GameProcess_C2S());
  // The share is the highest level won out of seven: 7 for game 2, 2 for game 3, and 1 for the
  // others listed.
  for (const wire::GameProcess& game : growth.game_process_list())
    EXPECT_FLOAT_EQ(game.process(), (game.game_id() == 2 ? 7 : game.game_id() == 3 ? 2 : 1) / 7.f);
}

TEST_F(TrainingTest, WhoWasCloseGoesDownOneLevelOnly) {
  WriteStrictRules();
  // One story again, under the strict rules. At level 4 a score of 99 costs one level and 74 costs
  // two; 75 still costs only one. The wins with 110 and 100 at level 2 are two of three, and the
  // 99 after them makes the count start again. The last three rows are then three wins in a row,
  // and only the third leads to 3.
  const struct {
    int level, score, next;
  } plays[] = {{1, 110, 2}, {2, 110, 3}, {3, 110, 4}, {4, 99, 3},  {3, 75, 2},
               {4, 110, 4}, {4, 74, 2},  {2, 110, 2}, {2, 100, 2}, {2, 99, 1},
               {2, 110, 2}, {2, 100, 2}, {2, 100, 3}};
  for (const auto& play : plays) {
    SCOPED_TRACE(&play - plays);
    Settle<wire::TrainSettle_S2C>(Start(2, play.level, wire::TRAINING, wire::DAILY), play.score);
    EXPECT_EQ(Detail(2, wire::TRAINING).game_level(), play.next);
  }
}

TEST_F(TrainingTest, GamesOfOneAbilityKeepTogether) {
  const auto play = [this](int game, int level, int score) {
    Settle<wire::TrainSettle_S2C>(Start(game, level, wire::TRAINING, wire::DAILY), score);
  };
  const auto next = [this](int game) { return Detail(game, wire::TRAINING).game_level(); };
  // One win for each level is enough, because nothing has been lost yet.
  for (int level = 1; level <= 6; ++level) play(2, level, 100);
  EXPECT_EQ(next(2), 7);
  // The other game of the ability begins two levels below the 7 that was reached.
  EXPECT_EQ(next(3), 5) << "nobody meets a new game at its hardest";
  EXPECT_EQ(next(5), 1) << "another ability";

  // Taken before the losses, to show that they lower the next level but not the record.
  const int highest = Detail(2, wire::TRAINING).history_max_level_grade_id();
  // Six losses, from level 7 down to level 2, each costing one level.
  for (int level = 7; level > 1; --level) play(2, level, 0);
  EXPECT_EQ(next(2), 1);
  // Game 3 has not been played at all, but it goes down with its ability.
  EXPECT_EQ(next(3), 1);
  EXPECT_EQ(Detail(2, wire::TRAINING).history_max_level_grade_id(), highest) << "was reached";
  // After a loss each level takes two wins in a row, so every level is played twice.
  for (int level = 1; level <= 6; ++level)
    for (int times = 0; times < 2; ++times) play(3, level, 100);
  EXPECT_EQ(next(3), 7);
  // Game 2 had fallen to 1 and is drawn up to 7 - 3 = 4 without a play of its own.
  EXPECT_EQ(next(2), 4) << "three behind, at most";
}

TEST_F(TrainingTest, TheGamesComeThatHaveWaitedLongest) {
  WriteSixGames();
  const auto today = [this] {
    std::vector<int> ids;
    const auto plan = Plan();
    for (const wire::TrainItem& item : plan.train_item_list()) ids.push_back(item.game_id());
    return ids;
  };
  const std::vector first{1, 2, 3}, second{4, 5, 6};
  // The two groups take turns, day by day.
  for (const auto& expected : {first, second, first}) {
    EXPECT_EQ(today(), expected);
    // One trained game is enough for the whole plan to give way the next day, though the other two
    // were never played.
    Train(expected[0]);
    EXPECT_EQ(today(), expected) << "the day's plan stays";
    Frame(86400);
  }
  // Who doesn't train is offered the same again, but not what they have played elsewhere.
  EXPECT_EQ(today(), second);
  Frame(86400);
  EXPECT_EQ(today(), second);
  // Played outside the plan, so nothing of the plan itself is done.
  Settle(Start(5, 1), 100);
  Frame(86400);
  // 4 and 6 are still waiting, 5 has just been played, and 1 fills its place.
  EXPECT_EQ(today(), (std::vector{4, 6, 1}));
}

TEST_F(TrainingTest, ReadingHasLevelsInSomeOfItsGames) {
  // Both are reading games, but only 34 has ReadingLevels and a table of levels, which is written
  // below.
  WriteTable("commonresources/config/gameconfig",
             R"([{"GameID":"31","GameAbilityMainType":"10","TrainType":"1"},
                 {"GameID":"34","GameAbilityMainType":"40","TrainType":"1","ReadingLevels":"1"}])");
  std::string levels;
  for (const char* level : {"1", "2", "3"})
    levels += (levels.empty() ? "" : ",") +
              std::string(R"({"SceneType":"1","LevelUpScore":"100","Level":")") + level + "\"}";
  WriteTable("game/singlegame/singlegame34/config/game34config", "[" + levels + "]");
  // Level 1 is won, so the list must offer 34 at level 2. 31 is played without levels and stays at
  // 1, without a grade.
  Settle(Start(34, 1, wire::CHALLENGE, wire::SPEED_READING), 100);
  Settle(Start(31, 1, wire::UN_LIMIT, wire::SPEED_READING), 100);
  wire::RequestMemberTrainInfo_C2S request;
  request.set_id(wire::SPEED_READING);
  const auto reading = Ask<wire::RequestMemberTrainInfo_S2C>(request);
  ASSERT_EQ(reading.train_item_list_size(), 2);
  for (const wire::TrainItem& game : reading.train_item_list()) {
    EXPECT_EQ(game.lv(), game.game_id() == 34 ? 2 : 1);
    EXPECT_EQ(game.grade_id() > 0, game.game_id() == 34);
    EXPECT_TRUE(game.is_finish());
  }
}

TEST_F(TrainingTest, AGoalThatIsReachedMovesOn) {
  // Asked anew at each call, since the goal moves between the checks.
  const auto goal = [this] {
    return Ask<wire::RequestUserAttention_S2C>(wire::RequestUserAttention_C2S())
        .train_strength()
        .target();
  };
  EXPECT_FLOAT_EQ(goal(), 0.6f);
  // Lets the back end play 300 days by itself, which would take far too many requests here.
  Get("/control?do=play&days=300");
  const float ahead = Value().brain_surpass();
  // If the play had not passed the first goal, the checks that follow would prove nothing.
  ASSERT_GE(ahead, 0.6f);
  // The new goal lies ahead of what was reached, but by no more than a tenth.
  EXPECT_GT(goal(), ahead);
  EXPECT_LE(goal(), ahead + 0.1f);
  for (int i = 0; i < 4; ++i) Get("/control?do=play&days=300");
  ASSERT_GE(Value().brain_surpass(), 0.9f);
  // Another tenth on top of 0.9 or more would come to 1 or beyond, so the goal stops at 0.99.
  EXPECT_FLOAT_EQ(goal(), 0.99f) << "nobody is ahead of all";
}

TEST_F(TrainingTest, NothingIsLeftOfADeletedAccount) {
  // Leaves one day of training behind. Without it the 0 at the end would be true of any account.
  Train(Plan().train_item_list(0).game_id());
  EXPECT_TRUE(Ask<wire::CommonResult_S2C>(wire::RequestDeleteSelf_C2S()).result());
  // The old token belongs to the deleted account, so a new visitor and a new connection take over.
  token = Visitor();  // from the same machine
  socket.emplace(server->SocketPort());
  EXPECT_EQ(Ask<wire::TrainInfo_S2C>(wire::TrainInfo_C2S()).add_up_days(), 0);
}

}  // namespace
