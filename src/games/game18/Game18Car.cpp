/*
 * Keeps a kart on one of two lanes and animates it. The lane changes at once while the picture
 * follows, and Place turns lane and home_ into a position. Init has to run first, as it sets
 * home_.
 */
#include "games/game18/Game18Car.h"

#include <cmath>

namespace game18 {

EXPOSE(Game18Car, body, wind, lane, Init, ChangeLane)

Vec2 Game18Car::Place() const {
  const float aside = Host().Parent()->Width() / 4;
  return {lane == 0 ? -aside : aside, home_};
}

void Game18Car::Init() {
  HOTFIX();
  // Read only once: later the kart may have rolled away.
  if (std::isnan(home_)) home_ = Host().Position().y;
  lane = 0;
  // Else a running blink would go on changing the opacity.
  blinking_.Stop();
  Host().SetOpacity(1);
  body->Host().SetAngle(0);
  Host().SetPosition(Place());
  SetDriving(false);
}

void Game18Car::ChangeLane() {
  HOTFIX();
  lane = 1 - lane;
  Tween::Position(Host(), Place(), 0.15f).With(Ease::OutQuad);
  const float tilt = lane == 1 ? -16.f : 16.f;
  SceneObject& kart = body->Host();
  Tween::Angles(kart, {0, 0, tilt}, 0.05f).Then(Tween::Angles(kart, {}, 0.16f).With(Ease::OutQuad));
}

void Game18Car::Roll(bool isEnter, float seconds) {
  const float away = Host().Parent()->Height();
  if (isEnter)
    Tween::Position(Host(), Place(), seconds).From(Place() - Vec2{0, away / 2}).With(Ease::OutQuad);
  else
    Tween::Position(Host(), Place() + Vec2{0, away}, seconds).With(Ease::InQuad);
}

void Game18Car::SetDriving(bool isDriving) {
  wind->SetActive(isDriving);
  if (isDriving) Tween::Scale(*wind, {1, 1.3f}, 0.12f).From(1.f).PingPong();
}

void Game18Car::Blink(float seconds) {
  constexpr int kTimes = 4;
  // For 2 seconds each half swing takes 2 / 8 = 0.25 s.
  blinking_ = Tween::Opacity(Host(), 0.2f, seconds / (2 * kTimes)).PingPong(kTimes);
}

}  // namespace game18
