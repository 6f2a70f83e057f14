#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/DragTray.h"
#include "game/kit/Gesture.h"
#include "game/kit/Polyomino.h"

// A cell of the board: a hollow that lights up when a piece would fill it.
class FillCell : public GamePiece {
  COMPONENT(FillCell, GamePiece)
 public:
  Ref<SceneObject> hollow, light;
  void Show(const polyomino::GridInfo& grid);
};

// What a tile wears: its face, its foot, and what is painted on it.
struct TileColors {
  engine::Color body, foot, sign;
};

// One square of a piece.
class FillTile : public Component {
  COMPONENT(FillTile, Component)
 public:
  Ref<Image> foot, body, sign, gleam;
  void SetColors(const TileColors& colors);
  // Signs of neighbours stand across.
  void Turn(polyomino::Dim dim);
  void Shine(float delay);
};

// A piece of tiles. Its print and shadow are made of squares, too.
class FillItem : public DragPiece {
  COMPONENT(FillItem, DragPiece)
 public:
  Ref<SceneObject> tiles;
  polyomino::ItemModel model;

  void Show(const polyomino::ItemModel& item);
  std::vector<FillTile*> Tiles() const { return tiles->GetAllBelow<FillTile>(); }
};

// The table of a game in which a picture is filled with pieces: the board, the tray, and all that
// happens between them. `Prefab/Game/FillTable` has it ready; the game, a `FillGame`, brings the
// template `FillTile`, drawn for cells of 132, and says what its tiles wear. `FillCell`, `FillRim`,
// `FillItem`, `FillPrint` and `FillShadow` may be its own, too.
//
//   table->Show(CutPicture(…), &Game15Node::Drop);
class FillTable : public Image {
  COMPONENT(FillTable, Image)
 public:
  Ref<CellBoard> board;
  Ref<DragTray> tray;
  // The frame of the hollows, behind them; and the picture as a whole, for the answer's mark.
  Ref<SceneObject> rim;
  Ref<Image> whole;
  // Of a waiting piece, and of a tile that covers this place of the picture.
  TileColors plain;
  std::function<TileColors(const polyomino::GridInfo&)> colors;

  // Another picture; `drop` is called whenever the player has let go of a piece.
  template <class Game>
  void Show(std::vector<polyomino::GridInfo> grids, void (Game::*drop)(bool isPlaced)) {
    Game* game = &static_cast<Game&>(*Host().GetAbove<SingleGameBase>());
    drop_ = [game, drop](bool isPlaced) { (game->*drop)(isPlaced); };
    Show(std::move(grids));
  }
  const polyomino::Checker& Checker() const { return checker_; }
  // The frame grows with its cells, and shrinks with them.
  void Frame(bool isEnter);
  // Once over the finished picture.
  void Shine();

  // What a finger does next.
  Gesture Answer(bool right) const;
  // Puts one piece where it was cut; what lies there goes back.
  void Help();
  // Pieces that lie where none of their shape was cut turn red. False: there are none.
  bool ShowMistakes();
  // All pieces lie in the picture, or wait in the tray.
  void SetFinished(bool isFinished);

  // For the tray.
  std::optional<Vec2> Aim(FillItem& item);
  void Drop(FillItem& item, bool isPlaced);

 private:
  void Show(std::vector<polyomino::GridInfo> grids);
  void Light(const std::vector<polyomino::Dim>& cells);
  // In the world: of a cell, and of the middle of a piece whose upper left corner is there.
  Vec2 PlaceOf(polyomino::Dim cell) const;
  Vec2 PlaceOf(const polyomino::ItemModel& item, polyomino::Dim corner) const;
  void Lay(FillItem& item, polyomino::Dim corner);
  void LayHome(FillItem& item);
  void Lift(FillItem& item);
  FillItem* NextItem() const;
  bool IsWrong(const FillItem& item) const;
  // What lies where this piece was cut.
  FillItem* Blocker(const FillItem& item) const;

  polyomino::Checker checker_;
  std::vector<polyomino::Dim> lit_;
  std::function<void(bool)> drop_;
};
