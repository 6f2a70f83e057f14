/*
 * Checks what depends on the calendar: streaks, the daily answer, birthdays and weekly reports. A
 * test sets a time zone, calls ComeAt with a moment in Greenwich and then steps the clock across
 * midnight or a change of the clocks.
 */
#include "engine/Clock.h"
#include "foundation/DateTime.h"
#include "net/protocol/content.pb.h"
#include "net/protocol/social.pb.h"
#include "net/protocol/training.pb.h"
#include "tests/backend/PlaysFixture.h"
#include "tests/foundation/Zone.h"

namespace {

constexpr int64_t kHour = 3600'000;

class DaysTest : public PlaysFixture {
 protected:
  // Somebody new, when it is that time in Greenwich.
  void ComeAt(const DateTime& time) {
    // The clock is set before the login, so that the account begins at that moment. The time also
    // serves as the machine code, which makes a new user for each different moment.
    engine::Clock::UseSteps(time.Ticks());
    token = Token(LogIn(3, {{"machineCode", time.ToString()}}));
    socket.emplace(server->SocketPort());
  }
};

TEST_F(DaysTest, AStreakCountsTheDaysOfTheUsersClock) {
  const struct {
    const char* zone;
    DateTime first;  // in Greenwich
    int hours;       // until the next play
    int streak;
    const char* what;
  } cases[] = {
      {"Europe/Berlin", {2027, 1, 14, 15, 30}, 25, 2, "16:30, then 17:30"},
      {"Europe/Berlin",
       {2027, 3, 27, 23, 30},
       23,
       2,
       "half past midnight, after a day of 23 hours"},
      {"Europe/Berlin", {2027, 10, 30, 22, 30}, 24, 1, "the day has another hour"},
      {"Asia/Shanghai", {2027, 11, 18, 15, 30}, 1, 2, "23:30, then half past midnight"},
  };
  // What counts is the local date, not the hours between. In March, 00:30 plus 23 hours is 00:30
  // of the next day, a streak of 2. In October, 00:30 plus 24 hours is 23:30 of the same day, a
  // streak of 1.
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    const Zone zone(each.zone);
    ComeAt(each.first);
    Settle(Start(2, 1), 100);
    Frame(each.hours * 3600);
    Settle(Start(2, 1), 100);
    EXPECT_EQ(Ask<wire::TrainInfo_S2C>(wire::TrainInfo_C2S()).combo_days(), each.streak);
  }
}

TEST_F(DaysTest, TheAnswerComesAtEightInTheEveningAlsoWhenTheClocksHaveChanged) {
  const Zone zone("Europe/Berlin");
  ComeAt({2027, 3, 27, 23, 30});  // half past midnight; at two it is three
  const auto timer = [this] {
    return Ask<wire::RequestDailyQuestion_S2C>(wire::RequestDailyQuestion_C2S())
        .daily_question()
        .timer();
  };
  // From 00:30 to 20:00 are 19.5 hours on the dial, less the one that is skipped.
  EXPECT_NEAR(timer(), 18.5 * kHour, 1);
  Frame(18.5 * 3600);
  EXPECT_EQ(timer(), 0);
}

TEST_F(DaysTest, DatesAreTheSameEverywhere) {
  // A date travels as its midnight eight hours ahead of Greenwich, whatever the user's zone.
  const auto sent = [](const DateTime& date) { return date.Ticks() - 8 * kHour; };
  const Zone zone("America/New_York");
  ComeAt({2027, 1, 15, 1, 0});  // the evening of the 14th
  wire::ResetUserInfo_C2S profile;
  profile.set_birthday(sent({2000, 1, 15}));
  Ask<wire::ResetUserInfo_S2C>(profile);
  const auto age = [this] {
    return Ask<wire::GetUserInfo_S2C>(wire::GetUserInfo_C2S()).user_info().age();
  };
  EXPECT_EQ(age(), "26");
  const auto page = Ask<wire::RequestFindPageInfo_S2C>(wire::RequestFindPageInfo_C2S());
  EXPECT_EQ(page.article(0).create_time(), sent({2027, 1, 14}));
  Get("/control?do=play&game=2&days=3");
  wire::RequestTrainTotalDays_C2S since;
  since.set_start_time(sent({2027, 1, 13}));
  // The plays fall on the 12th, 13th and 14th, and two of these days are not before the 13th.
  EXPECT_EQ(Ask<wire::RequestTrainTotalDays_S2C>(since).days(), 2);
  // It is now one in the morning of the 15th in New York, the birthday.
  Frame(5 * 3600);
  EXPECT_EQ(age(), "27");
}

TEST_F(DaysTest, WhoFliesWestKeepsTheReportOnTheWeek) {
  const auto reports = [this] {
    wire::SystemMessageList_C2S request;
    request.add_message_type(wire::SYSTEM_MESSAGE_WEEKLY_GENERATE);
    request.set_page(1);
    request.set_page_count(9);
    return Ask<wire::SystemMessageList_S2C>(request).system_message_list_size();
  };
  {
    const Zone zone("Asia/Shanghai");
    ComeAt({2027, 1, 16, 16, 30});  // a Sunday
    Settle(Start(2, 1), 100);
    Frame(24 * 3600);
    EXPECT_EQ(reports(), 1);
  }
  const Zone zone("Europe/Berlin");
  EXPECT_EQ(reports(), 1) << "it is Sunday again";
  // Now Monday comes a second time, in Berlin, and must not bring another report on the same week.
  Frame(24 * 3600);
  EXPECT_EQ(reports(), 1);
}

}  // namespace
