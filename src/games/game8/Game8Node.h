#pragma once
#include "foundation/ObjectPool.h"
#include "game/kit/GameOf.h"
#include "games/game8/Game8Bullet.h"
#include "games/game8/Game8Model.h"

namespace game8 {

// Guard several slides at once: stop the rings whose colour is not that of their slide.
class Game8Node : public GameOf<Game8Model> {
  COMPONENT(Game8Node, SingleGameBase)
 public:
  Ref<SceneObject> mainStage;
  // For practice: only rings that may pass, or only others, one at a time; or in turns.
  std::optional<bool> passes;
  bool takesTurns = false;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  // In practice, when both have been done twice: to stop a ring, and to let one pass.
  bool IsRoundOver(bool isRightAction) override;
  int GetRightActionScore(int itemId) override;
  Gesture Answer(bool right) override;

  std::vector<Game8Path*> Paths() const { return mainStage->GetAllBelow<Game8Path>(); }
  // A ring of that colour comes out.
  Game8Bullet& CreateBullet(Game8Path& path, const Game8Color& color);
  const std::vector<Game8Color>& Colors() const { return colors_; }

 private:
  Routine Spawn(Ref<Game8Path> path);
  Routine AwaitTurn();
  Routine Fall(Ref<Game8Bullet> bullet);
  void OnBulletCollide(Game8Bullet& bullet);
  void OnBulletLand(Game8Bullet& bullet);
  // Of each slide the next ring that reaches the bar, the most urgent one first.
  std::vector<Game8Bullet*> Next() const;
  // Whether it has been stopped or has passed its bar.
  std::function<bool()> IsDone(Game8Bullet& bullet) const;
  // A finger on its slide until then.
  Gesture Hold(Game8Bullet& bullet);

  // Seconds between two rings, at least and at most: those of the round that built the slides.
  float DrawInterval();

  std::vector<Game8Color> colors_;
  ObjectPool<Game8Bullet> bullets_;  // of the round
  int trackCount_ = 0;
  std::vector<float> pace_;
  Ref<Game8Path> held_;  // what the answering finger has held last
  int stopped_ = 0, passed_ = 0;
};

}  // namespace game8
