/*
 * Draws one cell of the number table and its marks. Show sets the number and hides blank cells,
 * Mark answers a touch, and Shine plays the closing wave. The last two share the fades kept in
 * Tint, so a new one replaces whatever is still running.
 */
#include "games/game36/Game36Item.h"

#include "game/kit/ColorOf.h"
#include "game/kit/Shake.h"
#include "games/game36/Game36Rules.h"

namespace game36 {

EXPOSE(Game36Item, text, leaf, ring, corner, itemNum, Show)

namespace {

constexpr const char *kLeaf = "#FFFFFF", *kInk = "#1E3E9E";

}  // namespace

void Game36Item::Show(int number) {
  HOTFIX(number);
  itemNum = number;
  text->SetText(std::to_string(number));
  Host().SetActive(number > 0);
}

void Game36Item::Turn(bool isLeft) {
  const Vec2 side{isLeft ? -1.f : 1.f, 1};
  for (SceneObject* part : {&leaf->Host(), &ring->Host(), foot.Get()}) part->SetScale(side);
}

void Game36Item::Tint(const char* leafColor, const char* textColor, float delay, float seconds) {
  // An older mark would still fade in its time.
  for (Tween& fading : fading_) fading.Stop();
  fading_ = {Tween::Tint(*leaf, ColorOf(leafColor), seconds).Delay(delay),
             Tween::Tint(*text, ColorOf(textColor), seconds).Delay(delay)};
}

void Game36Item::Mark(bool isRight) {
  leaf->SetColor(ColorOf(isRight ? "#D3F5E2" : "#FFE3E6"));
  text->SetColor(ColorOf(isRight ? "#0B7F49" : "#C9283B"));
  // The fade fills the last 0.2 of the 2 seconds in which the checker ignores another wrong touch,
  // so the colour is gone just when the number can count as wrong again.
  Tint(kLeaf, kInk, static_cast<float>(Game36Checker::kMarked) - 0.2f, 0.2f);
  ring->SetColor(ColorOf(isRight ? "#22B573" : "#F44D5E"));
  Tween::Opacity(ring->Host(), 0, 0.2f).From(1.f).Delay(isRight ? 0.45f : 0.8f);
  if (!isRight) Shake(text->Host(), {});
}

void Game36Item::Shine(float delay) {
  Tint("#D3F5E2", "#0B7F49", delay, 0.1f);
  // Both scales are read during this call, so the second tween leads back to the size from before
  // the swelling.
  Tween::Scale(Host(), Host().Scale() * 1.06f, 0.1f)
      .Delay(delay)
      .Then(Tween::Scale(Host(), Host().Scale(), 0.1f));
}

}  // namespace game36
