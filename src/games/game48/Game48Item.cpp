#include "games/game48/Game48Item.h"

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"

namespace game48 {

EXPOSE(Game48Item, glass, back, head, brow, eye, nose, mouth, hir, decorate, people, left, right,
       box, peopleName, Show, SetCurtains, Wave, TellName)
EXPOSE(Game48Name, label)

void Game48Item::Show(const Game48ItemModel& model) {
  HOTFIX(model);
  const Person& person = model.person;
  // Pictures count from 0 and sprites from 1, so picture 0 of "brow" is the sprite "brow1".
  const auto show = [&](const Ref<Image>& image, const char* name, int picture) {
    image->SetSprite(Game().GetSpriteByDefaultAB(name + std::to_string(picture + 1)));
  };
  const auto of = [&](Features feature) { return person.face[static_cast<size_t>(feature)]; };
  // The hair behind the head and the hair in front share one picture number, so they match.
  show(back, "back", of(Features::HIR));
  show(head, "head", of(Features::HEAD));
  show(brow, "brow", of(Features::BROW));
  show(eye, "eye", of(Features::EYE));
  show(nose, "nose", of(Features::NOSE));
  show(mouth, "mouth", of(Features::MOUTH));
  show(hir, "hair", of(Features::HIR));
  decorate->SetActive(person.accessory >= 0);
  if (person.accessory >= 0) show(decorate, "extra", person.accessory);

  name_ = person.Name();
  Write(model.isNameShown ? name_ : "???");
  SetCurtains(false, 0);
}

void Game48Item::Write(const std::string& name) {
  constexpr float kRoom = 268;
  peopleName->SetText(name);
  const float width = peopleName->PreferredWidth();
  // A name 335 wide gets 268 / 335 = 0.8 of its font size.
  if (width > kRoom) peopleName->SetFontSize(peopleName->FontSize() * kRoom / width);
}

void Game48Item::TellName() {
  constexpr float kHalf = 0.08f;
  // The name changes while the plate has no width, so the swap isn't seen.
  Tween::Scale(*box, {1, 0}, kHalf)
      .Then(Bind(this, [this] { Write(name_); }))
      .Then(Tween::Scale(*box, 1, kHalf).With(Ease::OutBack));
}

void Game48Item::SetCurtains(bool isOpen, float seconds) {
  const Vec2 scale{isOpen ? 0.16f : 1, 1};
  for (const Ref<SceneObject>& curtain : {left, right})
    if (seconds > 0)
      Tween::Scale(*curtain, scale, seconds).With(Ease::InOutQuad);
    else
      curtain->SetScale(scale);
}

void Game48Item::Wave() {
  Tween::Angles(*people, {0, 0, 8}, 0.1f)
      .PingPong(1)
      .Then(Tween::Angles(*people, {0, 0, -8}, 0.1f).PingPong(1));
}

}  // namespace game48
