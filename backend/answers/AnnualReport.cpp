// The report on a year. It comes in January, on the day after New Year, and can be looked at all
// year long. All of it follows from the plays.
#include <algorithm>
#include <chrono>
#include <map>
#include <set>

#include "backend/Badges.h"
#include "backend/Match.h"
#include "backend/MessageAnswers.h"
#include "net/protocol/Messages.h"
#include "net/protocol/accounts.pb.h"
#include "net/protocol/reports.pb.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {
namespace {

using std::chrono::January;
// Noon is far from both ends of the day, so a clock that is a few hours off still shows the same
// date.
int64_t NoonOf(int day) { return World::TimeOf(day, 12); }

// sys_days counts from 1 January 1970 as World does, so the number converts without any time zone.
std::chrono::year_month_day DateOf(int day) {
  return std::chrono::sys_days{std::chrono::days{day}};
}
int DayOf(std::chrono::year_month_day date) {
  return static_cast<int>(std::chrono::sys_days{date}.time_since_epoch().count());
}

struct Year {
  int first, last;

  // A year that isn't over ends today, so that nothing is asked about days to come.
  explicit Year(std::chrono::year year)
      : first(DayOf(year / January / 1)),
        last(std::min(World::Today(), DayOf(year / std::chrono::December / 31))) {}
  // The last one, as the announcement has said. From February on, whoever hasn't trained in it has
  // the current one as far as it has come.
  static Year Reported(World& world, int64_t user) {
    const auto today = DateOf(World::Today());
    const Year before(today.year() - std::chrono::years{1});
    const bool isLast =
        today.month() == January || !world.PlaysOf(user, before.first, before.last).empty();
    return isLast ? before : Year(today.year());
  }
  // The first week is the one in which the year begins.
  int MondayOf(int week) const {
    // Where WeekdayOf gives 4 for 1 January, week 1 begins three days earlier, on 29 December, and
    // week 2 on 5 January.
    return first - Match::WeekdayOf(first) + 1 + (week - 1) * Match::kWeek;
  }
  // In that same year 4 January gives 6 / 7 + 1 = 1, and 5 January gives 7 / 7 + 1 = 2.
  int WeekOf(int day) const { return (day - MondayOf(1)) / Match::kWeek + 1; }
};

struct Plays {
  std::vector<Play> all;
  std::set<int> days;
  int seconds = 0, favourite = 0;

