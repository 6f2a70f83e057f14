/*
 * Edits the user's own answer to one question and stores it through OwnAnswer. Opening loads the
 * saved answer and then attaches the draft of that question; saving stores the text, drops the
 * draft, tells the listeners and closes.
 */
#include "content/question/AnswerPanl.h"

#include "account/Draft.h"
#include "content/question/OwnAnswer.h"
#include "content/question/TopicItem.h"
#include "engine/Words.h"
#include "share/RuntimeTool.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(AnswerPanl, topicItemPfb, writeAnswer, postBtn, saved, OpenDetialPanl, Save)

namespace {
std::string PurposeOf(int topicId) { return "ownAnswer." + std::to_string(topicId); }
}  // namespace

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
  // Takes over the new id and compares the old one: 7 after 7 leaves the field alone, 8 after 7
  // reloads it.
  if (std::exchange(dailyTopicId, dailyQuestion.id()) == dailyQuestion.id()) return;
  // Let go before SetText, or the new question's text would go into the old one's draft.
  Draft::Leave(*writeAnswer);
  writeAnswer->SetText(OwnAnswer::Read(dailyTopicId).value_or(""));
  Draft::Keep(*writeAnswer, PurposeOf(dailyTopicId));
}

void AnswerPanl::RefreshButton(const std::string& text) { postBtn->SetInteractable(!text.empty()); }

void AnswerPanl::Save() {
  HOTFIX();
  const std::string& text = writeAnswer->GetText();
  // The button only asks for some text, so blanks alone get this far.
  if (Trimmed(text).empty()) return TipManager::Toast("350100180");
  if (RuntimeTool::IsIllicitContent(text)) return;
  OwnAnswer::Save(dailyTopicId, text);
  Draft::Forget(PurposeOf(dailyTopicId));
  saved();
  Close();
}
