/*
 * Shows a ring at the top of its slide, tests its height against the bar and the lower edge, and
 * plays its end when it is stopped. The ring doesn't move itself down. Show must run first, since
 * the tests read Path.
 */
#include "games/game8/Game8Bullet.h"

#include "engine/motion/Tween.h"
#include "foundation/AchromatopsiaManger.h"
#include "game/kit/SingleGameBase.h"

namespace game8 {

EXPOSE(Game8Bullet, entity, stripes, go, hit, plate, number, ConfigID, IsAlive, IsOwn, IsPast, Land,
       OnHit, Show)

void Game8Bullet::Show(const Game8Color& color, Game8Path& path) {
  // A ring is used again after OnHit, so the shift, the splash and the opacity it left behind are
  // all reset here.
  HOTFIX(color, path);
  Path = &path;
  ConfigID = color.TrackID;
  IsAlive = true;
  entity->SetColor(color.BulletColor);
  stripes->Host().SetAngle(Game().Chance().Range(0.f, 90.f));
  number->SetText(std::to_string(ConfigID));
  plate->SetActive(AchromatopsiaManger::IsAchromatopsia());
  Host().SetPosition({0, path.SpawnY()});
  Host().SetLast();
  constexpr float kWide = 420, kLarge = 1.25f;  // with two slides there is room
  go->SetScale(path.Host().Width() > kWide ? kLarge : 1);
  go->SetPosition({});
  hit->SetActive(false);
  Host().SetOpacity(1);
  SetActive(true);
}

bool Game8Bullet::CollideWithAttacker() const {
  const float y = Height();
  return Path->IsRaised() && Path->AttackerBottomY <= y && y <= Path->AttackerTopY;
}

// The whole ring has to be below the edge: one 120 high lands when its middle is at -60.
bool Game8Bullet::Land() const { return Height() + Host().Height() / 2 <= 0; }

void Game8Bullet::OnHit() {
  HOTFIX();
  IsAlive = false;
  hit->SetActive(true);
  Tween::Scale(*hit, 1.15f, 0.3f).From(0.6f).With(Ease::OutQuad);
  Tween::Position(*go, go->Position() + Vec2{0, 64}, 0.18f).With(Ease::OutQuad);
  // The ring stays active until it has faded, about 0.36 seconds after the hit, so the pool can't
  // hand it out before.
  Tween::Opacity(Host(), 0, 0.16f).Delay(0.2f).Then(Bind(this, [this] { SetActive(false); }));
}

}  // namespace game8
