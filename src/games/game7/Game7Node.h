#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/CellStrokes.h"
#include "game/kit/GameOf.h"
#include "games/game7/Game7CheckPointDataModel.h"
#include "games/game7/Game7Item.h"

namespace game7 {

// Remember the rocks, and draw a course past them after the sea has turned.
class Game7Node : public GameOf<Game7CheckPointDataModel> {
  COMPONENT(Game7Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<CellStrokes> strokes;

  void OnStart() override;
  void OnFrame() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RoundOver() override;
  // The round's bonus is all that a course earns.
  int GetRightActionScore(int itemId) override { return 0; }
  Gesture Answer(bool right) override;
  void RequestHelp() override;

  const Game7Course& Course() const { return course_; }

 private:
  Routine Observe();
  Routine SoundTurn();
  void StandAllUpright();
  void Enter(int cell);
  // The finger has come past this rock, over a corner, onto an island.
  bool IsPassed(int cell) const;
  // Shows what has changed: the buoys and the tiles below them.
  void Draw();
  void LayBuoys(size_t leg);
  void Judge();
  // Past all rocks.
  bool HasArrived() const;
  void ShowAnswer();

  Sea sea_;
  Game7Course course_;
  std::vector<int> drawn_;
  Optional<SceneObject> buoys_;
  std::vector<std::vector<Ref<SceneObject>>> legs_;  // the buoys from each cell to the next
  bool isTurning_ = false;
};

}  // namespace game7
