#pragma once
#include <vector>

#include "game/kit/GameOf.h"
#include "game/kit/SwipeArea.h"
#include "games/game14/Game14CheckPointDataModel.h"
#include "games/game14/RollMap.h"

namespace game14 {

// What a call asks for; lit while it is in force.
class StateTips : public Component {
  COMPONENT(StateTips, Component)
 public:
  STATETIPS CurStateTips = STATETIPS::MOVINGDIR;
  Ref<Image> ground, plane, sign;
  Ref<Text> words;

  void Show(STATETIPS call);
  void SetLight(bool isLit);
};

// Look at the planes' colour, and swipe as that call says.
class Game14Node : public GameOf<Game14CheckPointDataModel> {
  COMPONENT(Game14Node, SingleGameBase)
 public:
  Ref<RollMap> rollMap;
  Ref<SwipeArea> InputArea;
  // Holds the tips.
  Ref<SceneObject> Bottom;
  // After a mistake: the way that was asked for.
  Ref<SceneObject> rightWay;
  Ref<Image> time;          // runs out with the time for an answer
  Ref<SceneObject> late;    // it has
  bool isWayShown = false;  // from the beginning: the tutorial's finger follows it
  Question question;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  void RoundOver() override;
  void ChangeResult(MOVETYPE swipe);
  // Answers right.
  void OnHelp() { ChangeResult(question.Answer()); }
  // The planes fall into their places at the beginning of a round, and flash after an answer.
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  Gesture Answer(bool right) override;

 private:
  void Roll();
  Routine InputTimeOut(int number);
  enum class Swipe { Right, Wrong, Late };
  void Answered(Swipe swipe);
  void MarkLate();
  void ShowWay();
  Routine Flash(float after);

  std::vector<Ref<StateTips>> tips_;
  int number_ = 0;  // of the question
  bool hasLanded_ = false;
  Routine flashing_;
};

}  // namespace game14
