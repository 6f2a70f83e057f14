#pragma once
#include "engine/text/Text.h"
#include "game/kit/ChoiceRow.h"
#include "game/kit/GameOf.h"
#include "games/game19/Game19CheckPointDataModel.h"
#include "games/game19/Game19Track.h"

namespace game19 {

// Count which animals board which bus; then tell how many of them there were.
class Game19Node : public GameOf<Game19CheckPointDataModel> {
  COMPONENT(Game19Node, SingleGameBase)
 public:
  // Where they board, with the time that is left for it.
  Ref<SceneObject> street, trackNode;
  Ref<Image> fill;
  // Where they are asked for, with all that a question changes, and the picture below that.
  Ref<SceneObject> questions, asking;
  Ref<Image> station;
  Ref<Text> questionTittle;
  Ref<Image> questionIcon;
  Ref<Game19Bus> bus;
  Ref<ChoiceRow> selectAnswers;
  // Nobody walks on meanwhile.
  bool isPaused = false;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RoundStart() override;
  // Who learns sees them board anew after a mistake.
  bool IsRoundOver(bool isRightAction) override;
  void RoundOver() override;
  Gesture Answer(bool right) override;
  void SelectAnswer(int index);
  // The bus with the fewest passengers has that many.
  int Aboard() const;

 private:
  Routine Watch();
  // The street is seen, else the questions.
  bool IsBoarding() const { return asked_ < 0; }
  void ShowQuestion(int index);
  const QuestionInfo& Question() const { return boarding_.questions[static_cast<size_t>(asked_)]; }
  int IndexOfAnswer(bool right) const;
  SpriteRef Paint(int color);

  JsonData trackConfig_;  // the colours of buses
  Boarding boarding_;
  int asked_ = -1;          // none yet
  bool isWaiting_ = false;  // for an answer to it
  double askedAt_ = 0;
};

}  // namespace game19
