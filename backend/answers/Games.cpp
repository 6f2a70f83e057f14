// How a user stands in each game: what the ready page shows, and what it and the tutorials report.
// The level, the like and the tutorial are kept as a `RequestGameDetail_S2C` under the game's
// number; everything else follows from the plays.
#include <algorithm>

#include "backend/MessageAnswers.h"
#include "net/protocol/games.pb.h"
#include "net/protocol/statistics.pb.h"

namespace backend {
namespace {

// The level that opens the endless mode.
constexpr int kEndlessLevel = 5;

// Starts from the stored state, so that what is kept there comes through, and then writes over it
// whatever can be worked out from the request, the game and the plays. Nothing is saved here.
wire::RequestGameDetail_S2C GetDetail(Call& call, const wire::RequestGameDetail_C2S& request) {
  World& world = call.server.world;
  const Game& game = world.games.Of(request.game_id());
  const std::vector<Grade> grades = world.games.GradesOf(game);
  const auto plays = world.PlaysOf(call.user, 0, World::Today());

  auto reply = call.Load<wire::RequestGameDetail_S2C>(std::to_string(game.id));
  // A game without a stored level counts as level 1, which keeps the lowest grade within reach.
  const int reached = std::max(1, reply.history_max_level());
  reply.set_game_id(game.id);
  reply.set_game_mode(request.game_mode());
  reply.set_game_type(request.game_type());
  reply.set_history_max_level(reached);
  reply.set_game_level(world.NextLevel(call.user, game, request.game_mode(), request.train_id()));
  // The endless mode has no grades to choose from, so its list stays empty.
  for (const Grade& grade : request.game_mode() == wire::UN_LIMIT ? std::vector<Grade>() : grades) {
    wire::GameHardLevel& hard = *reply.add_hard_levels();
    hard.set_id(grade.id);
    hard.set_min_level(grade.minLevel);
    hard.set_max_level(grade.maxLevel);
    // Where the grade would start. For a grade of levels 4 to 6: having reached 5 gives 5, having
    // reached 8 gives 4 again, and having reached 2 gives 4 too, but then the grade isn't enabled.
    hard.set_current_level(reached > grade.maxLevel ? grade.minLevel
                                                    : std::max(reached, grade.minLevel));
    hard.set_enable(reached >= grade.minLevel);
  }
  // A game with fewer levels opens its endless mode at its last one: with 3 levels the condition
  // is 3, not 5.
  const int condition = std::min(kEndlessLevel, game.LastLevel());
  reply.set_un_limit_unlock_condition(condition);
  reply.set_un_limit_unlock(reached >= condition);

  // Two different measures: the best score is taken from plays in the asked mode, where all ranked
  // modes count as one, while the highest level comes from ranked plays in whatever mode was
  // asked.
  int best = 0, highest = 0;
  for (const Play& play : plays) {
    if (play.game != game.id) continue;
    reply.set_has_play(true);
    if (Play::IsRanked(play.mode)) highest = std::max(highest, play.level);
    if (play.mode == request.game_mode() ||
        (Play::IsRanked(play.mode) && Play::IsRanked(request.game_mode())))
      best = std::max(best, play.score);
    if (play.mode == wire::UN_LIMIT)
      reply.set_last_time_un_limit_difficult(world.games.GradeOf(game, play.level).nameId);
    if (play.mode != wire::BRAIN_ACTIVE) continue;
    // The level is overwritten by each later play in the list, so the last one stays; the score
    // beside it is a maximum.
    reply.set_last_level_in_brain_active(play.level);
    reply.set_last_max_score_in_brain_active(
        std::max(reply.last_max_score_in_brain_active(), play.score));
  }
  reply.set_history_max_score(best);
  // Who has never played it has no grade in it.
  if (highest) highest = std::max({highest, reached, reply.game_level()});
  // With a highest played level of 3, a reached level of 5 and a next level of 6, the grade is
  // that of level 6. Without a ranked play it is 0, although the reached level is at least 1.
  reply.set_history_max_level_grade_id(highest ? world.games.GradeOf(game, highest).id : 0);
  call.Complete(reply);
  return reply;
}

// Loads before it saves, so that the rest of the state survives. The level is held between 1 and
// the last one: in a game of 12 levels, 40 becomes 12 and 0 becomes 1. The reply carries the level
// as stored, which may differ from the one asked for.
wire::ResetGameLevel_S2C SetLevel(Call& call, const wire::ResetGameLevel_C2S& request) {
  const Game& game = call.server.world.games.Of(request.game_id());
  const std::string name = std::to_string(game.id);
  auto state = call.Load<wire::RequestGameDetail_S2C>(name);
  state.set_history_max_level(std::clamp(request.level(), 1, game.LastLevel()));
  call.Save(state, name);
  wire::ResetGameLevel_S2C reply;
  reply.set_game_id(game.id);
  reply.set_level(state.history_max_level());
  return reply;
}

// Uses the number from the request without looking the game up, so the flag is also there for the
// test games, which read it back below.
wire::ReportPlayGameGuide_S2C TutorialSeen(Call& call,
                                           const wire::ReportPlayGameGuide_C2S& request) {
  const std::string name = std::to_string(request.game_id());
  auto state = call.Load<wire::RequestGameDetail_S2C>(name);
  state.set_has_guide(true);
  call.Save(state, name);
  wire::ReportPlayGameGuide_S2C reply;
  reply.set_result(true);
  return reply;
}

// A game of the test channels: the best is the number of rounds that somebody got through.
wire::RequestTestGameDetail_S2C GetTestDetail(Call& call,
                                              const wire::RequestTestGameDetail_C2S& request) {
  // Two messages are stored under the same number: the rounds in one, the tutorial flag in the
  // other.
  const std::string name = std::to_string(request.game_id());
  auto reply = call.Load<wire::RequestTestGameDetail_S2C>(name);
  reply.set_finish_guide(call.Load<wire::RequestGameDetail_S2C>(name).has_guide());
  return reply;
}

void TakeTestRounds(Call& call, const wire::ReportTestGameData_C2S& request) {
  const std::string name = std::to_string(request.game_id());
  auto detail = call.Load<wire::RequestTestGameDetail_S2C>(name);
  // The count of reported rounds is the result, and a shorter play never lowers the best.
  detail.set_history_max_round(std::max(detail.history_max_round(), request.round_data1_size()));
  call.Save(detail, name);
}

const MessageAnswers gamesAnswers{GetDetail, SetLevel, TutorialSeen, GetTestDetail, TakeTestRounds};
}  // namespace
}  // namespace backend
