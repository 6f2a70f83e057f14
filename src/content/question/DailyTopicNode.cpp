/*
 * Shows the question of the day and keeps it up to date. Opening, regaining the focus and the end
 * of the countdown all lead to Refresh, which asks the server; the reply is kept and then shown by
 * RequestDailyQuestionS2C. Init shows a reply kept from today through the same method, so there
 * can be content before the server answers. The question and the older id stored there are what
 * the buttons work with.
 */
#include "content/question/DailyTopicNode.h"

#include <algorithm>

#include "content/question/AnswerPanl.h"
#include "content/question/LastTimeReviewPanl.h"
#include "content/question/SetQuestionPanl.h"
#include "content/question/TopicItem.h"
#include "foundation/EternalGameObject.h"
#include "foundation/Timer.h"
#include "home/LastReply.h"
#include "net/MessageProcessor.h"
#include "ui/PointerListener.h"

EXPOSE(DailyTopicNode, topic, answerTime, bottomBtn, timer, answerBtn, shareBtn, lastTimeReviewBtn,
       setQuestionBtn, answerPanl, setQuestionPanl, lastTimeReviewPanl, content, silence,
       InitSelfAnswerContent, RequestDailyQuestionS2C)

void DailyTopicNode::Init() {
  HOTFIX();
  Node::Init();
  const auto bind = [this](const Ref<SceneObject>& button, auto action) {
    PointerListener::Get(button)->onClick.Add(this, action);
  };
  bind(answerBtn, [this] { answerPanl->OpenDetialPanl(thisDailyQuestion); });
  bind(shareBtn, [this] { TopicView::Share(thisDailyQuestion.id()); });
  bind(lastTimeReviewBtn, [this] { lastTimeReviewPanl->OpenDetialPanl(oldDailyQuestionId); });
  bind(setQuestionBtn, [this] { setQuestionPanl->Open(); });
  answerPanl->saved.Add(this, &DailyTopicNode::InitSelfAnswerContent);
  timer->endAction = Bind(this, &DailyTopicNode::Refresh);
  // The count stood still meanwhile, and there may be another question.
  EternalGameObject::Instance().onApplicationFocusListener.Add(this, [this](bool isFocus) {
    if (isFocus) Refresh();
  });
  wire::RequestDailyQuestion_S2C last;
  if (LastReply::Read(last, LastReply::Age::Today)) RequestDailyQuestionS2C(last);
}

void DailyTopicNode::Open() {
  HOTFIX();
  Node::Open();
  Refresh();
}

void DailyTopicNode::Refresh() {
  silence->Start(this, &DailyTopicNode::Ask, content->ActiveSelf());
}

Pending DailyTopicNode::Ask() {
  return Request<wire::RequestDailyQuestion_S2C>(
      this, wire::RequestDailyQuestion_C2S(), [this](const wire::RequestDailyQuestion_S2C& reply) {
        LastReply::Keep(reply);
        RequestDailyQuestionS2C(reply);
      });
}

void DailyTopicNode::RequestDailyQuestionS2C(const wire::RequestDailyQuestion_S2C& reply) {
  HOTFIX(reply);
  // At the earliest: an answer that is late is not asked for all the time.
  constexpr float kAgain = 30;
  thisDailyQuestion = reply.daily_question();
  oldDailyQuestionId = reply.old_daily_question_id();
  content->SetActive(true);
  silence->End();
  topic->Show(thisDailyQuestion);
  NameAnswerButton();
  // An id of 0 or less means that there is no earlier question to look back on.
  lastTimeReviewBtn->SetActive(oldDailyQuestionId > 0);
  // An answer without content isn't out yet; the countdown and the button to answer depend on this
  // alone.
  const bool isOut = !thisDailyQuestion.answer_content().empty();
  bottomBtn->SetActive(!isOut);
  answerTime->SetActive(!isOut);
  topic->topicItem->SetAlone(!isOut);
  // A reply can come while the last countdown still runs, after a return to the app for instance.
  timer->CloseTimer();
  // The server gives milliseconds: 90000 starts 90 seconds, while 5000 or 0 starts 30. Once the
  // answer is out, no countdown is started.
  if (!isOut)
    timer->StartTime(std::max(kAgain, static_cast<float>(thisDailyQuestion.timer()) / 1000));
}

void DailyTopicNode::InitSelfAnswerContent() {
  HOTFIX();
  topic->selfAnswerItem->LoadSelfAnswerContent(thisDailyQuestion.id());
  NameAnswerButton();
}

void DailyTopicNode::NameAnswerButton() {
  // Goes by whether the item is shown, so LoadSelfAnswerContent must have run before.
  const bool hasAnswer = topic->selfAnswerItem->Host().ActiveSelf();
  answerBtn->GetBelow<Text>()->SetTextId(hasAnswer ? "question.change" : "question.write");
}
