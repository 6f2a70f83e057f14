/*
 * Animates a figure whose host is moved by others. Hops, cheers and slumps are applied to the body
 * inside it, so they never disturb the position on the board, and mirroring is applied to the
 * picture alone.
 */
#include "games/game23/Game23Figure.h"

#include <cmath>
#include <numbers>

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"

namespace game23 {

EXPOSE(Game23Figure, kind, body, picture, help, Face, Win, Lose)

void Game23Figure::Face(Vec2 seen) {
  HOTFIX(seen);
  // An exact diagonal counts as front or back. One side picture serves both ways and is mirrored
  // for the left.
  const bool isAside = std::abs(seen.x) > std::abs(seen.y);
  const char* side = isAside ? "_side" : seen.y > 0 ? "_back" : "_front";
  picture->Host().SetScale({isAside && seen.x < 0 ? -1.f : 1.f, 1});
  Show(side);
}

void Game23Figure::Show(const char* side) {
  if (std::exchange(shown_, side) == side) return;
  picture->SetSprite(Host().GetAbove<SingleGameBase>()->GetSpriteByDefaultAB(kind + side));
}

void Game23Figure::Win() {
  Show("_front");
  Tween::Scale(*body, 1.2f, 0.25f).With(Ease::OutBack);
  Tween::Position(*body, {0, 26}, 0.16f).With(Ease::OutQuad).PingPong(5);
}

void Game23Figure::Lose() {
  Tween::Scale(*body, Vec2{1.06f, 0.88f}, 0.25f);
  Tween::Angles(*body, {0, 0, 8}, 0.25f);
}

// Two hops a cell, whatever moves it.
void Game23Figure::OnFrame() {
  // A step of 33 at scale 1 is half a hop, where the sine peaks and the body is 12 up. Steps of a
  // whole hop or more in one frame count as being placed elsewhere. The body is put down once and
  // then left alone, which leaves it to the tween in Win.
  constexpr float kHop = 66, kHeight = 12;
  const Vec2 now = Host().Position();
  const float step = Distance(now, std::exchange(last_, now)) / Host().Scale().x;
  if (step > 0 && step < kHop) {
    way_ += step / kHop;
    body->SetPosition({0, kHeight * std::abs(std::sin(way_ * std::numbers::pi_v<float>))});
  } else if (way_ > 0) {
    way_ = 0;
    body->SetPosition({});
  }
}

}  // namespace game23
