#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/CellStrokes.h"
#include "game/kit/GameOf.h"
#include "games/game21/Game21CheckPointDataModel.h"
#include "games/game21/Game21Item.h"
#include "games/game21/Game21Line.h"

namespace game21 {

// Join the stations of one colour and fill the map.
class Game21Node : public GameOf<Game21CheckPointDataModel> {
  COMPONENT(Game21Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<CellStrokes> strokes;
  Ref<SceneObject> lines;
  Ref<Image> finger;       // what is seen of it while it draws
  Ref<SceneObject> train;  // of the scene

  void OnStart() override;
  void OnFrame() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RoundStart() override;
  // The next line that isn't as in a solution; a slip leaves it half done.
  Gesture Answer(bool right) override;
  void RequestHelp() override;
  // The cell in that row and column; null: there is none.
  Game21Item* HelpFind(Vec2 position);
  // Wipes the line that runs through it.
  void HelpDestruction(Vec2 position);

  const Game21Tracks& Tracks() const { return tracks_; }

 private:
  bool Press(int cell);
  void Enter(int cell);
  void ShowSolution();
  // Shows what has changed.
  void Draw();
  Game21Line& LineOf(int number) { return *lineViews_.at(static_cast<size_t>(number)); }

  std::vector<Line> solution_, drawn_;
  Game21Tracks tracks_;
  std::vector<Ref<Game21Line>> lineViews_;
  std::vector<int> tints_;  // of the cells: lines, -1: none
  bool isThinking_ = false;
};

}  // namespace game21
