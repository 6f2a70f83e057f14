#pragma once
#include <optional>
#include <set>

#include "game/kit/CellBoard.h"
#include "game/kit/CellStrokes.h"
#include "game/kit/GameOf.h"
#include "games/game4/Game4Answer.h"
#include "games/game4/Game4Bottom.h"
#include "games/game4/Game4CheckPointDataModel.h"
#include "games/game4/Game4Grid.h"

namespace game4 {

// Raise cards by the numbers until the stand shows a picture.
class Game4Node : public GameOf<Game4CheckPointDataModel> {
  COMPONENT(Game4Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<CellStrokes> strokes;
  Ref<Image> ground;  // below the board and the numbers
  Ref<SceneObject> clues;
  Ref<Game4Bottom> bottom;
  Ref<SceneObject> answer;  // says what the picture shows
  Ref<Text> answerName;

  void OnStart() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RoundOver() override;
  // Each right row brings its share; only the whole picture reaches the target.
  void TimeUp() override;
  // Sets one cell as it is in the picture.
  void HelpResponse() override;
  // Raises what one line makes certain; a slip raises a card that doesn't belong there.
  Gesture Answer(bool right) override;

  const Game4Checker& Checker() const { return checker_; }
  // What a stroke over these seats would do is seen on the board, and counts for nothing.
  void Sketch(const Game4Grid& seat);
  void EndSketch();

 private:
  void Enter(int cell);
  void EndDrag();
  void ChangeGameDone();
  // Shows the cell and what its lines are worth now.
  void Refresh(int cell);
  void RefreshAll();
  void Check(int line, bool isHeard);
  Routine ShowPicture();
  const Game4Checker& Seen() const { return sketch_ ? *sketch_ : checker_; }
  Game4Grid& GridOf(int cell) const { return board->All<Game4Grid>()[static_cast<size_t>(cell)]; }

  Game4Checker checker_;
  std::optional<Game4Checker> sketch_;
  std::vector<std::string> colors_;
  std::vector<Ref<Game4Answer>> answers_;  // of the checker's lines
  std::set<int> pressed_, counted_;
  OPTIONSTATE tool_ = OPTIONSTATE::SELECT;  // of the stroke, whatever another finger chooses
};

}  // namespace game4
