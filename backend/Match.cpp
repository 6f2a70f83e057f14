#include "backend/Match.h"

#include <algorithm>
#include <map>

#include "backend/Days.h"
#include "backend/GameServer.h"
#include "engine/Clock.h"
#include "net/protocol/Messages.h"
#include "net/protocol/content.pb.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {
namespace {

constexpr int kTickets = 3;
constexpr int kOpens = 10, kCloses = 22;

// What an animal has won on that day: most take part, at some hour, and better ones win more.
double ScoreOfAnimal(World& world, int64_t user, int day) {
  uint64_t mixed = static_cast<uint64_t>(user) * 2654435761u + static_cast<uint64_t>(day) * 40503u;
  mixed ^= mixed >> 13;
  mixed *= 0x9E3779B97F4A7C15;
  const auto draw = [&](int bits, uint64_t count) {
    return static_cast<int>((mixed >> bits) % count);
  };
  if (draw(20, 3) == 0) return 0;
  const int hour = kOpens + draw(30, kCloses - kOpens);
  if (engine::Clock::UnixMillis() < day * kDay - kChina + hour * kHour) return 0;
  const double value = world.StandingOf(user).ValueIn(wire::BRAIN_SUM);
  return 600 + value * (2 + draw(40, 200) / 100.0);
}

}  // namespace

Match::Match(Server& server) : server_(server) {
  server_.store.Run(
      "CREATE TABLE IF NOT EXISTS tickets (user INTEGER, day INTEGER, used INTEGER DEFAULT 0,"
      " shared INTEGER DEFAULT 0, PRIMARY KEY (user, day)) WITHOUT ROWID");
}

// The first day of 1970 was a Thursday.
int Match::WeekdayOf(int day) { return (day + 3) % kWeek + 1; }
int Match::MondayOf(int weeksAgo) {
  const int today = World::Today();
  return today - (WeekdayOf(today) - 1) - kWeek * weeksAgo;
}

Match::Game Match::GameOf(int day) {
  std::vector<int> games;
  for (const auto& game : server_.world.games.All())
    if (!game.isRest && !game.endless.empty()) games.push_back(game.id);
  const int64_t midnight = day * kDay - kChina;
  Game game{.from = midnight + kOpens * kHour, .until = midnight + kCloses * kHour};
  // Five others each week, as long as there are that many.
  constexpr int kDays = kLastDay - kFirstDay + 1;
  const int before = (day - WeekdayOf(day)) / kWeek * kDays + WeekdayOf(day);
  if (!games.empty()) game.id = games[static_cast<size_t>(before) % games.size()];
  return game;
}

std::optional<Match::Game> Match::Now() {
  const int day = World::Today();
  const Game game = GameOf(day);
  const int64_t now = engine::Clock::UnixMillis();
  const bool isOn = WeekdayOf(day) >= kFirstDay && now >= game.from && now < game.until;
  return isOn && game.id ? std::optional(game) : std::nullopt;
}

// ---- Tickets

namespace {
struct Used {
  int tickets = 0;
  bool isShared = false;
};
Used Today(Store& store, int64_t user) {
  const auto rows = store.Run("SELECT used, shared FROM tickets WHERE user = ? AND day = ?",
                              {user, int64_t{World::Today()}});
  if (rows.empty()) return {};
  return {static_cast<int>(std::get<int64_t>(rows[0][0])), std::get<int64_t>(rows[0][1]) != 0};
}
void Count(Store& store, int64_t user, const char* column) {
  store.Run("INSERT OR IGNORE INTO tickets (user, day) VALUES (?, ?)",
            {user, int64_t{World::Today()}});
  store.Run(std::string("UPDATE tickets SET ") + column + " = " + column +
                " + 1 WHERE user = ? AND day = ?",
            {user, int64_t{World::Today()}});
}
}  // namespace

int Match::Tickets(int64_t user) {
  const Used used = Today(server_.store, user);
  return std::max(0, kTickets + (used.isShared ? 1 : 0) - used.tickets);
}

bool Match::HasShared(int64_t user) { return Today(server_.store, user).isShared; }

bool Match::TakeTicket(int64_t user) {
  if (!Tickets(user)) return false;
  Count(server_.store, user, "used");
  return true;
}

void Match::Share(int64_t user) {
  if (HasShared(user)) return;
  Count(server_.store, user, "shared");
  wire::RequestActiveTicketNum_S2C news;
  news.set_ticket_num(Tickets(user));
  server_.game->Push(wire::WrapReply(news), user);
}

// ---- Places

double Match::ScoreOf(int64_t user, int firstDay, int lastDay) {
  lastDay = std::min(lastDay, World::Today());
  double score = 0;
  if (People::Has(user)) {
    for (int day = firstDay; day <= lastDay; ++day)
      if (WeekdayOf(day) >= kFirstDay) score += ScoreOfAnimal(server_.world, user, day);
    return score;
  }
  std::map<int, int> best;
  for (const Play& play : server_.world.PlaysOf(user, firstDay, lastDay))
    if (play.mode == wire::BRAIN_ACTIVE) best[play.day] = std::max(best[play.day], play.score);
  for (const auto& [day, points] : best) score += points;
  return score;
}

int Match::PlaceOf(int64_t user, int firstDay, int lastDay) {
  const auto places =
      server_.world.Ranked([&](int64_t each) { return ScoreOf(each, firstDay, lastDay); });
  const auto found = std::ranges::find(places, user, &World::Place::user);
  return found == places.end() ? 0 : static_cast<int>(found - places.begin()) + 1;
}

}  // namespace backend
