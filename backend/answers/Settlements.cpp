// A play from its start to its settlement and its statistics. Each counts once, however often the
// app asks, and on the day on which it began: a result may come hours later.
#include <algorithm>
#include <cmath>

#include "backend/Friends.h"
#include "backend/GameServer.h"
#include "backend/Match.h"
#include "backend/MessageAnswers.h"
#include "backend/Plans.h"
#include "engine/Clock.h"
#include "net/protocol/games.pb.h"
#include "net/protocol/statistics.pb.h"
#include "net/protocol/training.pb.h"

namespace backend {
namespace {

// In seconds. Whoever takes longer was away; and a result that comes over another connection may
// have waited for it.
constexpr int kLongestPlay = 600, kUsualPlay = 90;
constexpr int kChartPoints = 7;    // of the charts on the result, with the play itself
constexpr size_t kPlacesSent = 6;  // the app shows five, and sees from the next who was there

// What is kept of a play under its number, beside the settlement.
wire::RequestStartGame_S2C Start(Call& call, const wire::RequestStartGame_C2S& request) {
  if (request.game_id() < 1 || request.game_level() < 1) throw Refusal{wire::ERROR_GAME_ID};
  if (request.game_mode() == wire::BRAIN_ACTIVE)
    Match(call.server).Begin(call.user, request.game_id());
  Store& store = call.server.store;
  store.Run(
      "CREATE TABLE IF NOT EXISTS starts"
      " (record INTEGER PRIMARY KEY AUTOINCREMENT, user INTEGER, began INTEGER)");
  const auto rows = store.Run("INSERT INTO starts (user, began) VALUES (?, ?) RETURNING record",
                              {call.user, engine::Clock::UnixMillis()});
  wire::RequestStartGame_S2C reply;
  reply.set_record_id(static_cast<int>(std::get<int64_t>(rows[0][0])));
  reply.set_game_id(request.game_id());
  reply.set_game_level(request.game_level());
  reply.set_game_mode(request.game_mode());
  reply.set_game_type(request.game_type());
  if (request.has_train_id()) reply.set_train_id(request.train_id());
  call.Save(reply, "play " + std::to_string(reply.record_id()));
  return reply;
}

// Moves the level on, and says which grade that has opened.
void Advance(Call& call, const Play& play, const Game& game, wire::Settle_S2C& reply) {
  World& world = call.server.world;
  const std::string name = std::to_string(game.id);
  auto state = call.Load<wire::RequestGameDetail_S2C>(name);
  const int before = std::max(1, state.history_max_level());
  const int after = std::max(before, std::min(play.level + 1, game.LastLevel()));
  if (play.isWon && after > before) {
    state.set_history_max_level(after);
    call.Save(state, name);
    const Grade grade = world.games.GradeOf(game, after);
    if (grade.id != world.games.GradeOf(game, before).id) {
      const auto everybody = world.Everybody();
      const auto there = std::ranges::count_if(everybody, [&](int64_t user) {
        return user == call.user ||
               world.StandingOf(user).games[game.id].lastLevelWon + 1 >= grade.minLevel;
      });
      reply.mutable_unlock_game_hard()->set_name(grade.nameId);
      reply.mutable_unlock_game_hard()->set_progress(100.0f * there / everybody.size());
    }
  }
  reply.set_next_enable(play.isWon && play.level < game.LastLevel());
}

// Who of the user's friends has passed this level.
void AddFriends(Call& call, const Play& play, wire::Settle_S2C& reply) {
  for (const int64_t each : Friends(call.server).Of(call.user))
    if (call.server.world.StandingOf(each).games[play.game].lastLevelWon >= play.level)
      reply.add_friend_ids(std::to_string(each));
  reply.set_friends_pass_count(reply.friend_ids_size());
}

void AddPlaces(Call& call, int game, wire::Settle_S2C& reply) {
  World& world = call.server.world;
  const auto places = world.Ranked(
      [&](int64_t user) { return double(world.StandingOf(user).games[game].bestScore); });
  for (size_t i = 0; i < places.size(); ++i) {
    if (i >= kPlacesSent && places[i].user != call.user) continue;
    const wire::UserInfo info = call.server.accounts.Info(places[i].user);
    wire::SettleRankInfo& place = *reply.add_settle_rank_info_list();
    place.set_user_id(static_cast<int>(places[i].user));
    place.set_sort(static_cast<int>(i) + 1);
    place.set_nick(info.nick());
    place.set_logo_url(info.head_img_url());
    place.set_max_score(static_cast<int>(places[i].score));
    place.set_sex(info.sex());
  }
}

// The play has been added already; `before` is the user's standing without it.
wire::Settle_S2C Settlement(Call& call, const Play& play, int target,
                            const World::Standing& before) {
  World& world = call.server.world;
  const Game& game = world.games.Of(play.game);
  const World::Standing after = world.StandingOf(call.user);
  wire::Settle_S2C reply;
  reply.set_match_result(play.isWon ? wire::WIN : wire::FAIL);
  reply.set_target_score(target);
  // In whole per cent: only who has reached the target is there.
  reply.set_pass_progress(target > 0 ? std::min<float>(100, 100 * play.score / target) : 100);
  reply.set_brain_type(game.ability);
  reply.set_up_brain_value(
      static_cast<float>(after.ValueIn(game.ability) - before.ValueIn(game.ability)));

  auto plays = world.PlaysOf(call.user, 0, World::Today());
  std::erase_if(plays,
                [&](const Play& each) { return each.game != play.game || each.mode != play.mode; });
  if (play.mode == wire::BRAIN_ACTIVE) {
    plays.pop_back();  // the user is told what there was to beat
    reply.set_current_level_in_brain_active(play.level);
    for (const Play& each : plays) {
      reply.set_max_level_in_brain_active(std::max(reply.max_level_in_brain_active(), each.level));
      reply.set_history_max_score_in_brain_active(
          std::max(reply.history_max_score_in_brain_active(), each.score));
    }
  }
  if (play.mode == wire::CHALLENGE) {
    int failed = 0;
    for (const Play& each : plays) failed = each.isWon ? 0 : failed + 1;
    reply.set_combo_wrong_count(failed);
    Advance(call, play, game, reply);
    AddFriends(call, play, reply);
    const auto earlier = before.games.find(game.id);
    const int won = earlier == before.games.end() ? 0 : earlier->second.lastLevelWon;
    reply.set_fist_pass_last_level(play.isWon && play.level >= game.LastLevel() &&
                                   won < game.LastLevel());
  }
  if (Play::IsRanked(play.mode)) AddPlaces(call, play.game, reply);
  return reply;
}

// Where no plan of the day adds its own: three games a day, and no next one.
wire::TrainSettle_S2C TrainingSettlement(Call& call, const Play& play,
                                         const wire::RequestStartGame_S2C& start) {
  wire::TrainSettle_S2C reply;
  reply.set_next_game_id(-1);
  const auto today = call.server.world.PlaysOf(call.user, play.day, play.day);
  const auto trained = std::ranges::count(today, wire::TRAINING, &Play::mode);
  reply.set_all_game_num(3);
  reply.set_remaining_game_num(static_cast<int>(std::min<std::ptrdiff_t>(trained, 3)));
  reply.set_is_train_finish(false);
  reply.set_train_type(start.train_id());
  std::vector<int> scores;
  for (const Play& each : call.server.world.PlaysOf(call.user, 0, World::Today()))
    if (each.game == play.game && each.mode == play.mode) scores.push_back(each.score);
  if (scores.size() > kChartPoints) scores.erase(scores.begin(), scores.end() - kChartPoints);
  reply.mutable_scores()->Add(scores.begin(), scores.end());
  // A little air above the highest, in whole tens.
  reply.set_score_y((std::ranges::max(scores) * 6 / 5 / 10 + 1) * 10);
  return reply;
}

// The reply as it went out, for whoever asks again.
bool SendSettled(Call& call, int record) {
  const std::string name = "settled " + std::to_string(record);
  const auto settled = call.Load<wire::Settle_S2C>(name);
  const auto trained = call.Load<wire::TrainSettle_S2C>(name);
  if (settled.has_game_id()) call.Send(settled);
  if (trained.has_score()) call.Send(trained);
  return settled.has_game_id() || trained.has_score();
}

// An endless play is as hard as the step at which it has ended, not as the one where it began.
int LevelOf(Games& games, const wire::RequestStartGame_S2C& start,
            const wire::ReportGameSettle_C2S& request) {
  if (start.game_mode() == wire::BRAIN_ACTIVE) return request.pass_id() + 1;
  if (start.game_mode() != wire::UN_LIMIT) return start.game_level();
  const std::vector<int>& steps = games.Of(start.game_id()).steps;
  const auto reached = std::ranges::find(steps, request.pass_id());
  if (reached == steps.end()) return 1;
  constexpr double kLast = 10;
  return static_cast<int>(
      std::lround(kLast * static_cast<double>(reached - steps.begin() + 1) / steps.size()));
}

// Who goes on with a plan after midnight still ticks its games.
int DaysLate(Call& call, const wire::RequestStartGame_S2C& start, int day) {
  if (start.game_mode() != wire::TRAINING) return 0;
  return day - Plans(call.server).DayOf(call.user, start.train_id(), start.game_id(), day);
}

void Settle(Call& call, const wire::ReportGameSettle_C2S& request) {
  const int record = request.record_id();
  const auto start = call.Load<wire::RequestStartGame_S2C>("play " + std::to_string(record));
  if (!start.has_record_id()) throw Refusal{wire::ERROR_PARAM};
  if (SendSettled(call, record)) return;

  const auto rows =
      call.server.store.Run("SELECT began FROM starts WHERE record = ?", {int64_t{record}});
  // At the latest now: the clock may have been set back since.
  const int64_t began = std::min(std::get<int64_t>(rows.at(0)[0]), engine::Clock::UnixMillis());
  const bool isLate = call.server.game->ConnectedSince(call.user) > began;
  World& world = call.server.world;
  const World::Standing before = world.StandingOf(call.user);
  const int day = World::DayOf(began);
  const Play play{
      .user = call.user,
      .day = day,
      .daysLate = DaysLate(call, start, day),
      .game = start.game_id(),
      .mode = start.game_mode(),
      .scheme = start.train_id(),
      .level = LevelOf(world.games, start, request),
      .score = std::max(0, request.score()),
      .seconds = static_cast<int>(std::min<int64_t>((engine::Clock::UnixMillis() - began) / 1000,
                                                    isLate ? kUsualPlay : kLongestPlay)),
      .isWon = request.score() > 0 && request.score() >= request.level_up_score(),
      .share = Play::ShareOf(request.score(), request.level_up_score())};
  world.Add(play);

  const std::string name = "settled " + std::to_string(record);
  const auto finish = [&](auto reply) {
    reply.set_score(play.score);
    reply.set_remaining_time(request.remain_time());
    call.Complete(reply);
    call.Save(reply, name);
    call.Send(reply);
  };
  if (play.mode == wire::TRAINING) return finish(TrainingSettlement(call, play, start));
  auto reply = Settlement(call, play, request.level_up_score(), before);
  reply.set_game_id(play.game);
  reply.set_current_lv(start.game_level());  // by which the app knows its play
  finish(reply);
}

// Nothing when it isn't settled: the result itself is still on its way.
void SettleAgain(Call& call, const wire::RequestGameSettleById_C2S& request) {
  SendSettled(call, request.game_record_id());
}

// Who leaves a play loses nothing but the play; its result may still come after a lost connection.
void Leave(Call&, const wire::GameExit_C2S&) {}

int64_t ModeOf(Store& store, int64_t user, int64_t record) {
  return store.Load<wire::RequestStartGame_S2C>(user, "play " + std::to_string(record)).game_mode();
}

// The charted value of each play.
void MakeStatistics(Store& store) {
  store.Run(
      "CREATE TABLE IF NOT EXISTS statistics (user INTEGER, record INTEGER, game INTEGER,"
      " value REAL, PRIMARY KEY (user, record)) WITHOUT ROWID");
  if (!store.Run("SELECT 1 FROM pragma_table_info('statistics') WHERE name = 'mode'").empty())
    return;
  store.Run("ALTER TABLE statistics ADD COLUMN mode INTEGER");
  for (const Store::Row& row : store.Run("SELECT user, record FROM statistics"))
    store.Run(
        "UPDATE statistics SET mode = ? WHERE user = ? AND record = ?",
        {ModeOf(store, std::get<int64_t>(row[0]), std::get<int64_t>(row[1])), row[0], row[1]});
}

// Only plays of the same mode can be compared: the others last longer or shorter.
wire::ReportGameDepthData_S2C TakeStatistics(Call& call,
                                             const wire::ReportGameDepthData_C2S& request) {
  Store& store = call.server.store;
  MakeStatistics(store);
  const int64_t game = request.game_id(), record = request.game_record_id();
  const int64_t mode = ModeOf(store, call.user, record);
  store.Run(
      "INSERT OR REPLACE INTO statistics (user, record, game, value, mode) VALUES (?, ?, ?, ?, ?)",
      {call.user, record, game, double{request.current_chat_data()}, mode});

  wire::ReportGameDepthData_S2C reply;
  reply.set_game_id(request.game_id());
  *reply.mutable_game_depth_data() = request.game_depth_data();
  const auto points = store.Run(
      "SELECT value FROM statistics WHERE user = ? AND game = ? AND mode = ? AND record <= ?"
      " ORDER BY record DESC LIMIT ?",
      {call.user, game, mode, record, int64_t{kChartPoints}});
  for (auto point = points.rbegin(); point != points.rend(); ++point)
    reply.add_chat_data(static_cast<float>(std::get<double>((*point)[0])));
  const auto average =
      store.Run("SELECT avg(value) FROM statistics WHERE game = ? AND mode = ?", {game, mode});
  reply.set_chat_average_value(static_cast<float>(std::get<double>(average[0][0])));
  return reply;
}

// How somebody compares: in a game when one is shared, else by the brain value.
wire::GetShareData_S2C GetShareData(Call& call, const wire::GetShareData_C2S& request) {
  World& world = call.server.world;
  const auto score = [&](int64_t user) -> double {
    World::Standing standing = world.StandingOf(user);
    return request.game_id() ? standing.games[request.game_id()].bestScore
                             : standing.ValueIn(wire::BRAIN_SUM);
  };
  const auto decadeOf = [&](int64_t user) {
    return std::atoi(call.server.accounts.Info(user).age().c_str()) / 10 * 10;
  };
  const int decade = decadeOf(call.user);
  const auto all = world.Everybody();
  auto peers = all;
  if (decade) std::erase_if(peers, [&](int64_t user) { return decadeOf(user) != decade; });
  const auto percent = [](double share) { return std::to_string(int(share * 100)) + "%"; };
  wire::GetShareData_S2C reply;
  reply.set_share_type(request.share_type());
  reply.set_exceed_percent(percent(World::Surpassed(call.user, score, all)));
  reply.set_age(decade ? std::to_string(decade) + "–" + std::to_string(decade + 9) : "");
  reply.set_exceed_percent_with_age(percent(World::Surpassed(call.user, score, peers)));
  return reply;
}

const MessageAnswers settlementsAnswers{Start, Settle,         SettleAgain,
                                        Leave, TakeStatistics, GetShareData};
}  // namespace
}  // namespace backend
