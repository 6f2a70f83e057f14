#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game34/Game34CheckPointDataModel.h"
#include "games/game34/Game34Item.h"

namespace game34 {

// Touch the butterflies that light up in the target's colour.
class Game34Node : public GameOf<Game34CheckPointDataModel> {
  COMPONENT(Game34Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  // The target's colour and its name, in place of the task.
  Ref<SceneObject> top;
  Ref<Image> targetImage;
  Ref<Text> targetText;
  // The one that is lit.
  Optional<Game34Item> lit;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RoundStart() override;
  void Tap(Game34Item& item);
  Gesture Answer(bool right) override;
  // Who learns alone is done once no target of the flight is left.
  bool IsRoundOver(bool isRightAction) override;
  bool IsTarget() const { return color_ == colors_.target; }
  // Of the target's colour.
  std::string TargetName();
  // Who learns has let one go, which waits for them.
  bool IsAwaited() const { return isAwaited_; }

 private:
  Routine Dusk();
  void Light(Game34Item& item, int color);
  void Miss(Game34Item& item);

  JsonData palette_;
  Colors colors_;
  int color_ = kNeutral;         // of the lit one
  std::vector<int> ahead_;       // colours of the flight that are still to come, the next one last
  int lights_ = 0, missed_ = 0;  // so far
  int overlooked_ = 0;           // one of these; see `Answer`
  double litAt_ = 0;
  bool isAwaited_ = false, isAbsent_ = false;
};

}  // namespace game34
