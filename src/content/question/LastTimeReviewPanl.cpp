#include "content/question/LastTimeReviewPanl.h"

#include "content/question/TopicItem.h"
#include "net/MessageProcessor.h"
#include "ui/PointerListener.h"

EXPOSE(LastTimeReviewPanl, topic, shareBtn, waiting, silence, btnAgain, OpenDetialPanl)

void LastTimeReviewPanl::OnStart() {
  PopUp::OnStart();
  PointerListener::Get(shareBtn)->onClick.Add(this, [this] { TopicView::Share(questionId); });
  PointerListener::Get(btnAgain)->onClick.Add(this, &LastTimeReviewPanl::Ask);
}

void LastTimeReviewPanl::OpenDetialPanl(int lastTimeQuesId) {
  HOTFIX(lastTimeQuesId);
  if (questionId != lastTimeQuesId) topic->SetActive(false);
  questionId = lastTimeQuesId;
  Open();
  Ask();
}

void LastTimeReviewPanl::Ask() {
  silence->SetActive(false);
  waiting->SetActive(!topic->Host().ActiveSelf());
  wire::RequestQuestionDetail_C2S request;
  request.set_id(questionId);
  Request<wire::RequestQuestionDetail_S2C>(this, request,
                                           &LastTimeReviewPanl::RequestQuestionDetailS2C, [this] {
                                             silence->SetActive(waiting->ActiveSelf());
                                             waiting->SetActive(false);
                                           });
}

void LastTimeReviewPanl::RequestQuestionDetailS2C(const wire::RequestQuestionDetail_S2C& reply) {
  HOTFIX(reply);
  if (reply.daily_question().id() != questionId) return;
  waiting->SetActive(false);
  silence->SetActive(false);
  topic->SetActive(true);
  topic->Show(reply.daily_question());
}
