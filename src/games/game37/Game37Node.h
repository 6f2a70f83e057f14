#pragma once
#include "game/kit/GameOf.h"
#include "game/kit/PaintBoard.h"
#include "games/game37/Game37CheckPointDataModel.h"

namespace game37 {

// Paint a drawing as it was.
class Game37Node : public GameOf<Game37CheckPointDataModel> {
  COMPONENT(Game37Node, SingleGameBase)
 public:
  Ref<PaintBoard> board;
  Ref<Palette> palette;
  Ref<SceneObject> things, tools;  // what lies about in the scene, and the buttons
  Ref<GamePiece> backBtn, recdBtn, clearBtn, finishBtn;

  void OnStart() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void Finish();
  // Crosses stand on what was handed in.
  bool HasWrongs() const { return !crosses_.empty(); }
  Gesture Answer(bool right) override;

 private:
  Routine Remember();
  void RefreshTools();
  void ShowTools(bool isShown);
  Routine Cheer();
  // A cross on what was handed in wrong, until it is painted in another colour.
  void ShowWrongs(bool isNew = false);

  Colors answer_;  // of each piece
  Colors handedIn_;
  double judgedAt_ = 0;
  std::vector<Ref<SceneObject>> crosses_;
};

}  // namespace game37
