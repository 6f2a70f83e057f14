/*
 * Opens on a question id, asks the server for that question and shows it. The request, the check
 * of the reply and the share link all use questionId, so it is set before anything is asked.
 */
#include "content/question/LastTimeReviewPanl.h"

#include "content/question/TopicItem.h"
#include "net/MessageProcessor.h"
#include "ui/PointerListener.h"

EXPOSE(LastTimeReviewPanl, topic, shareBtn, silence, OpenDetialPanl, RequestQuestionDetailS2C)

void LastTimeReviewPanl::OnStart() {
  PopUp::OnStart();
  PointerListener::Get(shareBtn)->onClick.Add(this, [this] { TopicView::Share(questionId); });
}

void LastTimeReviewPanl::OpenDetialPanl(int lastTimeQuesId) {
  HOTFIX(lastTimeQuesId);
  // Another question is hidden at once; the same one stays on view while it is asked for again.
  if (questionId != lastTimeQuesId) topic->SetActive(false);
  questionId = lastTimeQuesId;
  Open();
  silence->Start(this, &LastTimeReviewPanl::Ask, topic->Host().ActiveSelf());
}

Pending LastTimeReviewPanl::Ask() {
  wire::RequestQuestionDetail_C2S request;
  request.set_id(questionId);
  return Request<wire::RequestQuestionDetail_S2C>(this, request,
                                                  &LastTimeReviewPanl::RequestQuestionDetailS2C);
}

void LastTimeReviewPanl::RequestQuestionDetailS2C(const wire::RequestQuestionDetail_S2C& reply) {
  HOTFIX(reply);
  // A reply for an id that was opened before this one is dropped.
  if (reply.daily_question().id() != questionId) return;
  silence->End();
  topic->SetActive(true);
  topic->Show(reply.daily_question());
}
