/*
 * Shows on one row of the score what is being picked and what was judged. SetWindow moves a single
 * window along, while Fill adds a new patch under fills for each call; both take their place from
 * MiddleOf.
 */
#include "games/game32/Game32Stave.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"
#include "games/game32/Game32Rules.h"

namespace game32 {

EXPOSE(Game32Stave, window, fills)

Vec2 Game32Stave::MiddleOf(int column) const {
  return {(static_cast<float>(column) + kLength / 2.f) * kNote - Host().Width() / 2, 0};
}

void Game32Stave::SetWindow(int column) {
  const bool wasShown = window->ActiveSelf();
  window->SetActive(column >= 0);
  if (column < 0) return;
  const Vec2 place = MiddleOf(column);
  Tween moving = Tween::Position(*window, place, 0.06f).With(Ease::OutQuad);
  // A window that was hidden appears at its new place instead of sliding over from the old one.
  if (!wasShown) moving.From(place);
}

void Game32Stave::Fill(int column, bool isRight) {
  SceneObject* fill = SceneObject::Create("fill", &*fills);
  fill->SetSize({kLength * kNote, Host().Height()});
  fill->SetPosition(MiddleOf(column));
  auto* image = fill->Add<Image>();
  image->SetRadius(36);
  image->SetColor(ColorOf(isRight ? "#C9F2DC" : "#FFCBD3"));
  // 0.85 + 0.15 seconds make up the one second for which kWrongStands keeps the cells closed.
  if (!isRight)
    Tween::Opacity(*fill, 0, 0.15f).Delay(0.85f).Then(Bind(fill, [fill] { fill->Destroy(); }));
}

}  // namespace game32
