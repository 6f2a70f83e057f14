#include "game/kit/ChoiceRow.h"

#include <algorithm>

#include "engine/template/Template.h"

EXPOSE(Choice, light, label, litLabel, icon, litIcon, sign, words)
EXPOSE(ChoiceRow, spacing, choice, Choose, Chosen)

void Choice::OnWake() {
  if (!sign.empty())
    for (const Optional<Image>& image : {icon, litIcon}) image->SetSprite(sign);
  if (!words.empty())
    for (const Optional<Text>& text : {label, litLabel}) text->SetTextId(words);
}

void Choice::Show(std::string_view text) {
  constexpr float kMargin = 16;
  for (const Optional<Text>& shown : {label, litLabel}) {
    if (!shown) continue;
    shown->SetText(text);
    const float room = Host().Width() - 2 * kMargin, width = shown->PreferredWidth();
    if (width > room) shown->SetFontSize(shown->FontSize() * room / width);
  }
}

void ChoiceRow::OnWake() {
  for (Choice* made : Host().GetAllBelow<Choice>()) Add(*made);
}

void ChoiceRow::Add(Choice& made) {
  const int index = Count();
  choices_.emplace_back(&made);
  made.onTap = [this, index](GamePiece&) {
    Choose(index);
    if (onChoose) onChoose(index);
  };
}

void ChoiceRow::Offer(const std::vector<std::string>& words) {
  for (const auto& old : choices_) old->Host().Destroy();
  choices_.clear();
  const auto count = static_cast<float>(words.size());
  const Rect room = Host().LocalRect();
  const float width = (room.width - spacing * (count - 1)) / count;
  for (const std::string& text : words) {
    SceneObject* made = Template::Create(choice, &Host());
    made->SetSize({width, room.height});
    const float left = (width + spacing) * static_cast<float>(Count());
    made->SetPosition({room.x + left + width / 2, room.Center().y});
    Add(*made->Get<Choice>());
    choices_.back()->Show(text);
  }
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
