#pragma once
#include <map>

#include "game/kit/CellBoard.h"
#include "game/kit/CellEdge.h"
#include "game/kit/CellStrokes.h"
#include "game/kit/ChoiceRow.h"
#include "game/kit/GameOf.h"
#include "games/game28/Game28CheckPointDataModel.h"
#include "games/game28/Game28Item.h"

namespace game28 {

// Close all peas into pods of two, no two pods alike.
class Game28Node : public GameOf<Game28CheckPointDataModel> {
  COMPONENT(Game28Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<CellStrokes> strokes;
  Ref<SceneObject> plots, pods, cuts, operation;
  Ref<ChoiceRow> tools, toggles;  // pods or cuts; the numbers, one of which may be lit
  bool IsCut = false;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  Gesture Answer(bool right) override;
  void OnFrame() override;
  // A finger means this edge.
  void Touch(const CellEdge& edge);
  const Game28Board& Peas() const { return puzzle_.board; }
  bool HasAlike() const { return !alike_.empty(); }  // pods with red rims

  // What the tutorial's finger shows beside the pods: what helps to find them.
  enum class Lesson { Pods, Light, Cut };
  void Begin(Lesson lesson);
  bool IsLearnt() const;

 private:
  using Pair = std::pair<int, int>;  // the smaller cell first
  using Views = std::map<Pair, Ref<SceneObject>>;

  Game28Item& ItemAt(int cell) const;
  Vec2 MiddleOf(int cell, int next) const;  // of their pod
  void ChooseNum(int num);
  void Draw();
  // Makes what is missing on these edges, and takes away what is too much.
  void Lay(Views& views, const std::set<Pair>& wanted, const char* name, SceneObject& parent);
  // When the last pod is closed and some are alike, these keep a red rim until they are changed.
  void MarkAlike();
  Gesture TouchEdge(int cell, int next) const;

  Game28Puzzle puzzle_;
  Views podViews_, cutViews_;
  int from_ = -1;       // where a finger went down
  Pair meant_{-1, -1};  // the cells that it would join now
  std::vector<Ref<Game28Item>> sunk_;
  std::set<Pair> alike_;
  int lit_ = -1;
  Lesson lesson_ = Lesson::Pods;
};

}  // namespace game28
