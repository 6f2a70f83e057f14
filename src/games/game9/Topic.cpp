/*
 * Shows a word on a card, slides the card in and out, and swaps the colours of card and word for
 * Flash. SetColor undoes that swap, so it has to run for each new question.
 */
#include "games/game9/Topic.h"

namespace game9 {

EXPOSE(Topic, card, ProplemTxt, label, SetText, SetColor, Flash)

void Topic::SetText(const std::string& text) {
  HOTFIX(text);
  ProplemTxt->SetText(text);
}

void Topic::SetColor(const engine::Color& ink) {
  HOTFIX(ink);
  ProplemTxt->SetColor(ink);
  card->SetColor({});
  label->Host().SetOpacity(1);
}

// Counted in widths of the parent: 1 waits off to the right, 0 is in view, -1 is gone to the left.
Vec2 Topic::Aside(float boards) const {
  return {boards * Host().Parent()->Width(), Host().Offset().y};
}

void Topic::Await() { Host().SetOffset(Aside(1)); }

Tween Topic::Show() {
  return Tween::Offset(Host(), Aside(0), 0.2f).From(Aside(1)).With(Ease::OutCubic);
}

Tween Topic::Hide() { return Tween::Offset(Host(), Aside(-1), 0.1f).With(Ease::InQuad); }

void Topic::Flash() {
  HOTFIX();
  Tween::Tint(*card, ProplemTxt->GetColor(), 0.1f);
  Tween::Tint(*ProplemTxt, card->GetColor(), 0.1f);
  label->Host().SetOpacity(0);
}

}  // namespace game9
