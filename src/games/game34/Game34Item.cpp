/*
 * Switches a butterfly between pale and lit. Light raises it over its neighbours and colours it,
 * Rest dims it and shows a mark if there was an answer, and Clear wipes answer and mark for the
 * next use.
 */
#include "games/game34/Game34Item.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"

namespace game34 {

EXPOSE(Game34Item, halo, lamp, tint, sign, wings, mark)

namespace {
const engine::Color kAtRest = ColorOf("#C7EBE9"), kBehindWhite = ColorOf("#999CB0");
constexpr float kSmall = 0.86f, kLarge = 1.02f;
}  // namespace

void Game34Item::Light(const engine::Color& color) {
  Host().Parent()->SetLast();  // it shines over its neighbours
  tint->SetColor(color);
  halo->SetColor(color);
  // A neutral light comes as the default colour. It gets a lamp colour of its own, as mixing it
  // towards that same default would change nothing.
  lamp->SetColor(color == engine::Color{} ? kBehindWhite : Lerp(color, engine::Color{}, 0.72f));
  for (const auto& light : {halo, lamp}) {
    light->SetActive(true);
    Tween::Opacity(light->Host(), 1, 0.06f).From(0.4f);
  }
  Tween::Scale(*wings, kLarge, 0.1f).With(Ease::OutBack);
}

void Game34Item::Dim() {
  halo->SetActive(false);
  lamp->SetActive(false);
  tint->SetColor(kAtRest);
  Tween::Scale(*wings, kSmall, 0.1f);
}

void Game34Item::Rest() {
  Dim();
  // A butterfly that was rightly left alone has no answer, so it gets no mark.
  if (!answer) return;
  mark->SetActive(true);
  sign->SetSprite(std::string_view(*answer ? "Common/Icon/check" : "Common/Icon/close"));
}

void Game34Item::Clear() {
  Dim();
  answer.reset();
  mark->SetActive(false);
}

void Game34Item::Flutter() {
  Tween::Scale(*wings, Vec2{kLarge * 0.45f, kLarge}, 0.08f).With(Ease::InOutQuad).PingPong(2);
}

}  // namespace game34
