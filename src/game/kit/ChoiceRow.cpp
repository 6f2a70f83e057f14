/*
 * Makes a row of choices, or takes over those that a template already holds, and keeps them in
 * order so that an index names each. `Add` ties both kinds to the same tap handler. Which one is
 * chosen isn't stored: `Chosen` reads it from the lights.
 */
#include "game/kit/ChoiceRow.h"

#include <algorithm>

#include "engine/template/Template.h"
#include "game/kit/FitText.h"

EXPOSE(Choice, light, label, litLabel, icon, litIcon, sign, words)
EXPOSE(ChoiceRow, spacing, columns, rowHeight, choice, Choose, Chosen)

void Choice::OnWake() {
  // A template that leaves these empty keeps the picture and text it already has.
  if (!sign.empty())
    for (const Optional<Image>& image : {icon, litIcon}) image->SetSprite(sign);
  if (!words.empty())
    for (const Optional<Text>& text : {label, litLabel}) text->SetTextId(words);
}

void Choice::Show(std::string_view text) {
  constexpr float kMargin = 16;
  for (const Optional<Text>& shown : {label, litLabel})
    if (shown) ShowFitted(*shown, text, shown->FontSize(), Host().Width() - 2 * kMargin);
}

void Choice::SetFontSize(float size) {
  for (const Optional<Text>& shown : {label, litLabel})
    if (shown) shown->SetFontSize(size);
}

void ChoiceRow::OnWake() {
  for (Choice* made : Host().GetAllBelow<Choice>()) Add(*made);
}

void ChoiceRow::Add(Choice& made) {
  const int index = Count();
  choices_.emplace_back(&made);
  // The index is fixed here, so choices may only be added at the end or replaced all together. The
  // light changes first: `onChoose` already finds the new one in `Chosen()`.
  made.onTap = [this, index](GamePiece&) {
    Choose(index);
    if (onChoose) onChoose(index);
  };
}

void ChoiceRow::Offer(const std::vector<std::string>& words) {
  for (const auto& old : choices_) old->Host().Destroy();
  choices_.clear();
  const int inRow = columns ? columns : static_cast<int>(words.size());
  const Rect room = Host().LocalRect();
  const float high = rowHeight ? rowHeight : room.height;
  // One spacing is added because n choices have only n - 1 gaps: three in a room of 1000 with
  // spacing 17 are 1017 / 3 - 17 = 322 wide.
  const float width = (room.width + spacing) / static_cast<float>(inRow) - spacing;
  float size = 1000;
  for (const std::string& text : words) {
    const int row = Count() / inRow, column = Count() % inRow;
    SceneObject* made = Template::Create(choice, &Host());
    if (!made) throw std::runtime_error("there is no " + choice);
    made->SetSize({width, high});
    made->SetPosition({room.x + width / 2 + (width + spacing) * static_cast<float>(column),
                       room.Top() - high / 2 - (high + spacing) * static_cast<float>(row)});
    Add(*made->Get<Choice>());
    choices_.back()->Show(text);
    if (const auto& label = choices_.back()->label) size = std::min(size, label->FontSize());
  }
  // The smallest fitted size is known only after all words were shown, hence a second pass.
  for (const auto& one : choices_) one->SetFontSize(size);
}

void ChoiceRow::Choose(int index) {
  if (index >= 0)
    At(index).light->SetOn(true);
  else if (Toggle* lit = Current())
    lit->SetOn(false);
}

int ChoiceRow::Chosen() const {
  const auto isLit = [](const Ref<Choice>& one) { return one->light->IsOn(); };
  const auto found = std::find_if(choices_.begin(), choices_.end(), isLit);
  return found == choices_.end() ? -1 : static_cast<int>(found - choices_.begin());
}
