#pragma once
#include "game/kit/ChoiceRow.h"
#include "game/kit/GameOf.h"
#include "game/kit/Keypad.h"
#include "games/game22/Game22CheckPointDataModel.h"
#include "games/game22/Game22Item.h"

namespace game22 {

// Remember the birds' tickets, and fill in what is missing when they come back one by one.
class Game22Node : public GameOf<Game22CheckPointDataModel> {
  COMPONENT(Game22Node, SingleGameBase)
 public:
  Ref<Image> testList;  // the tickets that are to be remembered
  Ref<Game22Item> ticket;
  Ref<SceneObject> operation, sky;
  Ref<ChoiceRow> timeGroup, siteGroup;
  Ref<KeypadKey> btnPlay, btnOK;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RoundOver() override;
  Gesture Answer(bool right) override;
  void OnClickPlay();
  void OnClickOk();

 private:
  enum class Scene { Remember, Ask, Judged };

  const Game22Ticket& Asked() const;
  // The field that is asked for.
  int Question() const { return questions_.at(question_); }
  ChoiceRow& Group() const { return Question() % 2 ? *siteGroup : *timeGroup; }
  void ShowTicket();
  void AskNow();
  void CheckResult();
  void CountTime();
  void SetSure(bool isSure);
  Routine Leave();
  Routine Remind();

  std::vector<Game22MapDataModel> data_;
  Game22Journeys journeys_;
  size_t ticketNum_ = 0;  // tickets asked for before this one
  std::vector<int> questions_;
  size_t question_ = 0;
  double startTime_ = 0, judgedAt_ = 0;
  Scene scene_ = Scene::Remember;
  bool isSure_ = false;   // a word has been chosen
  bool isRight_ = false;  // all of the judged ticket
  Vec2 nest_;             // where the bird sits on the ticket
};

}  // namespace game22
