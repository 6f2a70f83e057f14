/*
 * Draws a tile from a face and a foot of the same size and angles, recolours both as its state
 * changes, and hands clicks on to its owner's callback.
 */
#include "games/game50/Game50Item.h"

#include "engine/motion/Tween.h"
#include "engine/template/Styles.h"
#include "game/kit/SingleGameBase.h"

namespace game50 {

EXPOSE(Game50Item, isMarked, SetMarked)

void Game50Item::Init(float edge, Vec3 angles, const TileColors& normal,
                      const TileColors& selected) {
  for (SceneObject* part : {&*foot, &*face}) {
    part->SetSize({edge, edge});
    part->SetAngles(angles);
  }
  normal_ = normal;
  selected_ = selected;
  Dye(normal_, 0);
}

void Game50Item::Dye(const TileColors& colors, float seconds) {
  Tween::Tint(*face->GetGraphic(), colors.face, seconds);
  Tween::Tint(*foot->GetGraphic(), colors.foot, seconds);
}

void Game50Item::SetMarked(bool marked) {
  HOTFIX(marked);
  isMarked = marked;
  Dye(marked ? selected_ : normal_, 0.1f);
}

void Game50Item::Glow() {
  // Only the face blinks to white and back; the mark and the foot stay as they are.
  Tween::Tint(*face->GetGraphic(), engine::Color{1, 1, 1, 1}, 0.2f).PingPong(1);
}

void Game50Item::ShowWrong() {
  Dye({Styles::ColorOf("wrong"), Styles::ColorOf("wrongText")}, 0.2f);
}

void Game50Item::OnPointer(PointerEvent& event) {
  GamePiece::OnPointer(event);
  // A click does nothing while the game isn't open or no callback is set.
  if (event.kind == kClick && Game().IsOpen() && onClick) onClick(*this);
}

}  // namespace game50
