#pragma once
#include "engine/controls/ScrollView.h"
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game48/Game48CheckPointDataModel.h"
#include "games/game48/Game48Item.h"

namespace game48 {

// Get to know the new neighbours, then tell who is who.
class Game48Node : public GameOf<Game48CheckPointDataModel> {
  COMPONENT(Game48Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<ScrollView> view;              // a high house is looked at floor by floor
  Ref<SceneObject> tip;              // that there are more people below
  Ref<SceneObject> plates, chooses;  // the floors' numbers, and the names to choose from
  Ref<GamePiece> okBtn;
  // After a mistake the people are shown once more, and then it is asked again: for the tutorial.
  bool looksAgain = false;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  int GetRightActionScore(int itemId) override;
  Gesture Answer(bool right) override;

  void Tap(Game48Item& item);
  void Choose(GamePiece& piece, int option);

 private:
  bool IsLearning() const { return asking_ < 0; }
  const Question& Asked() const { return questions_.at(static_cast<size_t>(asking_)); }
  GamePiece& Option(int option) const;
  void ShowPeople();
  void ShowQuestion();
  // So many windows, in a board of that height at most.
  int ColumnsFor(int people, float height) const;
  void Fill(const std::vector<Game48ItemModel>& models, float maxHeight);
  void ShowTip();

  Names names_;
  std::vector<Person> people_;
  std::vector<Question> questions_;
  int asking_ = -1, next_ = 0;  // questions; -1: none yet
  bool isMissed_ = false;
  Ref<SceneObject> shownIn_;  // the round whose people these are
};

}  // namespace game48
