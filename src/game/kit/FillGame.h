#pragma once
#include "game/kit/FillTable.h"
#include "game/kit/GameOf.h"

// The base of games in which a picture is filled with pieces, as `GameOf` is that of all others.
// Each says what is to be seen of one that isn't whole in the end.
template <class ModelType>
class FillGame : public GameOf<ModelType> {
 public:
  Ref<FillTable> table;

  void RoundStart() override {
    HOTFIX();
    this->PlayTempSound("GameEnter");
  }
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override {
    HOTFIX_ROUTINE(isEnter, isSuccess);
    if (!isEnter) {
      if (table->Checker().isFinishAllChecker())
        co_await Seconds(ShowWhole());
      else
        co_await ShowUnfinished();
      co_await this->EndSeen();
    }
    table->Frame(isEnter);
    co_await GameOf<ModelType>::PlaySceneAnimation(isEnter, isSuccess);
  }
  Gesture Answer(bool right) override { return table->Answer(right); }

 protected:
  // The seconds for which the finished picture is looked at.
  virtual float ShowWhole() {
    table->Shine();
    return 0.8f;
  }
  // How it would have been, or what is wrong in it.
  virtual Routine ShowUnfinished() = 0;
};
