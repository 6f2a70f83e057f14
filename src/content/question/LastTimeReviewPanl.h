#pragma once
#include "net/protocol/content.pb.h"
#include "ui/PopUp.h"

class TopicView;

// An earlier question with its answer.
class LastTimeReviewPanl : public PopUp {
  COMPONENT(LastTimeReviewPanl, PopUp)
 public:
  Ref<TopicView> topic;
  Ref<SceneObject> shareBtn, waiting, silence, btnAgain;

  void OpenDetialPanl(int lastTimeQuesId);
  void OnStart() override;

 private:
  void Ask();
  void RequestQuestionDetailS2C(const wire::RequestQuestionDetail_S2C& reply);
  int questionId = 0;
};
