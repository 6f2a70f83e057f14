#pragma once
#include <optional>
#include <vector>

#include "engine/motion/Tween.h"
#include "game/kit/GameMap.h"
#include "game/kit/GamePiece.h"

// A board of equal cells that holds a game's pieces, row by row. It is as wide as the canvas allows
// and stands in the same place in every game; the pieces come along the diagonals and leave
// together. Cells are made anew for each question.
//
//   for (Game2Item& item : board->Fill(MakeScreen(Row(), Chance()), &Game2Node::Tap)) …
//
// The items are made from the game's template that is named like their class.
class CellBoard : public Component {
  COMPONENT(CellBoard, Component)
 public:
  // Between two cells, and around them, as parts of a cell.
  float gap = 0.12f, padding = 0.16f;
  // The most in a row when neither `SetColumns` nor `SetMap` was called; else as square as can be.
  int maxColumns = 5;
  // The size that the items' template is drawn for; a cell of another size is scaled.
  float cellSize = 200;
  // What lies below the board has to fit, too; the scenery always stays in sight.
  float maxHeight = 1360;
  // For boards that keep their height while their cells change.
  float minHeight = 0;
  // Boards that aren't as high as wide hang lower, by this part of the room that they leave.
  float hang = 0;
  // A page: the whole board leaves to the left, and comes anew from the right.
  bool isPage = false;
  // What the cells lie on, if it may turn without the board around it. It stands in front of all
  // that a game's template lays onto the board.
  Optional<SceneObject> cells;

  // What the board holds, as a range of the items' own class.
  template <class Item>
  class Items {
   public:
    explicit Items(const std::vector<Ref<GamePiece>>& pieces) : pieces_(pieces) {}
    struct Iterator {
      typename std::vector<Ref<GamePiece>>::const_iterator at;
      Item& operator*() const { return static_cast<Item&>(**at); }
      Iterator& operator++() { return ++at, *this; }
      bool operator!=(const Iterator& other) const { return at != other.at; }
    };
    Iterator begin() const { return {pieces_.begin()}; }
    Iterator end() const { return {pieces_.end()}; }
    size_t size() const { return pieces_.size(); }
    Item& operator[](size_t index) const { return static_cast<Item&>(*pieces_.at(index)); }

   private:
    std::vector<Ref<GamePiece>> pieces_;
  };

  // For the next `Fill`: by columns, or by a size of the game's own table, whose position counts
  // from 1.
  void SetColumns(int columns);
  const GameMapModel& SetMap(int position);

  // Replaces what is there by one item for each model: `Item::Show(model)`, then `tap` for each
  // touch while the game takes input.
  template <class Model, class Game, class Item>
  Items<Item> Fill(const std::vector<Model>& models, void (Game::*tap)(Item&)) {
    Game* game = &static_cast<Game&>(TheGame());
    const Items<Item> items = Fill<Item>(models);
    for (Item& item : items)
      item.onTap = [game, tap](GamePiece& piece) { (game->*tap)(static_cast<Item&>(piece)); };
    return items;
  }
  // The same for cells that nobody taps: `board->Fill<BaseGrid>(cells)`.
  template <class Item, class Model>
  Items<Item> Fill(const std::vector<Model>& models) {
    Begin(models.size());
    for (const Model& model : models) static_cast<Item&>(Make(Item::typeInfo)).Show(model);
    Arrange();
    return Items<Item>(pieces_);
  }
  template <class Item>
  Items<Item> All() const {
    return Items<Item>(pieces_);
  }
  // Any piece but this one; for wrong answers.
  template <class Item>
  Item& Other(const Item& item) const {
    return static_cast<Item&>(OtherThan(item));
  }
  // Holds the cells; turns with `FlipBoard` and lies straight again when the board is filled.
  SceneObject& Ground() const { return cells ? *cells : Host(); }
  int Columns() const { return columns_; }
  int Rows() const { return rows_; }
  // Row and column of a piece, from 0 at the upper left.
  int IndexOf(const GamePiece& piece) const;
  // The middle of a cell, seen from the board's pivot. There may be parts of cells: x counts
  // columns and y rows, from the upper left one.
  Vec2 PlaceOf(int index) const;
  Vec2 PlaceAt(Vec2 cell) const;
  Vec2 CellAt(Vec2 place) const;
  // The same for a place on the screen.
  Vec2 CellsAt(Vec2 world) const { return CellAt(Host().ToLocal(world)); }
  // From the middle of a cell to that of the next.
  float Step() const { return step_; }
  // How much larger a cell is than its items' template.
  float CellScale() const { return scale_; }
  // Two pieces change places, also in the board's order.
  Tween Exchange(int one, int other, float seconds);

  // The pieces can't be seen until they come. The session calls these with the rounds and
  // questions, and waits as many seconds as they say.
  float Come();
  float Leave();
  // Before a play begins, its first page already lies there, empty: no countdown runs over nothing.
  void AwaitPlay();
  void Clear();
  static constexpr float kComing = 0.4f, kLeaving = 0.12f, kTurning = 0.3f;

 private:
  SingleGameBase& TheGame() const;
  void Begin(size_t count);
  GamePiece& Make(const TypeInfo& item);
  void Arrange();
  float Room() const;
  // Beyond the edge of the screen, on the right or the left.
  Vec2 Beyond(bool right) const;
  GamePiece& OtherThan(const GamePiece& piece) const;

  std::vector<Ref<GamePiece>> pieces_;
  int columns_ = 0, rows_ = 0, wanted_ = 0;
  float scale_ = 1, step_ = 1;  // of a cell, and from one to the next
  float hangs_ = 0;             // lower than the template says
  bool hasCome_ = false;
  std::vector<std::pair<Ref<SceneObject>, float>> veiled_;  // with the opacity that they had
  GameMap maps_;
  std::optional<GameMapModel> map_;
};
