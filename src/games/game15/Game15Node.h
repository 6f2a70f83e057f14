#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game15/Game15CheckPointDataModel.h"
#include "games/game15/Item.h"

namespace game15 {

// Fill the picture with glazed tiles.
class Game15Node : public GameOf<Game15CheckPointDataModel> {
  COMPONENT(Game15Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<DragTray> tray;
  // The frame of the hollows, behind them.
  Ref<SceneObject> rim;
  // The picture as a whole, which gets the mark; and all that is played with.
  Ref<Image> whole, table;

  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RoundStart() override;
  Gesture Answer(bool right) override;
  // Puts one piece where it was cut. No move, and the round doesn't end by it.
  void HelpResponse() override;
  // All pieces lie in the picture, or wait in the tray.
  void SetFinished(bool isFinished);

  std::optional<Vec2> Aim(Item& item);
  void Drop(Item& item, bool isPlaced);

 private:
  void Light(const std::vector<Dim>& cells);
  // In the world; x counts columns and y rows.
  Vec2 PlaceOf(Vec2 cell) const;
  // Where the middle of a piece lies, whose upper left corner is there.
  Vec2 PlaceOf(const ItemModel& item, Dim corner) const;
  void Lay(Item& item, Dim corner);
  void TakeBack(Item& item);
  Item* NextItem() const;
  // What lies where this piece was cut.
  Item* Blocker(const Item& item) const;
  void Shine();

  Checker checker_;
  std::vector<Dim> lit_;
};

}  // namespace game15
