// The deep evaluation: its record becomes the user's report, which can be taken again twice.
#include <algorithm>

#include "backend/MessageAnswers.h"
#include "backend/World.h"
#include "net/protocol/evaluation.pb.h"

namespace backend {
namespace {

constexpr int kMostTimesAgain = 2;

// With so many the result is compared.
int PeopleIn(Call& call) { return static_cast<int>(call.server.world.Everybody().size()); }

// One for each of the weakest abilities.
void SuggestGames(Call& call, wire::DepthEvaluationReport& report) {
  constexpr int kGames = 4;
  std::vector<wire::BrainReport> abilities(report.brain_reports().begin(),
                                           report.brain_reports().end());
  std::ranges::stable_sort(abilities, {}, &wire::BrainReport::brain_score);
  for (const wire::BrainReport& ability : abilities) {
    const auto& games = call.server.world.games.All();
    const auto game = std::ranges::find_if(games, [&ability](const Game& each) {
      return each.ability == ability.brain_type() && !each.isRest && !each.challenge.empty();
    });
    if (game != games.end() && report.suggest_game_id_list_size() < kGames)
      report.add_suggest_game_id_list(game->id);
  }
}

// On which day everybody was evaluated last: the record carries no time.
void MakeDays(Store& store) {
  store.Run("CREATE TABLE IF NOT EXISTS evaluations (user INTEGER PRIMARY KEY, day INTEGER)");
}

wire::RequestDepthEvaluationReport_S2C GetReport(Call& call,
                                                 const wire::RequestDepthEvaluationReport_C2S&) {
  auto status = call.Load<wire::RequestDepthEvaluationReport_S2C>();
  if (status.has_report()) status.mutable_report()->set_num_of_people(PeopleIn(call));
  return status;
}

wire::ReportDepthEvaluation_S2C TakeRecord(Call& call,
                                           const wire::ReportDepthEvaluation_C2S& record) {
  auto status = call.Load<wire::RequestDepthEvaluationReport_S2C>();
  const auto known = call.Load<wire::ReportDepthEvaluation_C2S>();
  // An app that has heard nothing sends it again.
  if (!status.has_report() || known.SerializeAsString() != record.SerializeAsString()) {
    const int times = status.has_report() ? status.update_times() + 1 : 0;
    if (times > kMostTimesAgain) throw Refusal{wire::ERROR_DEPTH_EVALUATION_CAN_NOT_UPDATE};
    status.Clear();
    status.set_update_times(times);
    status.set_is_sync(false);
    wire::DepthEvaluationReport& report = *status.mutable_report();
    *report.mutable_brain_reports() = record.game_score();
    report.set_beyond_percent(record.beyond_percent());
    report.set_suggest_cycle(record.suggest_cycle());
    report.set_age(record.age());
    report.set_grade(record.grade());
    report.set_test_time(record.test_time());
    report.set_accuracy(record.accuracy());
    report.set_predict_beyond_percent(record.predict_beyond_percent());
    report.set_result_score(record.result_score());
    report.set_num_of_people(PeopleIn(call));
    SuggestGames(call, report);
    // The profile knows what somebody has said here.
    if (const int job = std::atoi(record.job_language_id().c_str())) {
      wire::UserInfo info = call.server.accounts.Info(call.user);
      info.set_job(job);
      call.server.accounts.SaveInfo(call.user, info);
    }
    MakeDays(call.server.store);
    call.server.store.Run("INSERT OR REPLACE INTO evaluations VALUES (?, ?)",
                          {call.user, int64_t{World::Today()}});
    call.Save(record);
    call.Save(status);
  }
  wire::ReportDepthEvaluation_S2C reply;
  *reply.mutable_report() = status.report();
  reply.set_update_times(status.update_times());
  reply.set_is_sync(status.is_sync());
  return reply;
}

// The games of the evaluation, one for each ability, count like plays of its day, whenever the user
// asks for that. The warm-ups, which stand before them, don't.
wire::SyncDepthEvaluation_S2C Synchronise(Call& call, const wire::SyncDepthEvaluation_C2S&) {
  auto status = call.Load<wire::RequestDepthEvaluationReport_S2C>();
  wire::SyncDepthEvaluation_S2C reply;
  reply.set_result(status.has_report());
  if (!status.has_report() || status.is_sync()) return reply;
  const auto record = call.Load<wire::ReportDepthEvaluation_C2S>();
  MakeDays(call.server.store);
  const auto days =
      call.server.store.Run("SELECT day FROM evaluations WHERE user = ?", {call.user});
  // Today at the latest: the clock may have been set back since, or its owner flown west.
  const int today = World::Today();
  const int day =
      days.empty() ? today : std::min(today, static_cast<int>(std::get<int64_t>(days[0][0])));
  const auto games = NumbersIn(record.g_questions()), scores = NumbersIn(record.g_score()),
             targets = NumbersIn(record.g_level_score()), times = NumbersIn(record.g_time());
  const size_t count = std::min({games.size(), scores.size(), targets.size(), times.size()});
  for (size_t i = count - std::min(count, std::size(World::kAbilities)); i < count; ++i)
    call.server.world.Add({.user = call.user,
                           .day = day,
                           .game = games[i],
                           .mode = wire::DEPTH_EVALUATION,
                           .score = scores[i],
                           .seconds = times[i],
                           .isWon = scores[i] >= targets[i],
                           .share = Play::ShareOf(scores[i], targets[i])});
  status.set_is_sync(true);
  call.Save(status);
  return reply;
}

const MessageAnswers evaluationAnswers{GetReport, TakeRecord, Synchronise};

}  // namespace
}  // namespace backend
