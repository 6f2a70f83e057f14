/*
 * Runs the daily match: which game is on and when, how many rounds a user may still begin, and who
 * is ahead. The day number decides the game and its hours through `GameOf()`, on which the opening
 * checks rest. `Begin()` and `Share()` record rounds and the extra ticket in the `tries` table.
 * Rankings go from `Places()` through `ScoreOf()`, which reads stored plays for real users but
 * works out those of the animals from their id and the day.
 */
#include "backend/Match.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "backend/GameServer.h"
#include "backend/MessageAnswers.h"
#include "engine/Clock.h"
#include "net/protocol/Messages.h"
#include "net/protocol/content.pb.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {
namespace {

// For each day; sharing adds one more.
constexpr int kTickets = 3;
constexpr int kOpens = 10, kCloses = 22;
// In milliseconds: a round begun again within 15 seconds of the last counted one costs no ticket.
constexpr int64_t kAgain = 15'000;

}  // namespace

Match::Match(Server& server) : server_(server) {
  // One row for each user and day; the upserts below rely on that key.
  server_.store.Run(
      "CREATE TABLE IF NOT EXISTS tries (user INTEGER, day INTEGER, used INTEGER DEFAULT 0,"
      " began INTEGER DEFAULT 0, shared INTEGER DEFAULT 0, PRIMARY KEY (user, day)) WITHOUT ROWID");
}

// The first day of 1970 was a Thursday.
int Match::WeekdayOf(int day) { return (day + 3) % kWeek + 1; }
int Match::MondayOf(int weeksAgo) {
  const int today = World::Today();
  return today - (WeekdayOf(today) - 1) - kWeek * weeksAgo;
}

// Five neighbours make a week: games that bring about as much as each other, so that no single day
// decides it. The last ones are the last five, too.
Match::Game Match::GameOf(int day) {
  std::vector<std::pair<int, int>> all;  // by what there is to win
  for (const auto& game : server_.world.games.All())
    if (game.match) all.emplace_back(game.match->quick, game.id);
  // Equal points are ordered by id, so the list comes out the same at each call.
  std::ranges::sort(all);
  Game game{.from = World::TimeOf(day, kOpens), .until = World::TimeOf(day, kCloses)};
  constexpr int kDays = kLastDay - kFirstDay + 1;
  // Rounded up: with five days, 12 games make 3 weeks.
  const int count = static_cast<int>(all.size()), weeks = (count + kDays - 1) / kDays;
  if (!count) return game;
  // Taking the weekday off gives the same number from Monday to Sunday, so the week changes only
  // on a Monday.
  const int week = (day - WeekdayOf(day)) / kWeek % weeks;
  // With 12 games the three weeks start at 0, 5 and 7, the last one moved back to stay full. With
  // fewer games than days it starts at 0, and the remainder below repeats games within the week.
  const int first = std::max(0, std::min(week * kDays, count - kDays));
  const int turn = std::max(0, WeekdayOf(day) - kFirstDay) % count;
  game.id = all[static_cast<size_t>(first + turn)].second;
  return game;
}

std::optional<Match::Game> Match::Now() {
  const int day = World::Today();
  const Game game = GameOf(day);
  const bool isOn = engine::Clock::UnixMillis() >= game.from && !IsOver(day);
  return isOn && game.id ? std::optional(game) : std::nullopt;
}

// Days before `kFirstDay` count as over from the start, which lets `NextDay()` step across them.
bool Match::IsOver(int day) {
  return WeekdayOf(day) < kFirstDay || engine::Clock::UnixMillis() >= GameOf(day).until;
}

// The newest day that has opened, which may still be running. Today doesn't count before its
// opening hour.
int Match::LatestDay() {
  int day = World::Today();
  while (WeekdayOf(day) < kFirstDay || engine::Clock::UnixMillis() < GameOf(day).from) --day;
  return day;
}

