// What the app asks right after it has logged in, and what any page may report at any time. Lists
// of things that no feature makes yet are empty.
#include <algorithm>

#include "backend/MessageAnswers.h"
#include "engine/Clock.h"
#include "net/protocol/evaluation.pb.h"
#include "net/protocol/games.pb.h"
#include "net/protocol/social.pb.h"
#include "net/protocol/training.pb.h"

namespace backend {
namespace {
wire::SignInfo_S2C SignInfo(Call& call, const wire::SignInfo_C2S&) {
  Store& store = call.server.store;
  store.Run(
      "CREATE TABLE IF NOT EXISTS visits (user INTEGER, day INTEGER, PRIMARY KEY (user, day))"
      " WITHOUT ROWID");
  const int day = World::Today();
  const auto rows =
      store.Run("INSERT OR IGNORE INTO visits VALUES (?, ?) RETURNING day", {call.user, day});
  wire::SignInfo_S2C reply;
  reply.set_today_first_start(!rows.empty());
  return reply;
}

// "1,0,0,0" for each option of a question in the app's questionnaire; empty where it wasn't asked.
std::string AnswerTo(const wire::ReportAnswers_C2S& answers, int question) {
  const auto found = std::ranges::find(answers.answers(), question, &wire::Answer::question_id);
  return found == answers.answers().end() ? "" : found->answer();
}

// Until somebody chooses a time, it is the one that they said suits them, every day.
wire::GetTrainingReminder_S2C GetReminder(Call& call, const wire::GetTrainingReminder_C2S&) {
  constexpr int kWhenToTrain = 11;
  constexpr const char* kTimes[] = {"07:30", "12:30", "18:00", "21:30"};
  auto reply = call.Load<wire::GetTrainingReminder_S2C>();
  if (!reply.time().empty()) return reply;
  for (int day = 0; day < 7; ++day) reply.add_days(day);
  const size_t chosen = AnswerTo(call.Load<wire::ReportAnswers_C2S>(), kWhenToTrain).find('1') / 2;
  reply.set_time(chosen < std::size(kTimes) ? kTimes[chosen] : "19:30");
  return reply;
}

wire::ChangeTrainingReminder_S2C ChangeReminder(Call& call,
                                                const wire::ChangeTrainingReminder_C2S& request) {
  wire::GetTrainingReminder_S2C reminder;
  *reminder.mutable_days() = request.days();
  reminder.set_time(request.time());
  reminder.set_is_reminder(request.is_reminder());
  call.Save(reminder);
  wire::ChangeTrainingReminder_S2C reply;
  reply.set_is_success(true);
  return reply;
}

void FinishGuides(Call& call, const wire::NoviceGuideFinish_C2S& request) {
  auto finished = call.Load<wire::NoviceGuideFinish_C2S>();
  finished.MergeFrom(request);
  call.Save(finished);
}

wire::NoviceGuideIsPlay_S2C AskGuides(Call& call, const wire::NoviceGuideIsPlay_C2S& request) {
  const auto finished = call.Load<wire::NoviceGuideFinish_C2S>();
  wire::NoviceGuideIsPlay_S2C reply;
  for (const int guide : request.guid()) {
    const bool isFinished = std::ranges::find(finished.guid(), guide) != finished.guid().end();
    (isFinished ? reply.mutable_finish_play_guides() : reply.mutable_un_play_guides())->Add(guide);
  }
  return reply;
}

wire::RequestQuestions_S2C GetQuestions(Call& call, const wire::RequestQuestions_C2S&) {
  wire::RequestQuestions_S2C reply;
  reply.set_is_survey(call.server.accounts.Info(call.user).survey());
  return reply;
}

// What somebody would like to train is their first target, at the lowest strength.
void SetFirstTarget(Call& call, const wire::ReportAnswers_C2S& request) {
  constexpr int kWhichAbilities = 10;  // in the app's questionnaire
  const std::string answer = AnswerTo(request, kWhichAbilities);
  wire::ReportUserAttention_C2S target;
  target.set_train_strength_enum(wire::TRAIN_STRENGTH_ENUM_LOW);
  // An ability each, in their usual order.
  for (size_t i = 0; i < std::size(World::kAbilities) && 2 * i < answer.size(); ++i)
    if (answer[2 * i] == '1') target.add_type(World::kAbilities[i]);
  if (target.type_size() == 2) call.Save(target);
}

wire::ReportAnswers_S2C TakeAnswers(Call& call, const wire::ReportAnswers_C2S& request) {
  call.Save(request);
  SetFirstTarget(call, request);
  wire::UserInfo info = call.server.accounts.Info(call.user);
  info.set_survey(true);
  call.server.accounts.SaveInfo(call.user, info);
  wire::ReportAnswers_S2C reply;
  reply.set_is_success(true);
  return reply;
}

void SharePicture(Call&, const wire::SharePicStore_C2S&) {}
void Track(Call&, const wire::PlayerTrack_C2S&) {}

const MessageAnswers firstRequestsAnswers{SignInfo,     GetReminder,  ChangeReminder,
                                          FinishGuides, AskGuides,    GetQuestions,
                                          TakeAnswers,  SharePicture, Track};
}  // namespace
}  // namespace backend
