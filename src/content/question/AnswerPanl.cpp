#include "content/question/AnswerPanl.h"

#include "content/question/OwnAnswer.h"
#include "content/question/TopicItem.h"
#include "engine/Words.h"
#include "share/RuntimeTool.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(AnswerPanl, topicItemPfb, writeAnswer, postBtn, saved, OpenDetialPanl, Save)

void AnswerPanl::OnStart() {
  PopUp::OnStart();
  writeAnswer->onChanged.Add(this, &AnswerPanl::RefreshButton);
  PointerListener::Get(postBtn)->onClick.Add(this, &AnswerPanl::Save);
  RefreshButton(writeAnswer->GetText());
}

// What was typed and not saved is still there the next time.
void AnswerPanl::OpenDetialPanl(const wire::DailyQuestion& dailyQuestion) {
  HOTFIX(dailyQuestion);
  Open();
  topicItemPfb->InitData(dailyQuestion);
  if (dailyTopicId != dailyQuestion.id())
    writeAnswer->SetText(OwnAnswer::Read(dailyQuestion.id()).value_or(""));
  dailyTopicId = dailyQuestion.id();
}

void AnswerPanl::RefreshButton(const std::string& text) { postBtn->SetInteractable(!text.empty()); }

void AnswerPanl::Save() {
  HOTFIX();
  const std::string& text = writeAnswer->GetText();
  if (Trimmed(text).empty()) return TipManager::Toast("350100180");
  if (RuntimeTool::IsIllicitContent(text)) return;
  OwnAnswer::Save(dailyTopicId, text);
  saved();
  Close();
}
