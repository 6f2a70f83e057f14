/*
 * Folds plays, oldest first, into a standing for each user, and derives values, bars, training
 * levels and rankings from that. The plays of accounts lie in a table, which the constructor
 * creates or widens before anything else can query it; those of invented users come from People
 * instead, and both then take the same path. No standing is written to the database, so a changed
 * rule also changes what came of plays long past. Only the standings of the invented are kept in
 * memory, by day.
 */
#include "backend/World.h"

#include <algorithm>
#include <cmath>
#include <ctime>

#include "backend/Accounts.h"
#include "backend/Days.h"
#include "backend/Store.h"
#include "engine/Clock.h"

namespace backend {
namespace {

// Nobody gets quite to an ability's highest value: this much practice brings half of it.
constexpr double kHighest = 1000, kHalfWay = 25;

// The first games bring most: a month shows in the figure, and a year has still somewhere to go.
double ValueAfter(double practice) { return kHighest * practice / (practice + kHalfWay); }

// Hard levels teach more. A lost challenge raises nothing, nor does a play without a right answer.
// Plans can't be lost, but bring less below their target, and so does an endless play, which has
// none. Of the evaluation each ability counts as far as its game got.
double PracticeIn(const Play& play) {
  // This stands before the check of the score, so that an evaluation counts even with a score of
  // 0.
  if (play.mode == wire::DEPTH_EVALUATION) return std::min(play.share, 1.0);
  if (play.score <= 0 || (play.mode == wire::CHALLENGE && !play.isWon)) return 0;
  const bool isWon = play.isWon && play.mode != wire::UN_LIMIT;
  // A won level 10 brings 1 * (1 + 1) = 2, while an endless play or a plan below its target brings
  // 0.4 * 2 = 0.8 there.
  return (isWon ? 1 : 0.4) * (1 + play.level / 10.0);
}

// Each play of a plan or a programme moves the level of the next one. Who plays again what is
// already passed moves nothing, and a level that was lost twice leads down once. Who was close goes
// down one level only, and who wins it after all is back there. Old plays keep the levels to which
// they once led.
void Move(World::Standing& standing, const Play& play, const Game& game, const TrainingRule& rule) {
  constexpr double kClose = 0.75;
  constexpr int kWinsOnce = 2;
  const int wins = play.isOld ? std::min(rule.winsLater, kWinsOnce) : rule.winsLater;
  // With a rule that leads down 3 levels, a lost play with a share of 0.8 costs 1 level and one
  // with 0.5 costs all 3.
  const int down = !play.isOld && play.share >= kClose ? std::min(rule.down, 1) : rule.down;
  // This may be a level borrowed from another game of the same ability. Writing it back below
  // makes it this game's own.
  auto next = standing.TrainingOf(game, rule);
  // Winning above the expected level takes that level over at once, with this win as the first one
  // there. A play below the expected level reaches none of the three branches, won or lost.
  if (play.level > next.level && play.isWon) {
    next.level = play.level;
    next.wins = 1;
    next.losses = 0;
  } else if (play.level == next.level && play.isWon) {
    next.losses = 0;
    // hasLost is never taken back here, so after a first loss the number of wins needed stays that
    // of winsLater.
    if (++next.wins >= (next.hasLost ? wins : rule.wins)) {
      next.wins = 0;
      next.level += rule.up;
    }
  } else if (play.level >= next.level) {
    next.wins = 0;
    next.hasLost = true;
    if (++next.losses >= rule.losses) {
      next.losses = 0;
      // The inner minimum keeps a loss from raising anybody: who stands at 5 and loses at 9 with
      // one level down stays at 5, not 8. Losing at 5 leads to 4, but not below minLevel.
      next.level = std::max(rule.minLevel, std::min(next.level, play.level - down));
    }
  }
  // Written even when nothing has moved. lastTrained may only change now, since TrainingOf has
  // just read from it which game came before.
  standing.games[game.id].training = next;
  standing.lastTrained[game.ability] = game.id;
}

// Plays must come in the order in which they were made: streaks, and the level that a new game
// starts from, depend on those before.
void Count(World::Standing& standing, const Play& play, Games& games) {
  const Game& game = games.Of(play.game);
  if (play.mode == wire::TRAINING) Move(standing, play, game, games.RuleOf(play.scheme));
  auto& own = standing.games[play.game];
  ++own.plays;
  own.wins += play.isWon;
  if (Play::IsRanked(play.mode)) own.bestScore = std::max(own.bestScore, play.score);
  // A challenge won at level 7 lifts the training to level 8 at least, and leaves its streaks as
  // they are. TrainingOf cuts off what goes beyond the last training level.
  if (play.isWon && play.mode == wire::CHALLENGE) {
    own.lastLevelWon = std::max(own.lastLevelWon, play.level);
    own.training.level = std::max(own.training.level, play.level + 1);
  }
  if (play.isWon && Play::IsRanked(play.mode))
    own.highestLevelWon = std::max(own.highestLevelWon, play.level);
  standing.seconds += play.seconds;
  standing.wins += play.isWon;
  // Games for rest, and abilities outside kAbilities, still count for plays, time and wins, but
  // give no practice.
  const auto ability = std::ranges::find(World::kAbilities, game.ability);
  if (!game.isRest && ability != std::end(World::kAbilities))
    standing.practice[ability - std::begin(World::kAbilities)] += PracticeIn(play);
}

}  // namespace

// Whatever isn't in kAbilities, such as BRAIN_SUM, gets the mean of all six. A practice of 25 in a
// single ability is worth 500 there, and 500 / 6, about 83, in total.
double World::Standing::ValueIn(wire::BRAIN_TYPE ability) const {
  double sum = 0;
  for (size_t i = 0; i < practice.size(); ++i) {
    const double value = ValueAfter(practice[i]);
    if (kAbilities[i] == ability) return value;
    sum += value;
  }
  return sum / static_cast<double>(practice.size());
}

World::Standing::InTraining World::Standing::TrainingOf(const Game& game,
                                                        const TrainingRule& rule) const {
  // A game without plays gives a fresh state at level 0, which the limits below then raise.
  const auto of = [this](int id) {
    const auto found = games.find(id);
    return found == games.end() ? InTraining() : found->second.training;
  };
  InTraining training = of(game.id);
  if (const auto last = lastTrained.find(game.ability); last != lastTrained.end()) {
    InTraining there = of(last->second);
    if (training.hasLost) {
      // With the last game at 20 and farthest at 5, an own level of 12 becomes 15. The own streaks
      // stay.
      training.level = std::max(training.level, there.level - rule.farthest);
    } else if (std::min(there.level, rule.highestStart) > training.level) {
      // The whole state is taken over, streaks and hasLost included, and only the level is
      // limited. With the other game at 30 and highestStart at 10, an own level of 4 becomes 10,
      // but one of 12 stays.
      training = there;
      training.level = std::min(there.level, rule.highestStart);
    }
  }
  const int highest = game.training.empty() ? 1 : game.training.back().number;
  // The upper limit is applied last, so it also wins over a minLevel that the game doesn't reach.
  training.level = std::min(std::max(training.level, rule.minLevel), highest);
  return training;
}

World::World(Store& store, Accounts& accounts, const std::string& bundleFolder)
    : games(bundleFolder), store_(store), accounts_(accounts) {
  store_.Run(
      "CREATE TABLE IF NOT EXISTS plays (id INTEGER PRIMARY KEY, user INTEGER, day INTEGER,"
      " game INTEGER, mode INTEGER, level INTEGER, score INTEGER, seconds INTEGER, won INTEGER)");
  store_.Run("CREATE INDEX IF NOT EXISTS playsOfUser ON plays (user, day)");
  // SQLite can't add a column only if it is absent, so each name, the part before the first space,
  // is looked up first. Rows that are already there get the defaults and so count as old, while
  // Add writes 0 for that.
  for (const std::string column : {"scheme INTEGER DEFAULT -1", "share REAL DEFAULT 1",
                                   "daysLate INTEGER DEFAULT 0", "old INTEGER DEFAULT 1"})
    if (store_
            .Run("SELECT 1 FROM pragma_table_info('plays') WHERE name = ?",
                 {column.substr(0, column.find(' '))})
            .empty())
      store_.Run("ALTER TABLE plays ADD COLUMN " + column);
}

int World::DayOf(int64_t unixMillis) {
  ::tzset();  // the machine may have travelled since
  const std::time_t seconds = unixMillis / 1000;
  std::tm local{};
  localtime_r(&seconds, &local);
  // The offset is added before dividing, so that days change at local midnight: 17:00 UTC on day 0
  // is already day 1 at eight hours ahead.
  return static_cast<int>((unixMillis + local.tm_gmtoff * int64_t{1000}) / kDay);
}

int World::Today() { return DayOf(engine::Clock::UnixMillis()); }

// mktime carries days beyond the end of January 1970 into later months, so day 31 becomes 1
// February. With tm_isdst at -1 it finds out itself whether summer time holds.
int64_t World::TimeOf(int day, int hour) {
  std::tm local{};
  local.tm_year = 70;
  local.tm_mday = day + 1;
  local.tm_hour = hour;
  local.tm_isdst = -1;
  return std::mktime(&local) * int64_t{1000};
}

void World::Add(const Play& play) {
  store_.Run(
      "INSERT INTO plays (user, day, game, mode, level, score, seconds, won, scheme,"
      " share, daysLate, old) VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, 0)",
      {play.user, int64_t{play.day}, int64_t{play.game}, int64_t{play.mode}, int64_t{play.level},
       int64_t{play.score}, int64_t{play.seconds}, int64_t{play.isWon}, int64_t{play.scheme},
       play.share, int64_t{play.daysLate}});
}

std::vector<Play> World::PlaysOf(int64_t user, int firstDay, int lastDay) {
  std::vector<Play> plays;
  if (People::Has(user)) {
    for (int day = std::max(firstDay, People::FirstDay(user)); day <= lastDay; ++day)
      std::ranges::move(People::PlaysOf(user, day, games), std::back_inserter(plays));
    return plays;
  }
  for (const auto& row :
       store_.Run("SELECT day, game, mode, level, score, seconds, won, scheme, share, daysLate, old"
                  " FROM plays WHERE user = ? AND day BETWEEN ? AND ? ORDER BY day, id",
                  {user, int64_t{firstDay}, int64_t{lastDay}})) {
    // Columns are counted as in the SELECT, not as in the fields below, so a new one belongs at
    // its end.
    const auto number = [&](size_t column) {
      return static_cast<int>(std::get<int64_t>(row[column]));
    };
    plays.push_back({.user = user,
                     .day = number(0),
                     .daysLate = number(9),
                     .game = number(1),
                     .mode = static_cast<wire::GameMode>(number(2)),
                     .scheme = static_cast<wire::TrainSchemeEnum>(number(7)),
                     .level = number(3),
                     .score = number(4),
                     .seconds = number(5),
                     .isWon = number(6) != 0,
                     .share = std::get<double>(row[8]),
                     .isOld = number(10) != 0});
  }
  return plays;
}

// Those of the invented are kept, since nothing changes them but the next day.
World::Standing World::StandingOf(int64_t user, int day) {
  Standing standing;
  int from = 0;
  if (People::Has(user)) {
    auto& known = invented_[user];
    // The latest kept standing up to that day is the one before this. With those of days 100 and
    // 107 kept, day 105 starts from 100 and counts only 101 to 105.
    const auto next = known.upper_bound(day);
    if (next != known.begin()) {
      standing = std::prev(next)->second;
      from = std::prev(next)->first + 1;
    }
  }
  int last = -1;
  for (const Play& play : PlaysOf(user, from, day)) {
    Count(standing, play, games);
    // Plays are sorted by day, so a different day than the last play's is a new one.
    standing.days += play.day != last;
    last = play.day;
  }
  // Where that very day was kept already, from lies behind it and nothing is left to store.
  // Accounts are counted anew each time, since Add can bring them more plays.
  if (People::Has(user) && from <= day) invented_[user][day] = standing;
  return standing;
}

int World::NextLevel(int64_t user, const Game& game, wire::GameMode mode,
                     wire::TrainSchemeEnum scheme) {
  if (mode == wire::TRAINING) return StandingOf(user).TrainingOf(game, games.RuleOf(scheme)).level;
  const auto state = store_.Load<wire::RequestGameDetail_S2C>(user, std::to_string(game.id));
  // Other modes have fewer levels.
  const auto& levels = game.Levels(mode);
  // The levels must be sorted by number. With 1, 3 and 5 and a highest level of 4, the first above
  // is 5, and the one before it, 3, is played.
  const auto above = std::ranges::upper_bound(levels, std::max(1, state.history_max_level()), {},
                                              &Game::Level::number);
  return above == levels.begin() ? 1 : std::prev(above)->number;
}

// By its root: the first weeks can be seen, and later ones still fill it.
float World::BarOf(double value) {
  // A value of 250 fills half of the bar, not a quarter.
  return static_cast<float>(std::min(1.0, std::sqrt(value / kHighest)));
}

wire::BrainValue World::ValueOf(int64_t user, int day) {
  const Standing standing = StandingOf(user, day);
  // The indices below follow the order of kAbilities; changing it there would give values to the
  // wrong fields.
  const auto value = [&](size_t i) { return static_cast<float>(ValueAfter(standing.practice[i])); };
  const auto bar = [&](size_t i) { return BarOf(value(i)); };
  wire::BrainValue all;
  all.set_brain_value(static_cast<float>(standing.ValueIn(wire::BRAIN_SUM)));
  all.set_memory(value(0));
  all.set_memory_progress(bar(0));
  all.set_computing(value(1));
  all.set_computing_progress(bar(1));
  all.set_attention(value(2));
  all.set_attention_progress(bar(2));
  all.set_reaction(value(3));
  all.set_reaction_progress(bar(3));
  all.set_reasoning(value(4));
  all.set_reasoning_progress(bar(4));
  all.set_space_imagine(value(5));
  all.set_space_imagine_progress(bar(5));
  const auto total = [&](int64_t each) { return StandingOf(each, day).ValueIn(wire::BRAIN_SUM); };
  all.set_brain_surpass(static_cast<float>(Surpassed(user, total, Everybody(day))));
  return all;
}

std::vector<int64_t> World::Everybody(int day) {
  std::vector<int64_t> all = accounts_.All();
  for (const int64_t user : People::All())
    if (People::FirstDay(user) <= day) all.push_back(user);
  return all;
}

// A score equal to the limit is left out, so by default nobody with 0 appears. Equal scores keep
// the order of Everybody, accounts before the invented.
std::vector<World::Place> World::Ranked(const std::function<double(int64_t)>& score, double above) {
  std::vector<Place> places;
  for (const int64_t user : Everybody())
    if (const double own = score(user); own > above) places.push_back({user, own});
  std::ranges::stable_sort(places, std::greater(), &Place::score);
  return places;
}

// Equals don't count as surpassed: a 2 among 1, 2, 2 and 3 gives 1 / 4. The score is worked out
// once for each of the people and once more for the user, which is slow where it counts all plays.
double World::Surpassed(int64_t user, const std::function<double(int64_t)>& score,
                        const std::vector<int64_t>& people) {
  const double own = score(user);
  const auto less = std::ranges::count_if(people, [&](int64_t each) { return score(each) < own; });
  return people.empty() ? 0 : double(less) / double(people.size());
}

}  // namespace backend
