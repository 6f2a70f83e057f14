#pragma once
#include "game/kit/ChoiceRow.h"
#include "game/kit/GameOf.h"
#include "game/kit/Steps.h"
#include "games/game25/Checker.h"
#include "games/game25/Game25CheckPointDataModel.h"

namespace game25 {

// Bring the bees home until their lines show the figure above. Tools add a bee and cut a line, and
// each step can be taken back.
class Game25Node : public GameOf<Game25CheckPointDataModel> {
  COMPONENT(Game25Node, SingleGameBase)
 public:
  Ref<Checker> consult, checker;  // the answer, and the player's board
  Ref<ChoiceRow> option;          // in the order of `OPTIONMOD`
  Ref<GamePiece> btn_Retreat;
  Ref<Image> whole;  // where the mark of a solved board is drawn

  Ref<SceneObject> board, tools;

  void OnStart() override;
  void RefreshAdaptUI() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  // The next bee goes home; a slip brings one into a wrong cell.
  Gesture Answer(bool right) override;

  unsigned Handles() const override { return kPress | kRelease; }
  void OnPointer(PointerEvent& event) override;
  void OnFrame() override;

  LineSegmentNode lineSegmentNode;

 private:
  void Press(const PointerEvent& event);
  void Follow(Vec2 finger);
  void EndDrag(bool isCancelled);
  void EndCut(bool isCancelled, Vec2 finger);
  // A step is done: it can be taken back, and may have solved the board.
  void ChangeDone();
  void OnRetreat();
  void ShowRetreat();
  // A free cell where the first bee is not at home.
  Dim Elsewhere() const;

  OPTIONMOD curOptionMod_ = OPTIONMOD::MOVEPOINT;
  Steps<Figure> retreatRecordList_;
  int finger_ = -1;
  Ref<GridPoint> held_;
  Vec2 grip_;
  double taken_ = 0;
  Ref<GridLine> cut_;
};

}  // namespace game25
