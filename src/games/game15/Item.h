#pragma once
#include "game/kit/DragTray.h"
#include "game/kit/GamePiece.h"
#include "games/game15/Game15Rules.h"

namespace game15 {

// A cell of the board: a hollow that lights up when a piece would fill it.
class CheakerGrid : public GamePiece {
  COMPONENT(CheakerGrid, GamePiece)
 public:
  Ref<SceneObject> hollow, light;
  void Show(const GridInfo& grid);
};

// A glazed tile of a piece: white until it lies on the board, where it takes the cell's colour.
class ItemGrid : public Component {
  COMPONENT(ItemGrid, Component)
 public:
  Ref<Image> foot, body, leaf, gleam;
  // The colour that belongs to the piece that was cut there; -1: white.
  void SetState(int groupID);
  // Leaves of neighbours make flowers.
  void Turn(Dim dim);
  void Shine(float delay);
};

// A piece of tiles.
class Item : public DragPiece {
  COMPONENT(Item, DragPiece)
 public:
  Ref<SceneObject> tiles;
  ItemModel model;

  void Show(const ItemModel& item);
  std::vector<ItemGrid*> Grids() const { return tiles->GetAllBelow<ItemGrid>(); }
  // It has left the board.
  void SetNormal();
};

}  // namespace game15
