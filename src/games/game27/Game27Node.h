#pragma once
#include "game/kit/EndlessRoad.h"
#include "game/kit/GameOf.h"
#include "games/game27/Game27CheckPointDataModel.h"
#include "games/game27/Game27Item.h"

namespace game27 {

// Catch the lanterns that the title names, best two at once.
class Game27Node : public GameOf<Game27CheckPointDataModel> {
  COMPONENT(Game27Node, SingleGameBase)
 public:
  Ref<EndlessRoad> road;  // the river
  // Shown large before the first lanterns come; then it is the task.
  Ref<SceneObject> title, wanted;  // the rule in words, and a lantern that fits it
  Ref<Text> titleText;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  int GetCurrentScoreDiffByRight(int resultCount, int targetItemId,
                                 float comboCountMultiple) override;
  float GetDepthEvalEfficency() override;
  Gesture Answer(bool right) override;

  void Tap(Game27Item& item);
  // Says what counts now.
  std::string Title() const;
  // What can still be caught by somebody who thinks so long, the first ones first.
  std::vector<Game27Item*> Reachable(bool right, float seconds) const;

 private:
  struct Named {
    std::string text;
    Game27Item::Tint tint;
  };
  std::string ColorName(int color) const;
  Game27Item::Tint TintOf(int color) const;
  Routine Drift();
  void Slide(float distance);
  void LayRow(double late);
  float RowLength() const;

  // Lanterns that are pressed within a moment count together.
  Routine CloseSoon();
  void CloseBatch();

  std::vector<Named> colors_, shapes_;
  Game27Deal deal_;
  double due_ = 0;  // the next row, on the river's way
  std::vector<Ref<Game27Item>> batch_;
  Routine closing_;
  int multipointNum_ = 0, wrongNum_ = 0;  // in the batch
};

}  // namespace game27
