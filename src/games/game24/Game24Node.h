#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game24/Game24CheckPointDataModel.h"
#include "games/game24/Game24Item.h"

namespace game24 {

// Put a picture in order that was cut into sliding parts. It is shown first, then stands on the
// shelf, where a held finger brings it back.
class Game24Node : public GameOf<Game24CheckPointDataModel> {
  COMPONENT(Game24Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<SceneObject> tray;    // all the room that there is to slide
  Ref<SceneObject> target;  // the framed picture: on the shelf or in front of the board
  Ref<Image> picture;
  Ref<GamePiece> btnTarget;
  Ref<SceneObject> hold;  // what one can do with it
  // For the tutorial: what comes next is a look at the picture.
  bool isPeekTaught = false;
  // The next two parts that are touched change places.
  bool isHelp = false;
  Optional<Game24Item> LastItem;

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RequestHelp() override;
  Gesture Answer(bool right) override;
  void Tap(Game24Item& item);

 private:
  Routine Slide(Ref<Game24Item> item);
  Routine Swap(int one, int other);
  Routine Peek();
  void CheckWin();
  Tween MoveTarget(bool isToBoard, float seconds);

  std::vector<Game24MapDataModel> pictures_;
  Game24Board tiles_;
  std::vector<int> way_;  // what a finger would do next; empty: to be found
  bool isAstray_ = false;
  Optional<Game24Item> sliding_, next_;  // one that is touched meanwhile slides afterwards
  double peekedAt_ = 0;
};

}  // namespace game24
