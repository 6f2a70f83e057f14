/*
 * Plays the daily match through the server and checks its rankings, places, tries and traces in
 * the yearly report. Time is the main input: Frame moves the test clock from Friday at eight to
 * the hour a test needs, Today() then tells which game is on, and plays in the mode BRAIN_ACTIVE
 * count for it. The steps add up, so a changed Frame shifts the weekday and hour of everything
 * after it. Wednesday to Sunday have a game, Monday and Tuesday have none.
 */
#include <set>

#include "net/protocol/accounts.pb.h"
#include "net/protocol/content.pb.h"
#include "net/protocol/reports.pb.h"
#include "net/protocol/social.pb.h"
#include "tests/backend/PlaysFixture.h"

namespace {

class MatchTest : public PlaysFixture {
 protected:
  // Takes the user's own row from current_user and not from the page of ten. For the daily ranking
  // id is the weekday, 5 for Friday; for the weekly one it is an offset, 0 for this week and -1
  // for the last.
  wire::RankInfo OwnRow(wire::RankType type, int id) {
    wire::RankList_C2S request;
    request.set_rank_type(type);
    request.set_rank_id(id);
    request.set_page(1);
    request.set_page_count(10);
    return Ask<wire::RankList_S2C>(request).current_user();
  }
  std::string Own(wire::RankType type, int id) { return OwnRow(type, id).num(); }
  wire::RequestActiveDetail_S2C Match() {
    return Ask<wire::RequestActiveDetail_S2C>(wire::RequestActiveDetail_C2S());
  }
  // The game that is on.
  int Today() {
    // Kept in a variable because the loop runs over a list inside the reply, which has to outlive
    // it.
    const auto match = Match();
    for (const wire::ActiveGame& game : match.game_list())
      if (game.status() == wire::ACTIVE_GAME_STATUS_START) return game.game_id();
    // No game has this id, so callers can test for 0 when there is no match.
    return 0;
  }
};

// The test clock starts on a Friday, two hours before the match opens.
TEST_F(MatchTest, TheBestPlayOfEachDayCounts) {
  constexpr int kFriday = 5, kSaturday = 6;
  constexpr double kHour = 3600;
  Frame(3 * kHour);
  const int game = Today();
  // Step 4 is reported back as level 5, and step 2 of the next play as level 3.
  Settle(Start(game, 1, wire::BRAIN_ACTIVE), 500, 600, 4);
  Frame(60);
  const auto worse = Settle(Start(game, 1, wire::BRAIN_ACTIVE), 300, 400, 2);
  EXPECT_EQ(worse.history_max_score_in_brain_active(), 500);
  EXPECT_EQ(worse.max_level_in_brain_active(), 5);
  EXPECT_EQ(worse.current_level_in_brain_active(), 3) << "the step that was reached";
  EXPECT_EQ(Detail(game, wire::BRAIN_ACTIVE).last_level_in_brain_active(), 3);
  Frame(60);
  EXPECT_EQ(Settle(Start(game, 1, wire::BRAIN_ACTIVE), 800).history_max_score_in_brain_active(),
            500)
      << "what there was to beat";
  Settle(Start(game, 1, wire::CHALLENGE), 5000);  // is no play of the match
  EXPECT_EQ(Own(wire::BRAIN_ACTIVE_TODAY, kFriday), "800");
  // In China it is Sunday by now.
  Frame((24 + 9) * kHour);
  // It is eight on Saturday evening here, 33 hours after Friday at eleven. A score of 0 must
  // appear as "0", since "-1" stands for a week or day without a play.
  Settle(Start(Today(), 1, wire::BRAIN_ACTIVE), 0);
  EXPECT_EQ(Own(wire::BRAIN_ACTIVE_TODAY, kSaturday), "0") << "it was played";
  Frame(60);
  Settle(Start(Today(), 1, wire::BRAIN_ACTIVE), 200);
  EXPECT_EQ(Own(wire::BRAIN_ACTIVE_TODAY, kSaturday), "200");
  // The week adds up the best play of each day: 800 on Friday and 200 on Saturday.
  EXPECT_EQ(Own(wire::BRAIN_ACTIVE_WEEK, 0), "1000");
  // Thursday of the next week, which has no play yet; the 1000 points move to offset -1.
  Frame(5 * 24 * kHour);
  EXPECT_EQ(Own(wire::BRAIN_ACTIVE_WEEK, 0), "-1");
  EXPECT_EQ(Own(wire::BRAIN_ACTIVE_WEEK, -1), "1000");
}

TEST_F(MatchTest, APlaceIsWornUntilTheNextGameBegins) {
  constexpr double kHour = 3600;
  const auto own = [this] {
    return Ask<wire::GetUserInfo_S2C>(wire::GetUserInfo_C2S()).user_info();
  };
  Frame((2 * 24 + 3) * kHour);  // Sunday
  EXPECT_EQ(own().brain_active_rank_index(), 0);
  // High enough for the first place, which is then looked up again on days without a game.
  Settle(Start(Today(), 1, wire::BRAIN_ACTIVE), 99'999);
  EXPECT_EQ(own().brain_active_rank_index(), 1);
  Frame((2 * 24 + 22) * kHour);  // Wednesday, an hour before the match opens
  EXPECT_EQ(own().brain_active_rank_index(), 1);
  // Now it is eleven on Wednesday. The new match opened at ten, and the old place is gone.
  Frame(2 * kHour);
  EXPECT_EQ(own().brain_active_rank_index(), 0);
}

TEST_F(MatchTest, TheYearsReportHasThePlacesOfItsWeeks) {
  constexpr double kDay = 86400;
  Frame(20 * kDay + 3 * 3600);  // a Thursday in February of a year that began on a Friday
  // Signs the same user in again, as the old token is not taken after so long a time.
  token = Visitor();
  for (const int score : {100, 200}) {
    Settle(Start(Today(), 1, wire::BRAIN_ACTIVE), score);
    Frame(kDay);
  }
  // The loop ended on Saturday, so this is Thursday of the following week. Its 5000 points stand
  // against 100 + 200 in the week before, which gives the two weeks different places.
  Frame(5 * kDay);
  Settle(Start(Today(), 1, wire::BRAIN_ACTIVE), 5000);

  wire::RequestAnnualReportData_C2S request;
  request.set_user_id(0);
  const auto page = Ask<wire::RequestAnnualReportData_S2C>(request).fiveth_page_data();
  ASSERT_EQ(page.brain_active_rank_info_size(), 2) << page.ShortDebugString();
  const int places[] = {OwnRow(wire::BRAIN_ACTIVE_WEEK, 0).sort(),
                        OwnRow(wire::BRAIN_ACTIVE_WEEK, -1).sort()};
  ASSERT_LT(places[0], places[1]) << "the best comes first";
  for (int i = 0; i < 2; ++i) {
    const wire::BrainActiveRankInfo& week = page.brain_active_rank_info(i);
    EXPECT_EQ(week.curr_level(), places[i]);
    // The year began on a Friday, so its first three days are week 1 and the first Monday opens
    // week 2. The first days of February fall into week 6 and the later play into week 7, which is
    // listed first.
    EXPECT_EQ(week.week_year(), 7 - i);
  }
  EXPECT_EQ(page.level(), places[0]);
  EXPECT_GT(page.num(), 0.5);
  EXPECT_LT(page.num(), 1) << "who is first has not left himself behind";
}

TEST_F(MatchTest, SlowPeopleAreFarBehindAndSteadyOnesWhereTheDayPutsThem) {
  struct Points {
    int slow, steady, quick;
  };
  // The same figures as in the table below; a change has to be made in both.
  const std::map<int, Points> pointsOf{
      {2, {90, 345, 2290}}, {3, {0, 430, 5300}}, {5, {1200, 3090, 3430}}};
  WriteTable("commonresources/config/matchconfig",
             R"([{"GameId":"2","Slow":"90","Steady":"345","Quick":"2290"},
                 {"GameId":"3","Slow":"0","Steady":"430","Quick":"5300"},
                 {"GameId":"5","Slow":"1200","Steady":"3090","Quick":"3430"}])");
  Frame(3 * 3600);
  std::set<int> played, places;
  for (int day = 0; day < 10; ++day) {
    const int game = Today();
    if (!game) {  // on Monday and Tuesday
      Frame(24 * 3600);
      continue;
    }
    const Points& points = pointsOf.at(game);
    played.insert(game);
    Frame(10 * 3600);  // all have played
    // The best play of the day counts, so scores must be given in rising order or a later one
    // would not move the place. Three calls also use up the three tries of a day.
    const auto place = [&](int score) {
      Settle(Start(game, 1, wire::BRAIN_ACTIVE), score);
      Frame(60);
      return Match().top_today();
    };
    const int slow = place(points.slow), steady = place(points.steady);
    EXPECT_GT(slow, 26) << game;
    EXPECT_GT(slow, steady) << game;
    places.insert(steady);
    EXPECT_EQ(place(points.quick), 1) << game;
    // Ten hours, three plays of a minute each and this remainder make 24 hours, so the next round
    // starts at eleven again.
    Frame(14 * 3600 - 180);
  }
  EXPECT_EQ(played.size(), pointsOf.size());
  // The set is sorted: its first entry is the best place that a steady score got on any day, its
  // last the worst.
  EXPECT_LE(*places.begin(), 10) << "on some days they are shown";
  EXPECT_GT(*places.rbegin(), 20);
}

TEST_F(MatchTest, ARoundTakesATryWhenItBegins) {
  // Sends what Start sends, but reads the code of a refusal where Start expects a record id.
  const auto begin = [this](int game) {
    wire::RequestStartGame_C2S request;
    request.set_game_id(game);
    request.set_game_level(1);
    request.set_game_mode(wire::BRAIN_ACTIVE);
    request.set_game_type(wire::GAME_TYPE_NORMAL);
    request.set_is_test(false);
    request.set_train_id(wire::TRAIN_SCHEME_ENUM_UNKNOWN);
    return Ask<wire::CommonResult_S2C>(request).code();
  };
  const auto join = [this] {
    return Ask<wire::RequestJoinActive_S2C>(wire::RequestJoinActive_C2S()).result();
  };
  wire::ShareSuccess_C2S share;
  share.set_component_name("ShareMatchGetMoreChanceTipNode");
  EXPECT_FALSE(join()) << "it opens at ten";
  Frame(3 * 3600);
  const int game = Today(), other = game == 2 ? 5 : 2;
  EXPECT_EQ(begin(other), wire::ERROR_ACTIVE_GAME_ERROR) << "as after a night on its page";
  // Joining and looking leave the number as it is; the first Start takes one. The second Start for
  // the same round takes none, so a lost answer costs nothing.
  for (int left = 3; left > 0; --left) {
    EXPECT_TRUE(join());
    EXPECT_EQ(Match().ticket_num(), left) << "looking at the game takes none";
    Start(game, 1, wire::BRAIN_ACTIVE);
    Start(game, 1, wire::BRAIN_ACTIVE);  // the answer was lost
    EXPECT_EQ(Match().ticket_num(), left - 1);
    Frame(20);
  }
  EXPECT_FALSE(join());
  EXPECT_EQ(begin(game), wire::ERROR_ACTIVE_TICKET_COUNT);
  // The first share of a day gives two answers, the number of tries and one more, which Read takes
  // off the connection. The repeated share is answered with ShareSuccess_S2C directly and adds
  // nothing.
  EXPECT_EQ(Ask<wire::RequestActiveTicketNum_S2C>(share).ticket_num(), 1);
  socket->Read();
  Ask<wire::ShareSuccess_S2C>(share);  // once a day
  EXPECT_EQ(Match().ticket_num(), 1);
  EXPECT_TRUE(Match().finish_share());

  // Once today's game is over, sharing brings a try for the next one.
  Frame(12 * 3600);
  // It is eleven at night. The try that was left is lost with the game, and sharing is possible
  // again.
  EXPECT_EQ(Match().ticket_num(), 0);
  EXPECT_FALSE(Match().finish_share());
  Ask<wire::RequestActiveTicketNum_S2C>(share);
  socket->Read();
  Frame(10 * 3600);
  // Nine in the morning, before the match opens: three new tries and the one from sharing.
  EXPECT_EQ(Match().ticket_num(), 4);
}

}  // namespace
