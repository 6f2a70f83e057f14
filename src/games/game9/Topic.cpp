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

Tween Topic::Show() {
  return Tween::Angles(Host(), {0, 0, 0}, 0.18f).From(Vec3{0, 90, 0}).With(Ease::OutBack);
}

Tween Topic::Hide() { return Tween::Angles(Host(), {0, 90, 0}, 0.1f).With(Ease::InQuad); }

void Topic::Flash() {
  HOTFIX();
  Tween::Tint(*card, ProplemTxt->GetColor(), 0.1f);
  Tween::Tint(*ProplemTxt, card->GetColor(), 0.1f);
  label->Host().SetOpacity(0);
}

}  // namespace game9
