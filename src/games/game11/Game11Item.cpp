/*
 * Shows one balloon or prize and plays its ways to go. Show fills it, Hit counts touches, and
 * Burst, TurnAway and Leave each end in GoAfter, which stops further taps at once but destroys the
 * host later. Until then its peg stays hidden.
 */
#include "games/game11/Game11Item.h"

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"

namespace game11 {

EXPOSE(Game11Item, icon, boom, bits, touchesTxt, halo, place, currentClickCount)

void Game11Item::Show(const Entity& shown) {
  entity = shown;
  icon->SetSprite(Game().GetSpriteByDefaultAB(entity.picture));
  touchesTxt->SetActive(entity.clickCount > 1);
  touchesTxt->SetText(std::to_string(entity.clickCount));
  Tween::Scale(icon->Host(), 1, 0.18f).From(0.3f).With(Ease::OutBack);
}

void Game11Item::HangOn(SceneObject& free) {
  peg = &free;
  peg->SetOpacity(0);
}

void Game11Item::OnDestroy() {
  // The peg comes back however the item ends, also when the field is cleared.
  if (peg) peg->SetOpacity(1);
}

void Game11Item::Hit() {
  ++currentClickCount;
  touchesTxt->SetText(std::to_string(entity.clickCount - currentClickCount));
  // It swells with every touch.
  const float size = 1 + 0.1f * static_cast<float>(currentClickCount);
  // After two touches the size is 1.2: it is squeezed to about 1.06 and springs back.
  Tween::Scale(icon->Host(), size * 0.88f, 0.04f).Then(Tween::Scale(icon->Host(), size, 0.1f));
}

void Game11Item::GoAfter(float seconds) {
  // An empty onTap is what IsJudged goes by, so this also tells the game that the item is settled.
  onTap = nullptr;
  constexpr float kFading = 0.1f;
  // The fade ends right at the given time: for 0.4 s it waits 0.3 and fades for 0.1. Times below
  // 0.1 would make the delay negative.
  Tween::Opacity(Host(), 0, kFading).Delay(seconds - kFading).Then(Bind(this, [this] {
    Host().Destroy();
  }));
}

void Game11Item::Burst() {
  icon->SetActive(false);
  for (const auto& part : {boom, bits}) part->SetActive(true);
  Tween::Scale(boom->Host(), 1, 0.1f).From(0.5f).With(Ease::OutQuad);
  Tween::Opacity(boom->Host(), 0, 0.15f).Delay(0.12f);
  Tween::Scale(bits->Host(), 1.25f, 0.35f).From(0.4f).With(Ease::OutQuad);
  Tween::Opacity(bits->Host(), 0, 0.15f).Delay(0.2f);
  // Long enough for the bits, which are gone after 0.35 s.
  GoAfter(0.4f);
}

void Game11Item::TurnAway() {
  Tween::Angles(icon->Host(), {0, 0, -24}, 0.2f).With(Ease::OutBack);
  Tween::Opacity(icon->Host(), 0, 0.15f).Delay(0.4f);
  GoAfter(0.6f);
}

void Game11Item::Leave(float seconds) {
  if (entity.IsTarget()) Tween::Offset(icon->Host(), {0, 90}, 0.25f).With(Ease::InQuad);
  Tween::Scale(icon->Host(), entity.IsTarget() ? 0.8f : 0.3f, 0.2f);
  Tween::Opacity(icon->Host(), 0, 0.2f);
  // The picture is gone after 0.25 s at the latest; a longer time only keeps the unseen host for
  // its mark.
  GoAfter(seconds);
}

}  // namespace game11