// Today counts until it closes, even when it hasn't opened yet.
int Match::NextDay() {
  int day = World::Today();
  while (IsOver(day)) ++day;
  return day;
}

// ---- Tickets

namespace {
struct Used {
  int tickets = 0;
  int64_t began = 0;  // the last round
  bool isShared = false;
};
Used UsedOn(Store& store, int64_t user, int day) {
  const auto rows = store.Run("SELECT used, began, shared FROM tries WHERE user = ? AND day = ?",
                              {user, int64_t{day}});
  // No row means that nothing was used or shared that day.
  if (rows.empty()) return {};
  const auto number = [&](size_t column) { return std::get<int64_t>(rows[0][column]); };
  return {static_cast<int>(number(0)), number(1), number(2) != 0};
}
}  // namespace

int Match::Tickets(int64_t user) {
  const int day = World::Today();
  if (IsOver(day)) return 0;
  const Used used = UsedOn(server_.store, user, day);
  return std::max(0, kTickets + (used.isShared ? 1 : 0) - used.tickets);
}

void Match::Begin(int64_t user, int game) {
  const auto now = Now();
  if (!now || now->id != game) throw Refusal{wire::ERROR_ACTIVE_GAME_ERROR};
  const int64_t day = World::Today(), time = engine::Clock::UnixMillis();
  // Comes before the ticket check, so that repeating the request for the last round isn't refused.
  // `began` stays as it was, so repeats don't stretch the 15 seconds.
  if (time - UsedOn(server_.store, user, World::Today()).began < kAgain) return;
  if (!Tickets(user)) throw Refusal{wire::ERROR_ACTIVE_TICKET_COUNT};
  // A row that `Share()` made has 0 used, and goes to 1 here like a new one.
  server_.store.Run(
      "INSERT INTO tries (user, day, used, began) VALUES (?, ?, 1, ?)"
      " ON CONFLICT DO UPDATE SET used = used + 1, began = excluded.began",
      {user, day, time});
}

// Sharing after the close counts for the next match day, as `NextDay()` has moved on by then.
bool Match::HasShared(int64_t user) { return UsedOn(server_.store, user, NextDay()).isShared; }

void Match::Share(int64_t user) {
  if (HasShared(user)) return;
  server_.store.Run(
      "INSERT INTO tries (user, day, shared) VALUES (?, ?, 1) ON CONFLICT DO UPDATE SET shared = 1",
      {user, int64_t{NextDay()}});
  wire::RequestActiveTicketNum_S2C news;
  news.set_ticket_num(Tickets(user));
  server_.game->Push(wire::WrapReply(news), user);
}

// ---- Places

namespace {
// What an animal does on a day: the same whenever one looks.
int Draw(int64_t user, int day, int bits, uint64_t count) {
  // Unsigned, so that overflow just wraps. Each purpose takes its own `bits` of the mix: 20 for
  // taking part, 30 for the hour, 40 for the score, so that one draw doesn't settle another.
  uint64_t mixed = static_cast<uint64_t>(user) * 2654435761u + static_cast<uint64_t>(day) * 40503u;
  mixed ^= mixed >> 13;
  mixed *= 0x9E3779B97F4A7C15;
  return static_cast<int>((mixed >> bits) % count);
}

// Most animals do, at some hour.
bool TakesPart(int64_t animal, int day) { return Draw(animal, day, 20, 3) != 0; }
}  // namespace

bool Match::HasTakenPart(int64_t animal, int day) {
  // The draw gives 0 to 11, so the hour lies between 10 and 21, before the close.
  const int hour = kOpens + Draw(animal, day, 30, kCloses - kOpens);
  return WeekdayOf(day) >= kFirstDay && TakesPart(animal, day) &&
         engine::Clock::UnixMillis() >= World::TimeOf(day, hour);
}

