#pragma once
#include "engine/motion/Tween.h"
#include "game/kit/ChoiceRow.h"
#include "game/kit/GameOf.h"
#include "game/kit/ZoomView.h"
#include "games/game50/Game50CheckPointDataModel.h"
#include "games/game50/Game50Item.h"
#include "games/game50/Game50Stack.h"

namespace game50 {

// Mark the shadows that a stack of blocks throws on the floor and on two walls. Where on its board
// a shadow lies doesn't matter.
class Game50Node : public GameOf<Game50CheckPointDataModel> {
  COMPONENT(Game50Node, SingleGameBase)
 public:
  Ref<SceneObject> scene, plate, walls, beams, buttons;
  Ref<ZoomView> view;
  Ref<Game50Stack> stack;
  Ref<Choice> angleBtn;
  Ref<GamePiece> centerBtn;
  bool IsForwald = true;  // in the view that the shadows count for

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  Gesture Answer(bool right) override;
  void Choose(Game50Item& item);

  // The shadows are those of the first view: whoever goes on marking sees it again.
  void Turn(bool isForward);

  // Lights the blocks that throw the next tile's shadow, or none.
  void ShowWhy(bool isShown);

  const std::vector<Ref<Game50Item>>& Tiles(Board board) const { return tiles_[board]; }
  bool IsRight(Board board) const;

 private:
  void Build(const Game50MapModel& size);
  bool IsShadow(const Game50Item& tile) const;
  std::vector<Placed> Marked(Board board) const;

  std::vector<Game50Model> models_;
  std::vector<Game50MapModel> sizes_;
  const Game50Model* model_ = nullptr;
  engine::Tween turning_;
  std::array<std::vector<Ref<Game50Item>>, kBoards> tiles_;
  std::array<Ref<Image>, kBoards> rims_;  // green once the shadow is right
};

}  // namespace game50