  Plays(World& world, int64_t user, Year year) : all(world.PlaysOf(user, year.first, year.last)) {
    // A game becomes the favourite only when it has been played more often than the one so far, so
    // among equals the first to get there stays. Without plays it remains 0.
    std::map<int, int> games;
    for (const Play& play : all) {
      days.insert(play.day);
      seconds += play.seconds;
      if (++games[play.game] > games[favourite]) favourite = play.game;
    }
  }
};

void TellProgress(World& world, int64_t user, Year year, wire::ThirdPageData& page) {
  // Two standings are compared, that on the eve of the year and that at its end. Games played only
  // in earlier years are therefore listed too, with the same part twice.
  const auto before = world.StandingOf(user, year.first - 1);
  const auto now = world.StandingOf(user, year.last);
  for (const auto& [id, standing] : now.games) {
    const Game& game = world.games.Of(id);
    if (game.isRest || game.challenge.empty()) continue;
    // Level 30 of 60 gives 0.5. Wins in trainings count for highestLevelWon as well, so the part
    // is cut off at 1.
    const auto partOf = [&game](int level) {
      return std::min(1.f, static_cast<float>(level) / static_cast<float>(game.LastLevel()));
    };
    const auto old = before.games.find(id);
    wire::GameClearanceInfo& info = *page.add_game_clearance_info();
    info.set_game_id(id);
    info.set_num(partOf(standing.highestLevelWon));
    // A game that was first played in this year has no earlier standing and starts from 0.
    info.set_before_num(old == before.games.end() ? 0 : partOf(old->second.highestLevelWon));
  }
}

// The user's places in the weekly match, the best first.
void TellMatches(Server& server, int64_t user, const Plays& own, Year year,
                 wire::RequestAnnualReportData_S2C& report) {
  // The plays come in the order of their days, so later ones overwrite earlier ones and the last
  // day of each week remains.
  std::map<int, int> lastDays;  // by week
  for (const Play& play : own.all)
    if (play.mode == wire::BRAIN_ACTIVE) lastDays[year.WeekOf(play.day)] = play.day;
  // Without a match the fifth page isn't set at all, and the best place below needs at least one
  // entry.
  if (lastDays.empty()) return;
  Match match(server);
  std::vector<wire::BrainActiveRankInfo> places;
  for (const auto& [week, day] : lastDays) {
    wire::BrainActiveRankInfo& place = places.emplace_back();
    // A week ends on the day before the next Monday, so the first and the last one may reach
    // beyond the year.
    place.set_curr_level(match.PlaceOf(user, year.MondayOf(week), year.MondayOf(week + 1) - 1));
    place.set_winning_time(NoonOf(day));
    place.set_week_year(week);
  }
  // The lowest number is the best place. Among equal places the earlier week stays first, since
  // the map was walked by week.
  std::ranges::stable_sort(places, {}, &wire::BrainActiveRankInfo::curr_level);
  constexpr size_t kShown = 6;
  if (places.size() > kShown) places.resize(kShown);
  const auto& best = places.front();
  const int week = best.week_year();
  const auto players = match.Places(year.MondayOf(week), year.MondayOf(week + 1) - 1).size();
  wire::FivethPageData& page = *report.mutable_fiveth_page_data();
  page.set_winning_time(best.winning_time());
  page.set_level(best.curr_level());
  // The third of 60 players gets 1 - 3 / 60 = 0.95, and the last one 0. The players are those of
  // the best week alone.
  page.set_num(1 - static_cast<float>(best.curr_level()) / static_cast<float>(players));
  for (const auto& place : places) *page.add_brain_active_rank_info() = place;
}

// As everybody sees it.
int LikesOf(Call& call) {
  // The answer to a profile request is run with a list of its own, so that its reply is read here
  // and not sent along with the report. This way the likes agree with those in the profile.
  std::vector<wire::Msg_S2C> replies;
  Call own{call.server, call.user, replies};
  (*MessageAnswers::Find(wire::GET_USER_INFO_C2S))(own, wire::GetUserInfo_C2S());
  const auto* reply = wire::Payload<wire::GetUserInfo_S2C>(replies.at(0));
  return reply ? reply->user_info().like_count() : 0;
}

wire::RequestAnnualReportData_S2C GetAnnual(Call& call, const wire::RequestAnnualReportData_C2S&) {
  World& world = call.server.world;
  const int64_t user = call.user;
  const Year year = Year::Reported(world, user);
  // Everybody's plays are loaded once for all comparisons below, which makes this a costly answer.
  std::map<int64_t, Plays> everybody;
  for (const int64_t each : world.Everybody(year.last))
    everybody.try_emplace(each, world, each, year);
  // Finds the user's entry, or adds it where Everybody didn't list them. So there is always at
  // least one person to divide by, and the reference stays valid, as a map doesn't move its
  // entries.
  const Plays& own = everybody.try_emplace(user, world, user, year).first->second;
  // Both ends are totals: the value at the end of the year less that on the day before it began.
  const auto growthOf = [&world, year](int64_t each) {
    return world.StandingOf(each, year.last).ValueIn(wire::BRAIN_SUM) -
           world.StandingOf(each, year.first - 1).ValueIn(wire::BRAIN_SUM);
  };
  const auto people = static_cast<float>(everybody.size());
  // Only those with less time count, so the user isn't behind themselves and the share stays below
  // 1.
  const auto behind = std::ranges::count_if(
      everybody, [&own](const auto& each) { return each.second.seconds < own.seconds; });
  const float surpassed = static_cast<float>(behind) / people;
  const int days = static_cast<int>(own.days.size());

  wire::RequestAnnualReportData_S2C report;
  report.set_send_type(true);
  wire::FirstPageData& first = *report.mutable_first_page_data();
  // The first play ever gives the date on which it all began; the account's creation stands in
  // only where there is none up to the end of the year.
  const auto sinceEver = world.PlaysOf(user, 0, year.last);
  first.set_create_time(sinceEver.empty() ? call.server.accounts.Info(user).create_time()
                                          : NoonOf(sinceEver.front().day));
  first.set_training_day(days);
  // Minutes for each day with training, rounded to the nearest: 1020 seconds on 2 days are 8.5
  // minutes, and (1020 + 60) / 120 gives 9. Days without training don't lower it.
  first.set_average_minutes_per_day(days ? (own.seconds + 30 * days) / (60 * days) : 0);
  first.set_training_level(days);

  wire::SecondPageData& second = *report.mutable_second_page_data();
  *second.mutable_brain_value() = world.ValueOf(user, year.last);
  const auto before = world.StandingOf(user, year.first - 1);
  // Who hadn't trained before that year has nothing to compare with, and the list stays empty.
  if (before.days)
    for (const wire::BRAIN_TYPE ability : World::kAbilities) {
      wire::BrainCompare& value = *second.add_brain_compare_all();
      value.set_type(ability);
      value.set_value(static_cast<float>(before.ValueIn(ability)));
      value.set_process(World::BarOf(before.ValueIn(ability)));
    }
  const auto grown =
      std::ranges::count_if(everybody, [&](const auto& each) { return growthOf(each.first) > 0; });
  second.set_principlesof_science(static_cast<float>(grown) / people);

  wire::ThirdPageData& third = *report.mutable_third_page_data();
  third.set_game_id(own.favourite);
  third.set_num(surpassed);
  third.set_like_num(LikesOf(call));
  third.set_principlesof_science(static_cast<int>(own.all.size()));
  TellProgress(world, user, year, third);

  wire::ForthPageData& forth = *report.mutable_forth_page_data();
  int badges = 0;
  for (const Badges::Earned& badge : Badges(call.server).Of(user)) {
    if (badge.day < year.first || badge.day > year.last) continue;
    ++badges;
    // The hundreds of a badge's number are its kind, so 203 is of kind 2. Whatever is neither for
    // training nor for challenges goes to the active ones.
    const int kind = badge.id / 100;
    (kind == wire::EMBLEM_TYPE_TRAIN       ? forth.mutable_train_emblem_ids()
     : kind == wire::EMBLEM_TYPE_CHALLENGE ? forth.mutable_challenge_emblem_ids()
                                           : forth.mutable_active_emblem_ids())
        ->Add(badge.id);
  }
  forth.set_emblem_nums(badges);
  TellMatches(call.server, user, own, year, report);

  wire::SixthrPageData& sixth = *report.mutable_sixthr_page_data();
  sixth.set_login_day(days);
  sixth.set_training_id(own.favourite);
  sixth.set_num(surpassed);
  // Cut to a whole number, so a growth of 4.9 shows as 4.
  sixth.set_brain_value(static_cast<int>(growthOf(user)));
  sixth.set_emblem_num(badges);
  return report;
}

// To whoever has trained in that year, the first such answer brings the announcement.
void GetAnnualStatus(Call& call, const wire::RequestAnnualReportStatus_C2S&) {
  const auto today = DateOf(World::Today());
  wire::RequestAnnualReportStatus_S2C status;
  status.set_is_start(today.month() == January && today.day() > std::chrono::day{1});
  // The status is sent each time, and before the announcement; only the latter is held back by the
  // mark.
  call.Send(status);
  // The name carries the current year, so the mark of one January doesn't silence the next.
  const std::string name = "announced" + std::to_string(static_cast<int>(today.year()));
  if (!status.is_start() || call.Load<wire::RequestAnnualReportStatus_S2C>(name).is_start()) return;
  wire::RequestAnnualReportData_S2C announcement = GetAnnual(call, {});
  // Nothing is saved in this case, so the next request looks at the year again.
  if (!announcement.first_page_data().training_day()) return;
  call.Save(status, name);
  // This is what sets the announcement apart from the same report when it was asked for, where
  // GetAnnual leaves it true.
  announcement.set_send_type(false);
  call.Send(announcement);
}

const MessageAnswers annualReportAnswers{GetAnnual, GetAnnualStatus};
}  // namespace
}  // namespace backend
