#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/CellStrokes.h"
#include "game/kit/GameOf.h"
#include "games/game30/Checker.h"
#include "games/game30/Game30CheckPointDataModel.h"
#include "games/game30/Game30Items.h"

namespace game30 {

// Build a fence from the gate round the pasture and back, with as many rails round each cell as its
// number says. The board's cells are the posts, so that a finger can be followed from one to the
// next.
class Game30Node : public GameOf<Game30CheckPointDataModel> {
  COMPONENT(Game30Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<CellStrokes> strokes;
  Ref<SceneObject> gridLayout, lineLayout;
  Ref<Image> plate;  // where the mark of a closed fence is drawn
  // The sheep that are glad when it is closed.
  Ref<SceneObject> flock;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  Gesture Answer(bool right) override;
  const Checker& TheChecker() const { return checker_; }

  // What the tutorial's finger shows beside the fence itself: dots as a note, or how a wrong turn,
  // which is built here, is cut off again.
  enum class Lesson { Fence, Dots, Cut };
  void Begin(Lesson lesson);
  bool IsLearnt() const;

 private:
  void OnDownPoint(int point);
  void Connect(int next);
  void OnLift();
  void Draw();
  PointItem& PointAt(int point) const;
  LineItem& LineAt(int line) const { return *lines_[static_cast<size_t>(line)]; }
  Gesture Stroke(int point, int next) const;
  int MeantAt(size_t step) const;  // the post that the route should have there
  int WrongTurn() const;           // a free post beside the last one that isn't meant; -1: none
  float Celebrate();

  Checker checker_;
  std::vector<Ref<LineItem>> lines_;
  std::vector<Ref<GridItem>> grids_;
  int curPoint_ = -1;
  Vec2 pressPos_;  // in cells
  bool hasDrawn_ = false;
  Lesson lesson_ = Lesson::Fence;
  int wrongLine_ = -1;  // of the lesson about cuts
};

}  // namespace game30
