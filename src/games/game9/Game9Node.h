#pragma once
#include <optional>

#include "game/kit/GameOf.h"
#include "game/kit/GamePiece.h"
#include "games/game9/Game9CheckPointDataModel.h"
#include "games/game9/Swatch.h"
#include "games/game9/Topic.h"

namespace game9 {

// Is the lower word printed in the colour that the upper one names?
class Game9Node : public GameOf<Game9CheckPointDataModel> {
  COMPONENT(Game9Node, SingleGameBase)
 public:
  Ref<Topic> UpTopic, DownTopic;
  Ref<GamePiece> btn_Yse, btn_No;
  // Takes the inks of a run, one for each right answer.
  std::vector<Ref<Swatch>> fan;
  bool CurAnswer = false;
  // The tutorial asks this one until it is answered; else each is drawn.
  std::optional<Question> taught;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void TimeUp() override;
  void RoundStart() override;
  void ChangeResult(bool res);
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  Gesture Answer(bool right) override;
  float GetDepthEvalEfficency() override;

 private:
  void Ask(const Question& question);
  void ShowRun();
  void ClearFan();
};

}  // namespace game9
