#pragma once
#include "game/kit/ArrowPad.h"
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game23/Game23CheckPointDataModel.h"
#include "games/game23/Game23Item.h"
#include "games/game23/Game23MapManager.h"

namespace game23 {

// Bring the hare home before the fox is there. Some cells turn the maze or the arrows, hide the
// hedges or lead through a hole.
class Game23Node : public GameOf<Game23CheckPointDataModel> {
  COMPONENT(Game23Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<SceneObject> lawn, lawnFoot, shadow;
  Ref<ArrowPad> operation;
  Optional<Game23MapManager> map;

  bool isHelp = false;            // the fox is held
  bool isFoxPolite = false;       // for the tutorial: he stays behind the hare
  int NowItem = 0, NextItem = 0;  // the same cell while the hare stands

  bool isPlaying() const { return scene_ == Scene::Live; }
  // The hare steps, bumps, turns with the maze or falls through a hole.
  bool isMove() const { return moving_.IsRunning(); }
  // Of these, the turns and the fall: no arrow counts meanwhile.
  bool isTran() const { return isMove() && !IsOpen(); }

  void OnStart() override;
  void RefreshAdaptUI() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RoundOver() override;
  // The earlier, the more. The row's own points are there for training's target.
  int GetRightActionScore(int itemId) override;
  void RequestHelp() override;
  Gesture Answer(bool right) override;

 private:
  enum class Scene { Ready, Live, Over };

  void Press(Vec2 way);
  // All that the hare does until it stands again: it takes step after step as the arrows are held.
  Routine PlayerMove(Vec2 way);
  // It looks there, and goes if no hedge stands in the way.
  Vec2 Turn(Vec2 way);
  Vec2 Arrive();
  Routine ShowPath(Vec2 way);
  Routine Delay(Vec2 way);
  // What happens on the hare's cell, if anything does.
  Routine Pitfall();
  // The maze or the arrows, in one piece.
  Routine PlayTurn(Ref<SceneObject> turned, float degrees);
  Routine Transfer(int cell);
  // Seen from the hare, who sets off that way.
  Vec2 PlaceToWait(Vec2 first) const;
  Routine EnemyMove();
  Routine DelayedHelp();
  void End(bool isHareHome);
  void StandUpright();
  Vec2 Seen(Vec2 way) const;
  Game23Item& Item(int cell) const { return board->All<Game23Item>()[static_cast<size_t>(cell)]; }

  Scene scene_ = Scene::Ready;
  Routine moving_;  // the hare's `PlayerMove`, which the end of the round stops
  Game23MapDataModel maze_;
  Vec2 moveDir_;       // of the last step or bump
  Vec2 waiting_;       // the fox stands there until his time has come, beside the hare
  int TgtIndext_ = 0;  // how far the fox has come on the way
  double endedAt_ = 0;
  bool hasTurned_ = false;  // and nobody has steered since
};

}  // namespace game23
