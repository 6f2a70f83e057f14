/*
 * Recounts the room in a field whenever it changes, and warns with a toast when a text that is too
 * long is finished.
 */
#include "content/question/WordsLeft.h"

#include <algorithm>

#include "engine/template/Styles.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "ui/TipManager.h"

EXPOSE(WordsLeft, field, most, tooLong)

void WordsLeft::OnStart() {
  field->onChanged.Add(this, &WordsLeft::Refresh);
  field->onDone.Add(this, [this] {
    if (most > 0 && Left() < 0) TipManager::Toast(tooLong);
  });
  Refresh();
}

// With most at 10 there are 20 widths; three Chinese characters and four Latin letters leave 10.
// Below 0 the text is too long.
int WordsLeft::Left() const { return 2 * most - MiscUtils::GetStringLengthByGBK(field->GetText()); }

void WordsLeft::Refresh() {
  const int left = most > 0 ? Left() / Written::CharacterWidth() : field->Room();
  Get<Text>()->SetText(MultilingualManager::Format("462700140", std::max(0, left)));
  Get<Text>()->SetColor(Styles::ColorOf(most > 0 && Left() < 0 ? "wrongText" : "soft"));
}
