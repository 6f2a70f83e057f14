// Feedback, which somebody answers within a minute, and what a user has written so far.
#include <algorithm>

#include "backend/Loop.h"
#include "backend/MessageAnswers.h"
#include "backend/Messages.h"
#include "engine/Clock.h"
#include "net/protocol/social.pb.h"

namespace backend {
namespace {

constexpr int kSecondsToAnswer = 60;

// By the time at which it was written.
std::string TopicOf(int64_t time) { return "feedback " + std::to_string(time); }

void Answer(Server& server, int64_t user, int64_t time) {
  wire::SystemMessageDetail_S2C answer;
  answer.mutable_system_message()->set_system_message_type(wire::CUSTOMER_SERVICE_REPLY);
  wire::ArticleContentItem& text = *answer.add_content();
  text.set_type(wire::ARTICLE_TYPE_TEXT);
  text.set_data("feedback.thanks");
  const std::string written =
      server.store.Load<wire::Feedback_C2S>(user, std::to_string(time)).feedback_content();
  answer.set_history_feedback(written);
  // The user's own words tell answers apart, unless they would be taken for a text of the app.
  answer.mutable_system_message()->set_title(
      written.find("<L>") == written.npos ? written : "<L>feedback.answered</L>");
  Messages(server).Post(user, answer, TopicOf(time));
}

// Kept for whoever is signed in, whatever the request says.
wire::Feedback_S2C TakeFeedback(Call& call, const wire::Feedback_C2S& request) {
  const int64_t now = engine::Clock::UnixMillis();
  call.server.store.Run("CREATE TABLE IF NOT EXISTS feedback (user INTEGER, time INTEGER)");
  call.server.store.Run("INSERT INTO feedback VALUES (?, ?)", {call.user, now});
  call.Save(request, std::to_string(now));
  call.server.loop.After(kSecondsToAnswer, [&server = call.server, user = call.user, now] {
    Answer(server, user, now);
  });
  wire::Feedback_S2C reply;
  reply.set_is_success(true);
  return reply;
}

// The newest first.
wire::RequestFeedbackHistory_S2C GetFeedback(Call& call,
                                             const wire::RequestFeedbackHistory_C2S& request) {
  Store& store = call.server.store;
  wire::RequestFeedbackHistory_S2C reply;
  reply.set_page(request.page());
  store.Run("CREATE TABLE IF NOT EXISTS feedback (user INTEGER, time INTEGER)");
  const int64_t count = std::clamp(request.page_count(), 1, 100);
  const auto rows =
      store.Run("SELECT time FROM feedback WHERE user = ? ORDER BY time DESC LIMIT ? OFFSET ?",
                {call.user, count, count * (std::max(request.page(), 1) - 1)});
  for (const auto& row : rows) {
    const int64_t time = std::get<int64_t>(row[0]);
    // A back end that was closed meanwhile has answered nothing.
    if (time + kSecondsToAnswer * 1000 < engine::Clock::UnixMillis())
      Answer(call.server, call.user, time);
    const auto written = call.Load<wire::Feedback_C2S>(std::to_string(time));
    wire::FeedbackAnswer& entry = *reply.add_feedback_answer();
    wire::FeedbackInfo& question = *entry.mutable_question();
    question.set_user_id(std::to_string(call.user));
    question.set_feedback_content(written.feedback_content());
    question.set_contact_info(written.contact_info());
    question.set_app_version(written.app_version());
    *question.mutable_image_urls() = written.image_urls();
    question.set_send_time(time);
    if (const auto answer = Messages(call.server).FindAbout(call.user, TopicOf(time)))
      *entry.mutable_answer() = answer->system_message();
  }
  return reply;
}

const MessageAnswers supportAnswers{TakeFeedback, GetFeedback};
}  // namespace
}  // namespace backend