// Those with a higher value win more. On some days most are worse than steady people, on others few
// are; the best end just behind quick ones, so that who makes no mistake can win.
double Match::ScoreOfAnimal(int64_t user, int day) {
  if (!HasTakenPart(user, day)) return kNotPlayed;

  World& world = server_.world;
  // Filled once for each day with all who take part, even those whose hour is still to come, so
  // that nobody's score shifts as others join.
  auto& players = players_[day];
  if (players.empty()) {
    std::ranges::copy_if(People::All(), std::back_inserter(players),
                         [day](int64_t each) { return TakesPart(each, day); });
    // Worked out ahead, so that the sort doesn't ask for a standing at each comparison. The
    // weakest come first.
    std::map<int64_t, double> values;
    for (const int64_t each : players)
      values[each] = world.StandingOf(each, day).ValueIn(wire::BRAIN_SUM);
    std::ranges::stable_sort(players, {}, [&](int64_t each) { return values[each]; });
  }

  const auto points = world.games.Of(GameOf(day).id).match;
  if (!points) return kNotPlayed;
  const auto& [slow, steady, quick] = *points;
  const auto ahead = static_cast<double>(std::ranges::find(players, user) - players.begin());
  // Between 0 and just under 1: with 2 of 10 players behind and a draw of 50 it is 2.5 / 10 =
  // 0.25.
  const double place =
      (ahead + Draw(user, day, 40, 100) / 100.0) / static_cast<double>(players.size());
  // User 0 stands for the day itself, so this is the same for all animals.
  const double luck = Draw(0, day, 40, 100) / 100.0;
  // Pairs of a place and its points, with rising places. At luck 0 a place of 0.2 already earns
  // the steady points; near 1 it takes almost 0.9.
  const std::pair<double, double> won[] = {{0, slow * 0.5},
                                           {std::lerp(0.1, 0.3, luck), slow},
                                           {std::lerp(0.2, 0.9, luck), steady},
                                           {1, std::lerp(steady, quick, 0.97)}};
  // The pairs begin at 0 and end at 1, and the place is below 1, so there is one on either side.
  const auto above = std::ranges::upper_bound(won, place, {}, &std::pair<double, double>::first);
  const auto& [from, least] = above[-1];
  // Halfway between pairs worth 50 and 100 points this gives 75.
  return std::floor(std::lerp(least, above->second, (place - from) / (above->first - from)));
}

// Adds up the best score of each day: 80 and 120 on one day and 50 on the next make 170.
double Match::ScoreOf(int64_t user, int firstDay, int lastDay) {
  std::map<int, double> best;
  const auto add = [&best](int day, double score) {
    if (score > kNotPlayed) best[day] = std::max(best[day], score);
  };
  if (People::Has(user)) {
    const int last = std::min(lastDay, World::Today());
    for (int day = firstDay; day <= last; ++day) add(day, ScoreOfAnimal(user, day));
  } else {
    for (const Play& play : server_.world.PlaysOf(user, firstDay, lastDay))
      if (play.mode == wire::BRAIN_ACTIVE) add(play.day, play.score);
  }
  // Keeps those who didn't play apart from those who won 0 points.
  if (best.empty()) return kNotPlayed;
  double score = 0;
  for (const auto& [day, points] : best) score += points;
  return score;
}

std::vector<World::Place> Match::Places(int firstDay, int lastDay) {
  return server_.world.Ranked([&](int64_t each) { return ScoreOf(each, firstDay, lastDay); },
                              kNotPlayed);
}

int Match::PlaceOf(int64_t user, int firstDay, int lastDay) {
  return PlaceIn(Places(firstDay, lastDay), user);
}

// Counts from 1; 0 means that the user isn't in the list.
int Match::PlaceIn(const std::vector<World::Place>& places, int64_t user) {
  const auto found = std::ranges::find(places, user, &World::Place::user);
  return found == places.end() ? 0 : static_cast<int>(found - places.begin()) + 1;
}

}  // namespace backend
