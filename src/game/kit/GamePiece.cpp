#include "game/kit/GamePiece.h"

#include "engine/motion/Tween.h"
#include "game/SingleGameBase.h"

EXPOSE(GamePiece, face, depth, IsPressed)

SingleGameBase& GamePiece::Game() const {
  auto* game = Host().GetAbove<SingleGameBase>();
  if (!game) throw std::runtime_error("the piece lies in no game");
  return *game;
}

void GamePiece::OnPointer(PointerEvent& event) {
  if (event.kind == kRelease && event.finger == finger_) {
    finger_ = -1;
    Sink(false);
  }
  if (event.kind != kPress || IsPressed() || !Game().IsOpen()) return;
  finger_ = event.finger;
  Sink(true);
  if (onTap) onTap(*this);
}

void GamePiece::OnDisable() { finger_ = -1; }

void GamePiece::Sink(bool isDown) {
  if (face) Tween::Position(*face, {0, isDown ? -depth : 0}, 0.08f);
}
