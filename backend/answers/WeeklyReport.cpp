// The report on the last week, from Monday to Sunday. All of it follows from the plays.
#include <algorithm>
#include <chrono>
#include <cmath>
#include <map>
#include <set>

#include "backend/Badges.h"
#include "backend/Friends.h"
#include "backend/MessageAnswers.h"
#include "net/protocol/reports.pb.h"

namespace backend {
namespace {

// Builds one user's report by working out the same Activity for everybody in the week before this
// one and comparing the user's own with the rest. GetWeekly takes averages, rank and grades from
// that map, then hands its copy of the user's own to Suggest, which chooses the advice with the
// help of LeastTrained. Lookups with [] in these maps add empty entries, so the order of the steps
// matters. A Week is a range of day numbers with both ends included.
struct Week {
  int first, last;
};

// Day 0 was a Thursday.
Week LastWeek() {
  // Adding 3 makes the remainder the days since Monday. Day 13, a Wednesday, gives 2, so this
  // Monday is day 11 and the result is days 4 to 10.
  const int monday = World::Today() - (World::Today() + 3) % 7;
  return {monday - 7, monday - 1};
}

std::string MonthAndDay(int day) {
  // Counted from the first day of 1970 and written without leading zeros, so day 4 gives "1-5".
  const std::chrono::year_month_day date{std::chrono::sys_days{std::chrono::days{day}}};
  return std::to_string(static_cast<unsigned>(date.month())) + "-" +
         std::to_string(static_cast<unsigned>(date.day()));
}

// As all pages show it, cut to tenths, so that the growth of a week is the difference of what
// stood there.
double ScoreOn(World& world, int64_t user, int day) {
  return std::floor(10 * world.StandingOf(user, day).ValueIn(wire::BRAIN_SUM)) / 10;
}

// What somebody has done in it.
struct Activity {
  int days = 0, seconds = 0;
  double growth = 0;
  std::set<int> games;
  std::map<wire::BRAIN_TYPE, int> plays;
};

Activity ActivityOf(World& world, int64_t user, Week week) {
  Activity activity;
  std::set<int> days;
  for (const Play& play : world.PlaysOf(user, week.first, week.last)) {
    days.insert(play.day);
    activity.seconds += play.seconds;
    // Rest games count for days and time, but not for games and abilities.
    if (world.games.Of(play.game).isRest) continue;
    activity.games.insert(play.game);
    ++activity.plays[world.games.Of(play.game).ability];
  }
  activity.days = static_cast<int>(days.size());
  // Measured from the day before the week. 50.19 and then 50.21 count as 50.1 and 50.2, a growth
  // of 0.1.
  activity.growth = ScoreOn(world, user, week.last) - ScoreOn(world, user, week.first - 1);
  return activity;
}

wire::WeeklyGradeEnum GradeOf(int days) {
  return days >= 5   ? wire::WEEKLY_GRADE_A
         : days >= 3 ? wire::WEEKLY_GRADE_B
         : days == 2 ? wire::WEEKLY_GRADE_C
         : days == 1 ? wire::WEEKLY_GRADE_D
                     : wire::WEEKLY_GRADE_NO_USE;
}

// Of an ability that was trained less than half as often as all are on average, the game that has
// waited longest; null when there is none.
const Game* LeastTrained(World& world, int64_t user, Week week, Activity& own) {
  std::map<int, int> lastPlayed;
  // Later plays overwrite earlier ones, so the plays have to come in order of time. A game never
  // played gets 0 in the lookup below and so has waited longest.
  for (const Play& play : world.PlaysOf(user, 0, week.last)) lastPlayed[play.game] = play.day;
  int plays = 0;
  // Adds a 0 for each ability without plays, which is why own cannot be const.
  for (const wire::BRAIN_TYPE ability : World::kAbilities) plays += own.plays[ability];
  const auto rank = [&](const Game& game) {
    return std::pair(own.plays[game.ability], lastPlayed[game.id]);
  };
  const Game* least = nullptr;
  for (const Game& game : world.games.All())
    if (!game.isRest && !game.isReading && !game.challenge.empty() &&
        (!least || rank(game) < rank(*least)))
      least = &game;
  const auto abilities = static_cast<int>(std::size(World::kAbilities));
  // Compares with half the average in whole numbers. With five abilities and 40 plays the average
  // is 8: 3 plays pass, as 30 < 40, and 4 do not.
  return least && 2 * abilities * own.plays[least->ability] < plays ? least : nullptr;
}

// What has grown most, and the game to begin with next week, or else what was played.
void Suggest(World& world, int64_t user, Week week, Activity& own,
             wire::RequestWeeklyPublication_S2C& reply) {
  if (own.plays.empty()) return;
  const auto before = world.StandingOf(user, week.first - 1);
  const auto after = world.StandingOf(user, week.last);
  const auto growthOf = [&](wire::BRAIN_TYPE ability) {
    return after.ValueIn(ability) - before.ValueIn(ability);
  };
  auto& list = *reply.mutable_weekly_train_recommend_suggest_list();
  const wire::BRAIN_TYPE most = *std::ranges::max_element(World::kAbilities, {}, growthOf);
  // Cut to a whole number, so a growth of 0.9 is not mentioned.
  if (const auto growth = static_cast<int>(growthOf(most)); growth > 0) {
    auto& grown = *list.Add();
    grown.set_weekly_train_recommend_suggest_enum(wire::TYPE_B_4);
    grown.add_values(std::to_string(most));
    grown.add_values(std::to_string(growth));
  }
  auto& advice = *list.Add();
  if (const Game* next = LeastTrained(world, user, week, own)) {
    advice.set_weekly_train_recommend_suggest_enum(wire::TYPE_B_1);
    advice.add_values(std::to_string(next->id));
    advice.add_values("weekly.least");
    return;
  }
  advice.set_weekly_train_recommend_suggest_enum(wire::TYPE_A_1);
  advice.add_values(std::to_string(own.games.size()));
  for (const wire::BRAIN_TYPE ability : World::kAbilities)
    if (own.plays[ability]) advice.add_values_type_a(ability);
}

wire::RequestWeeklyPublication_S2C GetWeekly(Call& call,
                                             const wire::RequestWeeklyPublication_C2S&) {
  World& world = call.server.world;
  const Week week = LastWeek();
  std::map<int64_t, Activity> all;
  for (const int64_t user : world.Everybody(week.last)) all[user] = ActivityOf(world, user, week);
  // Adds an empty entry if the user is not among them, so the divisor below is at least 1.
  Activity own = all[call.user];

  wire::RequestWeeklyPublication_S2C reply;
  reply.set_is_show(world.StandingOf(call.user, week.last).days > 0);
  reply.set_is_read(false);
  reply.set_publication_time_range(MonthAndDay(week.first) + "," + MonthAndDay(week.last));
  reply.set_weekly_grade_enum(GradeOf(own.days));
  double days = 0, growth = 0;
  for (const auto& [user, activity] : all) {
    days += activity.days;
    growth += activity.growth;
  }
  const auto people = static_cast<double>(all.size());
  reply.set_user_train_days(own.days);
  // Rounded to the nearest day: 10 days among 4 people are 2.5 and give 3.
  reply.set_average_train_days(static_cast<int>(days / people + 0.5));
  reply.set_user_brain_grow(static_cast<float>(own.growth));
  reply.set_average_brain_grow(static_cast<float>(growth / people));

  const auto ranked = world.Ranked([&all](int64_t user) { return all[user].seconds; });
  const auto place = std::ranges::find(ranked, call.user, &World::Place::user);
  // 0 stands for no place in the ranking; the first place is 1.
  reply.set_brain_active_rank_index(
      place == ranked.end() ? 0 : static_cast<int>(place - ranked.begin()) + 1);

  // From 1 to 10, by how many have practised the ability less.
  for (const auto& [ability, count] : own.plays) {
    const auto behind = std::ranges::count_if(all, [ability = ability, count = count](auto& each) {
      return each.second.plays[ability] < count;
    });
    wire::WeeklyBrainGrade& grade = *reply.add_weekly_brain_grade_list();
    grade.set_brain_type(ability);
    // With 3 of 4 people behind, 6.75 is rounded to 7 and the grade is 8.
    grade.set_brain_grade(1 + static_cast<int>(9 * static_cast<double>(behind) / people + 0.5));
  }
  for (const Badges::Earned& badge : Badges(call.server).Of(call.user))
    if (badge.day >= week.first && badge.day <= week.last) reply.add_new_obtain_emblems(badge.id);
  reply.set_new_obtain_emblem_count(reply.new_obtain_emblems_size());

  // Friends with exactly the same time add to neither count.
  for (const int64_t each : Friends(call.server).Of(call.user)) {
    reply.add_friend_ids(std::to_string(each));
    if (all[each].seconds < own.seconds)
      reply.set_more_than_count(reply.more_than_count() + 1);
    else if (all[each].seconds > own.seconds)
      reply.set_less_than_count(reply.less_than_count() + 1);
  }
  // Comes after the grades, because it leaves zeros in own.plays, which the loop above would take
  // for practised abilities.
  Suggest(world, call.user, week, own, reply);
  return reply;
}

const MessageAnswers weeklyReportAnswers{GetWeekly};
}  // namespace
}  // namespace backend
