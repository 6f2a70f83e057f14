#pragma once
#include "net/protocol/content.pb.h"
#include "ui/Node.h"
#include "ui/WaitingPage.h"

class AnswerPanl;
class LastTimeReviewPanl;
class SetQuestionPanl;
class Timer;
class TopicView;

// The question of the day: what the user thinks about it, the time until the answer is out, and
// then the answer. From here lead ways to yesterday's question and to a question of one's own.
class DailyTopicNode : public Node {
  COMPONENT(DailyTopicNode, Node)
 public:
  Ref<TopicView> topic;
  // While the answer isn't out: the time until then, and the button to answer.
  Ref<SceneObject> answerTime, bottomBtn;
  Ref<Timer> timer;
  Ref<SceneObject> answerBtn, shareBtn, lastTimeReviewBtn, setQuestionBtn;
  Ref<AnswerPanl> answerPanl;
  Ref<SetQuestionPanl> setQuestionPanl;
  Ref<LastTimeReviewPanl> lastTimeReviewPanl;
  // Until there is a question.
  Ref<SceneObject> content;
  Ref<WaitingPage> silence;

  void Init() override;
  void Open() override;
  bool KeepsRestReminder() const override { return true; }
  void InitSelfAnswerContent();

 private:
  void Refresh();
  Pending Ask();
  void NameAnswerButton();
  void RequestDailyQuestionS2C(const wire::RequestDailyQuestion_S2C& reply);

  wire::DailyQuestion thisDailyQuestion;
  int oldDailyQuestionId = -1;
};
