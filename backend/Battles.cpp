/*
 * Pairs users who search, or gives one an animal as opponent, and runs their match as a chain of
 * timers on the loop: paired, loading, turns, a pause between games, over. `StartTurn` sets the
 * timers of a turn, and `Play` or the end of the time leads on to `EndTurn`, `EndGame` or `Leave`.
 * A timer set with the match's own `After` acts only while `step` is unchanged, so raising `step`
 * calls off what was planned. `Watch` runs beside this once a second and deals with players who
 * lose their connection. A match stays in `matches_` until `End`.
 */
#include "backend/Battles.h"

#include <algorithm>

#include "backend/GameServer.h"
#include "backend/Loop.h"
#include "backend/People.h"
#include "backend/Server.h"
#include "engine/Clock.h"
#include "net/protocol/Messages.h"
#include "net/protocol/evaluation.pb.h"
#include "net/protocol/wrappers.pb.h"

namespace backend {
namespace {

// With three games two wins decide the match: 3 / 2 + 1 = 2.
constexpr int kGame = 1, kGames = 3, kWins = kGames / 2 + 1;
constexpr int kTurnSeconds = 20, kIdleTurns = 3, kSecondsAway = 30;
// The app starts its clock so much later than the match.
constexpr int kLateClock = 1;
// How often an animal overlooks a threat in somebody's first match.
constexpr int kFifths = 5, kAtFirst = 4;
constexpr double kSearch = 4, kPaired = 3, kLoading = 2, kPause = 3;

double Now() { return static_cast<double>(engine::Clock::UnixMillis()) / 1000; }

wire::BattleUserInfo InfoOf(Server& server, int64_t user, int net) {
  const wire::UserInfo known = server.accounts.Info(user);
  wire::BattleUserInfo info;
  info.set_user_id(known.user_id());
  info.set_user_head_img_url(known.head_img_url());
  info.set_nick_name(known.nick());
  info.set_sex(known.sex());
  info.set_battle_index(net);
  return info;
}

wire::BattleGameCountOver_S2C GameIsOver(int game, int64_t winner) {
  wire::BattleGameCountOver_S2C over;
  over.set_current_game_count(game + 1);
  over.set_all_game_count(kGames);
  over.set_is_change_over(true);
  over.set_winner_id(std::to_string(winner));
  return over;
}

wire::BattleGameGaveUp_S2C GaveUp(int64_t user) {
  wire::BattleGameGaveUp_S2C gaveUp;
  gaveUp.set_user_id(std::to_string(user));
  return gaveUp;
}

}  // namespace

// What follows is planned before anybody is told: who hears it may let time pass.

// ---- Who plays whom

void Battles::Search(int64_t user) {
  // Takes the user out of the queue or out of a running match first, so that nobody is in two at
  // once.
  Cancel(user);
  const auto other = std::ranges::find_if(searching_, [this](int64_t it) { return IsThere(it); });
  if (other == searching_.end()) {
    searching_.push_back(user);
    server_.loop.After(kSearch, [this, user] { FindOpponent(user, 0); });
    return;
  }
  const int64_t first = *other;
  searching_.erase(other);
  Pair(first, user);
}

void Battles::FindOpponent(int64_t user, int secondsAway) {
  // The timer isn't called off when the user is paired or cancels, so the queue decides whether it
  // still has a meaning.
  if (std::ranges::find(searching_, user) == searching_.end()) return;
  // Looks again each second while the user is away. After 30 more looks they leave the queue and
  // get no opponent.
  if (!IsThere(user) && secondsAway < kSecondsAway) {
    server_.loop.After(1, [=, this] { FindOpponent(user, secondsAway + 1); });
    return;
  }
  std::erase(searching_, user);
  const auto& people = People::All();
  if (IsThere(user)) Pair(user, people[random_() % people.size()]);
}

void Battles::Pair(int64_t first, int64_t second) {
  const auto match = std::make_shared<Match>();
  match->players = {
      Player{.user = first, .net = 0, .connection = server_.game->ConnectionOf(first)},
      Player{.user = second, .net = 1, .connection = server_.game->ConnectionOf(second)}};
  matches_.push_back(match);
  // The stages up to the first turn don't raise `step`, so a `Cancel` or `Leave` in between, which
  // does, stops the whole chain.
  After(match, kPaired, [this, match](Match&) {
    match->stage = Stage::Loading;
    After(match, kLoading, [this, match](Match&) {
      wire::BattleGameStart_S2C start;
      start.set_first_round_time(kTurnSeconds);
      start.set_all_game_count(kGames);
      start.set_first_start_user_id(std::to_string(match->players[0].user));
      // The server waits 21 seconds for the first line while the app is told 20, because the app's
      // clock starts a second later.
      StartTurn(match, kTurnSeconds + kLateClock);
      Tell(*match, start);
    });
    Tell(*match, wire::BattleGameStartLoad_S2C());
  });
  Watch(match);
  for (int player : {0, 1}) TellOpponent(*match, player);
}

void Battles::Cancel(int64_t user) {
  std::erase(searching_, user);
  int player = 0;
  const MatchRef match = Find(user, player);
  if (!match) return;
  // Before loading, a match can be called off without a loser, and just the other player is told.
  // From then on cancelling is giving up.
  if (match->stage != Stage::Paired) return Leave(match, player);
  End(match);
  wire::CancelGameMatch_S2C cancelled;
  cancelled.set_user_id(std::to_string(user));
  cancelled.set_game_mode(wire::BATTLE_MATCHING);
  Tell(match->players[static_cast<size_t>(1 - player)].user, cancelled);
}

// ---- The match

void Battles::Draw(int64_t user, const std::string& action) {
  int player = 0;
  const MatchRef match = Find(user, player);
  // It ended while they were away.
  if (!match) return Tell(user, GaveUp(user));
  const auto line = battle::Line::Read(action);
  // A line out of turn, unreadable or not allowed on the board gets no answer, and the time of the
  // turn runs on.
  if (match->stage == Stage::Turn && player == match->turn && line &&
      match->board.CanDraw(match->Current().net, *line))
    Play(match, *line);
}

void Battles::GiveUp(int64_t user) {
  int player = 0;
  const MatchRef match = Find(user, player);
  match ? Leave(match, player) : Tell(user, GaveUp(user));
}

void Battles::StartTurn(const MatchRef& match, int seconds) {
  match->stage = Stage::Turn;
  match->turnEnds = Now() + seconds;
  // The timers of a turn carry the same `step`. Whichever ends the turn raises it, so the other
  // comes to nothing. If timers of an earlier turn can still be due, the caller must have raised
  // it before.
  After(match, seconds, [this, match](Match&) {
    // Three turns missed in a row lose the match; `Play` sets the count back to 0.
    if (++match->Current().idleTurns == kIdleTurns) return Leave(match, match->turn);
    EndTurn(match, "");
  });
  if (!People::Has(match->Current().user)) return;
  const double thinking = 1 + static_cast<double>(random_() % 300) / 100;
  After(match, thinking, [this, match](Match&) {
    const auto pick = [this](size_t count) { return random_() % count; };
    const int64_t opponent = match->players[static_cast<size_t>(1 - match->turn)].user;
    // A draw of 0 to 4 is compared with the opponent's number: 4 overlooks in four of five cases,
    // 0 in none and 5 in all.
    const bool overlooks = static_cast<int>(pick(kFifths)) < Overlooked(opponent);
    if (const auto line = match->board.Choose(match->Current().net, overlooks, pick))
      Play(match, *line);
  });
}

void Battles::Play(const MatchRef& match, const battle::Line& line) {
  Player& player = match->Current();
  match->board.Draw(player.net, line);
  player.idleTurns = 0;
  wire::BattleAction_S2C action;
  action.set_user_id(std::to_string(player.user));
  action.set_action(line.Text());
  Tell(*match, action);
  match->board.HasWon(player.net) ? EndGame(match, line.Text()) : EndTurn(match, line.Text());
}

void Battles::EndTurn(const MatchRef& match, const std::string& action) {
  ++match->step;
  // A missed turn is kept as an empty text, so the entries go on alternating between the players,
  // the beginner first.
  match->actions.push_back(action);
  match->turn = 1 - match->turn;
  ++match->round;
  StartTurn(match, kTurnSeconds);
  TellTurn(*match);
}

void Battles::EndGame(const MatchRef& match, const std::string& action) {
  ++match->step;
  match->actions.push_back(action);
  Player& winner = match->Current();
  if (++winner.wins == kWins) {
    End(match);
    Learn(*match, match->turn);
    wire::BattleGameOver_S2C over;
    over.set_winner_id(std::to_string(winner.user));
    for (const Player& each : match->players) TellWhenBack(each.user, wire::WrapReply(over));
    return;
  }
  match->stage = Stage::Pause;
  // The actions and `turn` stay as they are during the pause, because `Recover` still sends the
  // actions and takes `turn` as the winner.
  After(match, kPause, [this, match](Match&) {
    match->board = {};
    match->actions.clear();
    ++match->game;
    match->round = 1;
    // The loser begins.
    match->beginner = match->turn = 1 - match->turn;
    // `turn` and `beginner` count players and not nets, so they stay right when the two change
    // sides.
    std::swap(match->players[0].net, match->players[1].net);
    StartTurn(match, kTurnSeconds);
    TellTurn(*match);
  });
  Tell(*match, GameIsOver(match->game, winner.user));
}

void Battles::Leave(const MatchRef& match, int player) {
  End(match);
  Learn(*match, 1 - player);
  const int64_t gone = match->players[static_cast<size_t>(player)].user;
  for (const Player& each : match->players) TellWhenBack(each.user, wire::WrapReply(GaveUp(gone)));
}

int Battles::Overlooked(int64_t user) {
  const auto rows = WithSkills().Run("SELECT overlooked FROM battleSkills WHERE user = ?", {user});
  return rows.empty() ? kAtFirst : static_cast<int>(std::get<int64_t>(rows[0][0]));
}

// Whoever wins against an animal meets a better one next time, and whoever loses an easier one.
void Battles::Learn(const Match& match, int winner) {
  for (int player : {0, 1}) {
    const int64_t user = match.players[static_cast<size_t>(player)].user;
    if (People::Has(user) || !People::Has(match.players[static_cast<size_t>(1 - player)].user))
      continue;
    // The number goes from 4 to 3 after a first win and to 5 after a first loss, and stays between
    // 0 and 5. Matches between two people don't change it.
    const int next = std::clamp(Overlooked(user) + (player == winner ? -1 : 1), 0, kFifths);
    WithSkills().Run("INSERT OR REPLACE INTO battleSkills VALUES (?, ?)", {user, int64_t{next}});
  }
}

Store& Battles::WithSkills() {
  server_.store.Run(
      "CREATE TABLE IF NOT EXISTS battleSkills (user INTEGER PRIMARY KEY, overlooked INTEGER)");
  return server_.store;
}

void Battles::End(const MatchRef& match) {
  // The stage stops `Watch`, and `step` stops the timers. These hold the match by shared pointer,
  // so it lives until the last of them has run.
  match->stage = Stage::Over;
  ++match->step;
  matches_.remove(match);
}

// ---- Who is away

void Battles::Watch(const MatchRef& match) {
  if (match->stage == Stage::Over) return;
  for (int player : {0, 1}) {
    Player& each = match->players[static_cast<size_t>(player)];
    if (!IsThere(each.user)) {
      if (++each.secondsAway > kSecondsAway) return Leave(match, player);
    } else if (const uint64_t now = server_.game->ConnectionOf(each.user); now != each.connection) {
      // A connection other than the noted one means that they were gone, even if it was too short
      // for a look in between to see.
      each.connection = now;
      each.secondsAway = 0;
      Recover(*match, player);
    }
  }
  // Uses the loop's own `After`, because this has to go on when `step` changes. The stage ends it.
  server_.loop.After(1, [this, match] { Watch(match); });
}

// All that they need to go on; what they know already does no harm.
void Battles::Recover(const Match& match, int player) {
  const int64_t user = match.players[static_cast<size_t>(player)].user;
  TellOpponent(match, player);
  if (match.stage == Stage::Paired) return;
  Tell(user, wire::BattleGameStartLoad_S2C());
  if (match.stage == Stage::Loading) return;
  wire::BattleGameStart_S2C start;
  // With 12.6 seconds left this sends 11: the fraction is cut, and the second by which the app
  // starts late comes off.
  start.set_first_round_time(std::max(static_cast<int>(match.turnEnds - Now()) - kLateClock, 0));
  start.set_all_game_count(kGames);
  start.set_first_start_user_id(
      std::to_string(match.players[static_cast<size_t>(match.beginner)].user));
  Tell(user, start);
  const Player& opponent = match.players[static_cast<size_t>(1 - player)];
  wire::BattleGameDataRecovery_S2C state;
  state.set_game_id(kGame);
  state.set_game_mode(wire::BATTLE_MATCHING);
  *state.mutable_opponent_user() = InfoOf(server_, opponent.user, opponent.net);
  state.set_current_game_count(match.game);
  state.set_all_game_count(kGames);
  state.set_current_game_round(match.round);
  for (const std::string& action : match.actions) state.add_actions(action);
  Tell(user, state);
  if (match.stage == Stage::Pause)
    Tell(user, GameIsOver(match.game, match.players[static_cast<size_t>(match.turn)].user));
}

void Battles::TellWhenBack(int64_t user, const wire::Msg_S2C& message, int seconds) {
  constexpr int kLongest = 600;
  if (IsThere(user)) return server_.game->Push(message, user);
  // Tries once a second for ten minutes and then lets the message go. The timer holds its own copy
  // of it.
  if (seconds < kLongest)
    server_.loop.After(1, [=, this] { TellWhenBack(user, message, seconds + 1); });
}

bool Battles::IsThere(int64_t user) const {
  return People::Has(user) || server_.game->ConnectionOf(user);
}

// ---- Helpers

Battles::MatchRef Battles::Find(int64_t user, int& player) const {
  // `player` is the index within the match that is returned; with null it says nothing.
  for (const MatchRef& match : matches_)
    for (player = 0; player < 2; ++player)
      if (match->players[static_cast<size_t>(player)].user == user) return match;
  return nullptr;
}

void Battles::After(const MatchRef& match, double seconds, std::function<void(Match&)> action) {
  server_.loop.After(seconds, [match, step = match->step, action = std::move(action)] {
    if (match->step == step) action(*match);
  });
}

void Battles::TellOpponent(const Match& match, int player) {
  const Player& opponent = match.players[static_cast<size_t>(1 - player)];
  wire::BattleMatching_S2C found;
  *found.mutable_battle_user_info() = InfoOf(server_, opponent.user, opponent.net);
  found.set_game_id(kGame);
  Tell(match.players[static_cast<size_t>(player)].user, found);
}

void Battles::TellTurn(const Match& match) {
  wire::BattleRoundChange_S2C turn;
  turn.set_current_game_round(match.round);
  turn.set_current_game_round_time(kTurnSeconds);
  Tell(match, turn);
}

void Battles::Tell(const Match& match, const google::protobuf::Message& message) {
  for (const Player& player : match.players) Tell(player.user, message);
}

void Battles::Tell(int64_t user, const google::protobuf::Message& message) {
  server_.game->Push(wire::WrapReply(message), user);
}

}  // namespace backend
