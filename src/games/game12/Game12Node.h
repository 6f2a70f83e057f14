#pragma once
#include "game/kit/GameOf.h"
#include "game/kit/OpenField.h"
#include "games/game12/Game12CheckPointDataModel.h"
#include "games/game12/Game12Fish.h"
#include "games/game12/Game12Turret.h"

namespace game12 {

// Feed every fish once. They look alike and swim on, so one has to keep in mind who has had some.
class Game12Node : public GameOf<Game12CheckPointDataModel> {
  COMPONENT(Game12Node, SingleGameBase)
 public:
  Ref<OpenField> ActorNode;
  Ref<SceneObject> BulletNode, badges;
  Ref<Game12Turret> Turret;
  // Nobody swims: the tutorial shows something.
  bool isStill = false;
  // The last tap met somebody who eats no shrimps.
  bool isRefused = false;
  // It came before the next shrimp was ready.
  bool isEarly = false;

  void LoadRoundScene() override;
  void RoundStart() override;
  bool IsRoundOver(bool isRightAction) override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  Gesture Answer(bool right) override;

  // Half of the water in which fish have their middle.
  Vec2 LimitArea() const;
  // Where fish cross, the one whose middle is nearest to the finger is meant.
  void Tap(Game12Fish& touched);
  void Shoot(Game12Fish& fish);
  // At the first one that is hungry.
  void OnHelp();

 private:
  void Generate(const School& school, bool isTarget, std::vector<Vec2>& places);
  Routine Fly(Ref<Game12Fish> fish, Ref<SceneObject> shrimp);
  void SetResult(Game12Fish& fish, bool isRight);
  // Returns how long it takes.
  float Celebrate();

  bool hasErred_ = false;  // with the last shrimp: early taps leave the hint on that alone
};

}  // namespace game12
