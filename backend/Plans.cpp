/*
 * Decides which games a user is to train on a day, in the daily plan or in a programme, and which
 * of them are done. `Of` collects the plays that belong to the plan, and `GamesOf` returns the
 * stored games or draws and stores new ones. Daily plans come from `Draw` and programmes from
 * `ProgrammeGames`, and both leave the choice to `Pick`, except for speed reading. A plan of today
 * is drawn anew at every call until it is begun, so whoever calls `GamesOf` has to say whether it
 * is.
 */
#include "backend/Plans.h"

#include <algorithm>

namespace backend {

Plans::Plans(Server& server) : server_(server) {
  Store& store = server_.store;
  store.Run(
      "CREATE TABLE IF NOT EXISTS planned (user INTEGER, scheme INTEGER, day INTEGER,"
      " place INTEGER, game INTEGER, PRIMARY KEY (user, scheme, day, place)) WITHOUT ROWID");
  // Before programmes were kept, too, daily plans had a table of their own.
  if (store.Run("SELECT 1 FROM sqlite_master WHERE name = 'plans'").empty()) return;
  // The columns are selected in the order of `planned`, with the scheme put in second. Replacing
  // lets the copy run again if the old table wasn't dropped after an earlier one; once it is
  // dropped, the constructor returns before this.
  store.Run("INSERT OR REPLACE INTO planned SELECT user, ?, day, place, game FROM plans",
            {int64_t{wire::DAILY}});
  store.Run("DROP TABLE plans");
}

std::vector<wire::BRAIN_TYPE> Plans::Abilities(int64_t user, int day) {
  // Yesterday's values, so that a plan doesn't change under the hands of who is training.
  const World::Standing standing = server_.world.StandingOf(user, day - 1);
  std::vector<wire::BRAIN_TYPE> all(std::begin(World::kAbilities), std::end(World::kAbilities));
  // The weakest first. Equal values keep the order of `kAbilities`, so the result is the same each
  // time even for somebody who has no values yet.
  std::ranges::stable_sort(all, {}, [&](auto each) { return standing.ValueIn(each); });
  return all;
}

// In a plan or a programme that was begun, or played anyhow. Today's plan counts, too: a programme
// brings others.
std::map<int, int> Plans::LastCame(int64_t user, int day) {
  std::map<int, int> days;
  // A play counts for the day of its plan: one on day 20100 that is a day late belongs to 20099.
  // Besides the games played before `day`, all games of a plan come in if the plan was begun: a
  // programme by a play of its scheme for that day, a daily plan by any training for that day. The
  // daily plan of `day` itself comes in unconditionally. The latest day of each game wins.
  for (const auto& row :
       server_.store.Run("WITH played AS (SELECT game, mode, scheme, day - daysLate AS day"
                         "  FROM plays WHERE user = ?1 AND day - daysLate < ?2)"
                         " SELECT game, max(day) FROM"
                         " (SELECT game, day FROM played UNION ALL"
                         "  SELECT game, day FROM planned WHERE user = ?1 AND"
                         "   ((scheme, day) IN (SELECT scheme, day FROM played) OR scheme = ?4 AND"
                         "    (day = ?2 OR day IN (SELECT day FROM played WHERE mode = ?3))))"
                         " GROUP BY game",
                         {user, int64_t{day}, int64_t{wire::TRAINING}, int64_t{wire::DAILY}}))
    days[static_cast<int>(std::get<int64_t>(row[0]))] = static_cast<int>(std::get<int64_t>(row[1]));
  return days;
}

// Each round takes at most one game for each ability, in the order given, so the first abilities
// get the larger share. A single ability fills four places in four rounds. The result is shorter
// than `count` when the games run out.
std::vector<int> Plans::Pick(int64_t user, const std::vector<wire::BRAIN_TYPE>& abilities,
                             size_t count, int day) {
  // One of each ability that anybody likes at once.
  static constexpr int kFirst[] = {48, 17, 1, 18, 21, 24};
  const auto came = LastCame(user, day);
  // The smallest pair wins: first the game that came longest ago, with 0 for one that never came,
  // then those in `kFirst`, as false sorts before true. If that is equal, too, the first in the
  // list of games is taken.
  const auto waiting = [&came](const Game* game) {
    const auto last = came.find(game->id);
    return std::pair(last == came.end() ? 0 : last->second,
                     std::ranges::find(kFirst, game->id) == std::end(kFirst));
  };
  std::vector<int> picked;
  // A second round takes what the first one has left.
  for (int round = 0; round < 10 && picked.size() < count; ++round)
    for (const wire::BRAIN_TYPE ability : abilities) {
      std::vector<const Game*> games;
      for (const Game& game : server_.world.games.All())
        if (!game.isRest && game.ability == ability &&
            std::ranges::find(picked, game.id) == picked.end())
          games.push_back(&game);
      if (games.empty() || picked.size() == count) continue;
      picked.push_back((*std::ranges::min_element(games, {}, waiting))->id);
    }
  return picked;
}

// The abilities that the user has chosen come before the others, which follow from the weakest on.
// In a short plan the chosen ones thus get their places first.
std::vector<int> Plans::Draw(int64_t user, int day) {
  const auto wanted = server_.store.Load<wire::ReportUserAttention_C2S>(user);
  std::vector<wire::BRAIN_TYPE> abilities;
  for (const int type : wanted.type()) abilities.push_back(static_cast<wire::BRAIN_TYPE>(type));
  for (const wire::BRAIN_TYPE ability : Abilities(user, day))
    if (std::ranges::find(abilities, ability) == abilities.end()) abilities.push_back(ability);
  const int strength = wanted.train_strength_enum();
  // Without a chosen strength there are 3 games, as with strength 1; strength 2 brings 4.
  return Pick(user, abilities, strength ? 2 + static_cast<size_t>(strength) : 3, day);
}

std::vector<Play> Plans::PlaysIn(int64_t user, wire::TrainSchemeEnum scheme, int firstDay,
                                 int lastDay) {
  std::vector<Play> plays = server_.world.PlaysOf(user, firstDay, lastDay);
  // In a daily plan only training counts. Programmes take every mode, since some of them are
  // played as challenges or without a limit.
  std::erase_if(plays, [scheme](const Play& play) {
    return play.scheme != scheme || (scheme == wire::DAILY && play.mode != wire::TRAINING);
  });
  return plays;
}

// Tells to which plan a game counts that is played on `day`, as yesterday's plan may still be on
// the screen after midnight.
int Plans::DayOf(int64_t user, wire::TrainSchemeEnum scheme, int game, int day) {
  const int current = CurrentDay(user, scheme, day);
  // Both plans are drawn, if nobody has asked for them yet; else they stay as they were seen.
  for (const int each : {current, day}) GamesOf(user, scheme, each, true);
  // Before the last one that was begun no page is open any more: such a game is of a plan that new
  // targets have changed.
  const int oldest = current < day ? current : 0;
  // The newest plan with this game wins. If the last begun plan is of day 20098 and today is
  // 20100, plans from 20098 on are searched; if today's is begun, or nothing was played yet, all
  // earlier ones are. A game in none of them counts for today.
  const auto newest = server_.store.Run(
      "SELECT day FROM planned WHERE user = ? AND scheme = ? AND game = ? AND day BETWEEN ? AND ?"
      " ORDER BY day DESC LIMIT 1",
      {user, int64_t{scheme}, int64_t{game}, int64_t{oldest}, int64_t{day}});
  return newest.empty() ? day : static_cast<int>(std::get<int64_t>(newest[0][0]));
}

// The day of the plan, not of the play: a last play on day 20100 that was a day late gives 20099.
int Plans::CurrentDay(int64_t user, wire::TrainSchemeEnum scheme, int day) {
  const auto plays = PlaysIn(user, scheme, 0, day);
  return plays.empty() ? day : plays.back().day - plays.back().daysLate;
}

// New targets change today's plan until its first game is done.
std::vector<int> Plans::GamesOf(int64_t user, wire::TrainSchemeEnum scheme, int day, bool isBegun) {
  Store& store = server_.store;
  const Store::Row plan{user, int64_t{scheme}, int64_t{day}};
  std::vector<int> games;
  for (const auto& row : store.Run(
           "SELECT game FROM planned WHERE user = ? AND scheme = ? AND day = ? ORDER BY place",
           plan))
    games.push_back(static_cast<int>(std::get<int64_t>(row[0])));
  // Plans that were begun or lie in the past stay as they are. An empty one is drawn in any case,
  // also for a past day.
  if (!games.empty() && (isBegun || day < World::Today())) return games;
  // This has to come before drawing. `LastCame` counts the daily plan of this day, so its own
  // games would seem to have just come, and each call would swap them for others. The new rows
  // would also clash with the old ones, as the place is part of the key.
  store.Run("DELETE FROM planned WHERE user = ? AND scheme = ? AND day = ?", plan);
  games = scheme == wire::DAILY ? Draw(user, day) : ProgrammeGames(user, scheme, day);
  for (size_t i = 0; i < games.size(); ++i)
    store.Run("INSERT INTO planned VALUES (?, ?, ?, ?, ?)",
              {user, int64_t{scheme}, int64_t{day}, static_cast<int64_t>(i), int64_t{games[i]}});
  return games;
}

std::vector<int> Plans::ProgrammeGames(int64_t user, wire::TrainSchemeEnum scheme, int day) {
  constexpr size_t kGames = 4;
  std::vector<int> reading;
  // By their place, the weakest first. On the first day yesterday has no values yet: those of today
  // tell what was trained.
  const auto abilities = [&](size_t first, size_t second) {
    const bool isFirstDay = server_.world.StandingOf(user, day - 1).ValueIn(wire::BRAIN_SUM) == 0;
    // `Abilities` looks at the day before the one it is given, so `day + 1` yields the values of
    // `day` itself.
    const auto all = Abilities(user, isFirstDay ? day + 1 : day);
    return std::vector{all[first], all[second]};
  };
  switch (scheme) {
    case wire::PROBLEM_SOLVE:
      return Pick(user, {wire::REASONING, wire::SPATIAL}, kGames, day);
    case wire::ENHANCE_UNDERSTANDING:
      return Pick(user, {wire::MEMORY, wire::REASONING}, kGames, day);
    case wire::ENDURANCE_TRAINING:
      return Pick(user, {wire::FOCUS, wire::REACTION}, kGames, day);
    case wire::FUN_TIME:
      return Pick(user, {wire::REACTION, wire::SPATIAL}, kGames, day);
    case wire::TRAIN_4060:
      return Pick(user, abilities(0, 1), kGames, day);
    // Counted from the strong end, if there are six abilities; the list has to hold at least that
    // many.
    case wire::TRAIN_4070:
      return Pick(user, abilities(5, 4), kGames, day);
    case wire::TRAINING_LOGIC:
      return Pick(user, {wire::REASONING}, kGames, day);
    // No choice by `Pick` here: all reading games, in the order of the list and without the limit
    // of `kGames`.
    case wire::SPEED_READING:
      for (const Game& game : server_.world.games.All())
        if (game.isReading) reading.push_back(game.id);
      return reading;
    default:
      return {};
  }
}

std::vector<Plans::Entry> Plans::Of(int64_t user, wire::TrainSchemeEnum scheme, int day) {
  std::vector<int> done;
  // Searched up to today, because a plan may be finished late: a play on day 20101 that is a day
  // late ticks off a game of 20100. One such play is enough to keep the plan from being drawn
  // again.
  for (const Play& play : PlaysIn(user, scheme, day, World::Today()))
    if (play.day - play.daysLate == day) done.push_back(play.game);
  std::vector<Entry> plan;
  for (const int game : GamesOf(user, scheme, day, !done.empty()))
    plan.push_back({game, std::ranges::find(done, game) != done.end()});
  return plan;
}

wire::GameMode Plans::ModeOf(wire::TrainSchemeEnum scheme, const Game& game) {
  if (scheme == wire::TRAINING_LOGIC) return wire::CHALLENGE;
  if (scheme != wire::SPEED_READING) return wire::TRAINING;
  return game.hasReadingLevels ? wire::CHALLENGE : wire::UN_LIMIT;
}

int Plans::DoneIn(const std::vector<Entry>& plan) {
  return static_cast<int>(std::ranges::count(plan, true, &Entry::isDone));
}

// The first open game in the order of the plan, even if later ones are done already; -1 when none
// is open, as in an empty plan.
int Plans::NextIn(const std::vector<Entry>& plan) {
  const auto next = std::ranges::find(plan, false, &Entry::isDone);
  return next == plan.end() ? -1 : next->game;
}

}  // namespace backend
