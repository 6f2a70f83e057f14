/*
 * Makes pieces from the templates of the game above them and turns presses into taps. A press
 * notes its finger, sinks the face and then calls onTap; the release of that same finger, or being
 * disabled, lets the face up again.
 */
#include "game/kit/GamePiece.h"

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"

EXPOSE(GamePiece, face, foot, depth, takesEachFinger, SetPale, IsPressed)

GamePiece& GamePiece::Make(const TypeInfo& item, SceneObject& parent) {
  auto* game = parent.GetAbove<SingleGameBase>();
  if (!game) throw std::runtime_error("what holds pieces lies in no game");
  auto* piece = game->Make(item.name, &parent).Get<GamePiece>();
  if (!piece || !piece->Type().Is(item))
    throw std::runtime_error(std::string("the template ") + item.name + " has no such component");
  return *piece;
}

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
  // With takesEachFinger a second press replaces the noted finger, so from then on only the
  // release of the newest one lifts the face.
  if (event.kind != kPress || (IsPressed() && !takesEachFinger) || !Game().IsOpen()) return;
  finger_ = event.finger;
  Sink(true);
  if (onTap) onTap(*this);
}

void GamePiece::SetPale(bool isPale) {
  constexpr float kPale = 0.45f;
  Host().SetDim(isPale ? kPale : 1);
  if (foot) foot->SetActive(!isPale);
}

// Its screen has gone: the release goes elsewhere, and the next one finds it up.
void GamePiece::OnDisable() {
  if (std::exchange(finger_, -1) >= 0) Sink(false);
}

void GamePiece::Sink(bool isDown) {
  const Vec2 ground = foot ? foot->Position() : Vec2{0, -depth};
  // At rest the face lies at (0, 0) of its parent, so a template has to place it there.
  if (face) Tween::Position(*face, isDown ? ground : Vec2{}, 0.08f);
}
