#pragma once
#include "game/kit/GamePiece.h"
#include "games/game8/Game8Path.h"

namespace game8 {

// A ring on its way down; hidden, it waits to be the next one. Its place is that of its middle.
class Game8Bullet : public GamePiece {
  COMPONENT(Game8Bullet, GamePiece)
 public:
  Ref<Image> entity, stripes;
  Ref<SceneObject> go, hit, plate;
  Ref<Text> number;
  Ref<Game8Path> Path;
  int ConfigID = 0;
  bool IsAlive = true;

  // At the top of that slide, as new.
  void Show(const Game8Color& color, Game8Path& path);
  // May pass here.
  bool IsOwn() const { return ConfigID == Path->ConfigID; }
  float Height() const { return Host().Position().y; }
  bool CollideWithAttacker() const;
  // Has slid past the bar.
  bool IsPast() const { return Height() < Path->AttackerBottomY; }
  bool Land() const;
  // Bounces off the bar, splashes and is gone.
  void OnHit();
};

}  // namespace game8
