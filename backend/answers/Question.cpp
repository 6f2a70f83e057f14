// The question of the day: a new one at midnight, its answer at eight in the evening. What users
// propose comes up on the days that follow, under their name.
#include <algorithm>

#include "backend/MessageAnswers.h"
#include "engine/Clock.h"
#include "net/protocol/content.pb.h"

namespace backend {
namespace {

void AddText(google::protobuf::RepeatedPtrField<wire::ArticleContentItem>& to,
             const std::string& textId) {
  wire::ArticleContentItem& block = *to.Add();
  block.set_type(wire::ARTICLE_TYPE_TEXT);
  block.set_data(textId);
}

// Whose question it is; nobody's for those of the house.
void MakeTable(Store& store) {
  store.Run(
      "CREATE TABLE IF NOT EXISTS questions (day INTEGER PRIMARY KEY, user INTEGER,"
      " proposal BLOB)");
}

// All three reading handlers build their questions here, so the rule that holds back the answer
// sits in one place. The day must be at least 1, which the callers see to.
wire::DailyQuestion QuestionOf(Call& call, int day) {
  constexpr int kOwn = 10, kAnswered = 20;
  Store& store = call.server.store;
  MakeTable(store);
  wire::DailyQuestion question;
  question.set_id(day);  // they are numbered by their day
  question.set_create_time(World::TimeOf(day, 0));
  question.set_review_count(0);
  // In milliseconds, and negative once the evening has come. At seven it is 3600000 and the answer
  // waits; at nine the app gets a timer of 0 and the answer with it, as for every past day.
  const int64_t left = World::TimeOf(day, kAnswered) - engine::Clock::UnixMillis();
  question.set_timer(std::max<int64_t>(left, 0));
  const bool isOut = left <= 0;
  const auto rows = store.Run("SELECT user, proposal FROM questions WHERE day = ?", {int64_t{day}});
  if (rows.empty()) {
    // The house's questions come round every ten days: day 29 gives "question.10", day 30
    // "question.1".
    const std::string id = "question." + std::to_string(day % kOwn + 1);
    AddText(*question.mutable_items(), id);
    if (isOut) AddText(*question.mutable_answer_content(), id + ".answer");
    return question;
  }
  wire::PostDailyQuestion_C2S proposal;
  // The blob is the whole request as Propose has stored it, so question and answer come out of the
  // same message.
  proposal.ParseFromString(std::get<std::string>(rows[0][1]));
  *question.mutable_items() = proposal.questions();
  if (isOut) *question.mutable_answer_content() = proposal.answers();
  question.set_nick_name(call.server.accounts.Info(std::get<int64_t>(rows[0][0])).nick());
  return question;
}

wire::RequestDailyQuestion_S2C GetTodaysQuestion(Call& call,
                                                 const wire::RequestDailyQuestion_C2S&) {
  wire::RequestDailyQuestion_S2C reply;
  *reply.mutable_daily_question() = QuestionOf(call, World::Today());
  reply.set_old_daily_question_id(World::Today() - 1);
  return reply;
}

wire::RequestQuestionDetail_S2C GetOne(Call& call, const wire::RequestQuestionDetail_C2S& request) {
  // Today's may be asked for, still without its answer before the evening. Later days are refused,
  // or proposals waiting their turn could be read early.
  if (request.id() < 1 || request.id() > World::Today()) throw Refusal{wire::ERROR_PARAM};
  wire::RequestQuestionDetail_S2C reply;
  *reply.mutable_daily_question() = QuestionOf(call, request.id());
  return reply;
}

wire::RequestQuestionList_S2C GetList(Call& call, const wire::RequestQuestionList_C2S& request) {
  wire::RequestQuestionList_S2C reply;
  // Page 1 begins with yesterday, and a page below 1 counts as 1. If today is 30, page 2 of 10
  // begins at 30 - 1 - 10 = 19 and ends at 10.
  const int newest = World::Today() - 1 - (std::max(1, request.page()) - 1) * request.page_count();
  // Day 1 is the oldest, so the last page may be short and those after it empty.
  for (int i = 0; i < request.page_count() && newest - i > 0; ++i)
    *reply.add_daily_questions() = QuestionOf(call, newest - i);
  return reply;
}

void Propose(Call& call, const wire::PostDailyQuestion_C2S& request) {
  if (request.questions().empty() || request.answers().empty()) throw Refusal{wire::ERROR_PARAM};
  Store& store = call.server.store;
  MakeTable(store);
  // Who has heard no answer asks again.
  const std::string proposal = request.SerializeAsString();
  // The same bytes from the same user are stored once, yet the repeat also hears of success. A new
  // proposal takes the day after today or after the last one taken: on day 30 that is 31, or 34 if
  // 33 is taken. IFNULL covers the empty table, where MAX(day) is null.
  if (store.Run("SELECT 1 FROM questions WHERE user = ? AND proposal = ?", {call.user, proposal})
          .empty())
    store.Run("INSERT INTO questions SELECT MAX(?, IFNULL(MAX(day), 0)) + 1, ?, ? FROM questions",
              {int64_t{World::Today()}, call.user, proposal});
  call.SendSuccess(wire::POST_DAILY_QUESTION_C2S);
}

const MessageAnswers questionAnswers{GetTodaysQuestion, GetOne, GetList, Propose};
}  // namespace
}  // namespace backend
