#pragma once
#include "game/kit/GamePiece.h"
#include "games/game11/Game11Rules.h"

namespace game11 {

// A balloon or a prize in its place. It keeps the place until it is quite gone.
class Game11Item : public GamePiece {
  COMPONENT(Game11Item, GamePiece)
 public:
  Ref<Image> icon, boom, bits;
  Ref<Text> touchesTxt;   // on those that take several
  Ref<SceneObject> halo;  // what a mark goes round
  Ref<SceneObject> peg;   // it hangs on this one, which is hidden meanwhile
  Entity entity;
  int place = 0;
  int currentClickCount = 0;

  void Show(const Entity& shown);
  void HangOn(SceneObject& free);
  void OnDestroy() override;
  // Nothing touches it any more.
  bool IsJudged() const { return !onTap; }
  bool IsBegun() const { return !IsJudged() && currentClickCount > 0; }
  void Hit();

  void Burst();
  // A prize that was touched turns away.
  void TurnAway();
  // A balloon flies off, a prize is put back. A mark on its place may stay for longer.
  void Leave(float seconds = 0.25f);

 private:
  void GoAfter(float seconds);
};

}  // namespace game11
