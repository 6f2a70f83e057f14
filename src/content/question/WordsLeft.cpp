#include "content/question/WordsLeft.h"

#include "foundation/MultilingualManager.h"

EXPOSE(WordsLeft, field)

void WordsLeft::OnStart() {
  field->onChanged.Add(this, &WordsLeft::Refresh);
  Refresh();
}

void WordsLeft::Refresh() {
  Get<Text>()->SetText(MultilingualManager::Format("462700140", field->Room(), field->Limit()));
}
