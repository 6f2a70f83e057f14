/*
 * Declares a pop-up that fetches one question by its id and shows only the reply that matches it.
 */
#pragma once
#include "net/protocol/content.pb.h"
#include "ui/PopUp.h"
#include "ui/WaitingPage.h"

class TopicView;

// An earlier question with its answer.
class LastTimeReviewPanl : public PopUp {
  COMPONENT(LastTimeReviewPanl, PopUp)
 public:
  Ref<TopicView> topic;
  Ref<SceneObject> shareBtn;
  Ref<WaitingPage> silence;

  void OpenDetialPanl(int lastTimeQuesId);
  void OnStart() override;

 private:
  Pending Ask();
  void RequestQuestionDetailS2C(const wire::RequestQuestionDetail_S2C& reply);
  // 0 until the first opening.
  int questionId = 0;
};
