#pragma once
#include <map>

#include "game/kit/CellBoard.h"
#include "game/kit/CellStrokes.h"
#include "game/kit/ChoiceRow.h"
#include "game/kit/GameOf.h"
#include "games/game46/Game46CheckPointDataModel.h"
#include "games/game46/Game46Item.h"

namespace game46 {

// Cut a bar of chocolate into formulas of the same value, with a finger that draws icing.
class Game46Node : public GameOf<Game46CheckPointDataModel> {
  COMPONENT(Game46Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<CellStrokes> strokes;
  Ref<SceneObject> icing, labels, operation;
  Ref<Image> wrap;  // it tells the target
  Ref<Text> txtResultNumber;
  Ref<ChoiceRow> tools;  // to draw and to erase

  void OnStart() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  Gesture Answer(bool right) override;

  // What is wrong with the last share that isn't right, as a text id; empty: nothing is.
  std::string Fault() const;
  int Target() const { return bar_.target; }
  // For the tutorial: a right share gets a piece too many, which is there until it is erased.
  bool HasRightShare() const;
  void Spoil();
  bool IsSpoilt() const { return spare_ >= 0; }

 private:
  bool IsErasing() const { return tools->Chosen() == 1; }
  Routine BreakApart();
  void ShowWrong(const Game46Cuts::Cut& cut);
  SceneObject& Tag(const Game46Cuts::Cut& cut, const std::string& words);
  void Release();
  void Draw();
  void Lay(int id, const Share& cells, int color, Game46Icing::Look look);
  Gesture Stroke(const Share& cells, int tool, float thinking) const;

  Bar bar_;
  Game46Cuts cuts_;
  std::map<int, Ref<Game46Icing>> shares_;  // by the ids of the cuts
  struct Worth {
    Share cells;
    Ref<SceneObject> tag;
  };
  std::map<int, Worth> worths_;  // of wrong shares, until they are changed
  int spare_ = -1;               // the cell of the piece too many
};

}  // namespace game46
