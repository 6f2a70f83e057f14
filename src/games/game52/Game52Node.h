#pragma once
#include "game/kit/GameOf.h"
#include "games/game52/Game52CheckPointDataModel.h"
#include "games/game52/Game52Item.h"

namespace game52 {

// Put biscuits together until they are the house of the picture.
class Game52Node : public GameOf<Game52CheckPointDataModel> {
  COMPONENT(Game52Node, SingleGameBase)
 public:
  Ref<DragTray> tray;
  Ref<SceneObject> board;  // a point: its middle
  Ref<SceneObject> aim, figure;
  Ref<Image> sample;  // the picture, with the figure in it

  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RoundStart() override;
  Gesture Answer(bool right) override;
  // Some biscuit lies elsewhere than at first.
  bool HasMoved() const { return places_ != house_.FirstLayout(); }

 private:
  std::optional<Vec2> Aim(Game52Item& item);
  void Drop(Game52Item& item, bool isPlaced);
  void ShowWrong();
  size_t IndexOf(const Game52Item& item) const;
  // The middle of a biscuit there, seen from the board's.
  Vec2 MiddleOf(size_t biscuit, Cell at) const;
  void Snow();

  House house_;
  std::vector<Cell> places_;
  Cell aimed_;
};

}  // namespace game52
