/*
 * Works out badges by replaying a user's plays: `Of` feeds them one by one into a `Record` of
 * running totals and tests the rules after each, so the day of the play that first meets a rule is
 * the day the badge was earned. No badge is stored. The totals that the rules read don't fall, so
 * a rule once met stays met. `ShareOf` does this for everybody and keeps the counts for the day,
 * and `Info` puts share and day into the message.
 */
#include "backend/Badges.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <map>
#include <set>

#include "backend/Match.h"

namespace backend {
namespace {

// What has come of the plays so far.
struct Record {
  std::set<int> days, matchDays, games, finished;
  std::map<int, std::set<wire::BRAIN_TYPE>> abilitiesOfWeek;  // from Monday; day 0 was a Thursday
  int streak = 0, longestStreak = 0, minutes = 0, wins = 0, matches = 0, fullMatchWeeks = 0;
  int seconds = 0, trainings = 0;
  size_t mostAbilities = 0, allGames = 0;

  void Add(const Play& play, const Game& game) {
    // Needs the plays in order of their days. Days 10, 11 and 13 give streaks of 1, 2 and 1 with 2
    // as the longest; a second play on day 11 changes nothing here.
    if (days.insert(play.day).second) {
      streak = days.contains(play.day - 1) ? streak + 1 : 1;
      longestStreak = std::max(longestStreak, streak);
    }
    seconds += play.seconds;
    // Taken from the sum, so that odd seconds aren't lost: two plays of 90 seconds are 3 minutes,
    // not 2.
    minutes = seconds / 60;
    games.insert(play.game);
    wins += play.isWon && Play::IsRanked(play.mode);  // levels, also those of the plan
    trainings += play.mode == wire::TRAINING;
    if (play.isWon && play.mode == wire::CHALLENGE && play.level >= game.LastLevel())
      finished.insert(play.game);
    // Day 3 was a Sunday and gives 6 / 7 = 0; day 4, a Monday, gives 7 / 7 = 1.
    auto& abilities = abilitiesOfWeek[(play.day + 3) / 7];
    abilities.insert(game.ability);
    mostAbilities = std::max(mostAbilities, abilities.size());
    if (play.mode == wire::BRAIN_ACTIVE) AddMatch(play.day);
  }
  void AddMatch(int day) {
    ++matches;
    matchDays.insert(day);
  }
};

// A badge's number is its kind and its place: 101 to 108, 201 to 208, 301 to 308.
struct Rule {
  int id;
  bool (*isMet)(const Record& record);
};
constexpr Rule kRules[] = {
    {101, [](const Record& r) { return r.trainings >= 1; }},
    {102, [](const Record& r) { return r.longestStreak >= 3; }},
    {103, [](const Record& r) { return r.longestStreak >= 7; }},
    {104, [](const Record& r) { return r.longestStreak >= 21; }},
    {105, [](const Record& r) { return r.days.size() >= 30; }},
    {106, [](const Record& r) { return r.days.size() >= 100; }},
    {107, [](const Record& r) { return r.mostAbilities >= 5; }},
    {108, [](const Record& r) { return r.minutes >= 600; }},
    {201, [](const Record& r) { return r.wins >= 1; }},
    {202, [](const Record& r) { return r.wins >= 10; }},
    {203, [](const Record& r) { return r.wins >= 50; }},
    {204, [](const Record& r) { return r.wins >= 200; }},
    {205, [](const Record& r) { return r.games.size() >= 5; }},
    {206, [](const Record& r) { return r.games.size() >= 12; }},
    {207, [](const Record& r) { return !r.finished.empty(); }},
    {208, [](const Record& r) { return r.finished.size() >= 5; }},
    {301, [](const Record& r) { return r.matches >= 1; }},
    {302, [](const Record& r) { return r.matches >= 5; }},
    {303, [](const Record& r) { return r.matches >= 20; }},
    {304, [](const Record& r) { return r.matches >= 50; }},
    {305, [](const Record& r) { return r.matchDays.size() >= 3; }},
    {306, [](const Record& r) { return r.matchDays.size() >= 10; }},
    {307, [](const Record& r) { return r.matchDays.size() >= 25; }},
    {308, [](const Record& r) { return r.matchDays.size() >= 52; }},
};

}  // namespace

std::vector<int> Badges::All(wire::EmblemTypeEnum kind) {
  std::vector<int> ids;
  // The hundreds are the kind: 205 / 100 is 2.
  for (const Rule& rule : kRules)
    if (rule.id / 100 == kind) ids.push_back(rule.id);
  return ids;
}

std::vector<Badges::Earned> Badges::Of(int64_t user) {
  World& world = server_.world;
  Record record;
  std::vector<Earned> earned;
  for (const Play& play : world.PlaysOf(user, 0, World::Today())) {
    record.Add(play, world.games.Of(play.game));
    // The animals' matches are no plays of theirs.
    if (People::Has(user) && !record.matchDays.contains(play.day) &&
        Match::HasTakenPart(user, play.day))
      record.AddMatch(play.day);
    // One play can earn several badges. One that is in `earned` already is passed over, so it
    // keeps its first day.
    for (const Rule& rule : kRules)
      if (rule.isMet(record) && std::ranges::find(earned, rule.id, &Earned::id) == earned.end())
        earned.push_back({rule.id, play.day});
  }
  return earned;
}

// Counted once a day: that is enough for a percentage.
float Badges::ShareOf(int id) {
  static std::map<int, std::map<int, int>> owners;  // by day and badge
  static std::map<int, size_t> users;
  const int today = World::Today();
  // The first call on a new day replays the plays of all users; later ones read the counts. The
  // maps are static, so they outlast this object.
  if (!owners.contains(today)) {
    owners.clear();
    auto& counts = owners[today];
    const auto everybody = server_.world.Everybody();
    users[today] = everybody.size();
    for (const int64_t user : everybody)
      for (const Earned& each : Of(user)) ++counts[each.id];
  }
  // In whole per cent. Whoever asks has it, even if nobody had this morning.
  const double percent = 100.0 * owners[today][id] / static_cast<double>(users[today]);
  // With 3 of 400 users, 0.75 rounds to 1 and gives 0.01; with none, the lower bound of 1 gives
  // 0.01 as well. 37 of 200 is 18.5, which rounds to 19 and gives 0.19.
  return static_cast<float>(std::max(1.0, std::round(percent)) / 100);
}

wire::AchievementInfo Badges::Info(int id, int day) {
  wire::AchievementInfo info;
  info.set_emblem_id(id);
  info.set_is_obtain(day > 0);
  info.set_people_process(ShareOf(id));
  if (day) {
    // `day` counts from 1 January 1970, so 19723 becomes "2024-01-01".
    const std::chrono::year_month_day date{std::chrono::sys_days{std::chrono::days{day}}};
    char text[32];
    std::snprintf(text, sizeof text, "%04d-%02u-%02u", static_cast<int>(date.year()),
                  static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()));
    info.set_get_time(text);
  }
  return info;
}

}  // namespace backend
