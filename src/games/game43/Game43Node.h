#pragma once
#include "game/kit/GameOf.h"
#include "game/kit/OpenField.h"
#include "games/game43/Game43CheckPointDataModel.h"
#include "games/game43/Game43Item.h"

namespace game43 {

// Wash every garment once: remember which ones you have washed already.
class Game43Node : public GameOf<Game43CheckPointDataModel> {
  COMPONENT(Game43Node, SingleGameBase)
 public:
  Ref<OpenField> map;
  Ref<SceneObject> foam, bubbles;

  void LoadRoundScene() override;
  void RoundStart() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  bool IsRoundOver(bool isRightAction) override;
  Gesture Answer(bool right) override;
  void Tap(Game43Item& item);
  const Laundry& GetLaundry() const { return laundry_; }

 private:
  void ShowWave();
  void ShowTask();
  void Bubble(Game43Item& item);
  // The foam takes the clothes away; behind it lie the next ones, or nothing.
  Routine Sweep(bool isNext);
  Routine NextWave();

  Laundry laundry_;
  bool isFirst_ = true;    // wave of the round
  bool hasWrong_ = false;  // in this wave
};

}  // namespace game43
