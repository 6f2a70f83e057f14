#pragma once
#include "engine/Engine.h"
#include "games/game25/Game25Rules.h"

class SingleGameBase;

namespace game25 {

class CheckerGrid : public Component {
  COMPONENT(CheckerGrid, Component)
 public:
  // The cell that would take the held bee; honey, once the figure is done.
  Optional<SceneObject> light, honey;
  Dim dim;
};

// A bee. Its wings whirr while it is held.
class GridPoint : public Component {
  COMPONENT(GridPoint, Component)
 public:
  Ref<SceneObject> body, wings, shadow;
  int id = 0;
  Dim dim;

  void Hold(bool isHeld);
};

// A line that follows the two bees, or places, that it joins.
class GridLine : public Component {
  COMPONENT(GridLine, Component)
 public:
  Ref<Image> line;
  Optional<SceneObject> shade;
  Ref<SceneObject> checkerGrid1, checkerGrid2;
  Dim dim1, dim2;

  void RefushLine();
  // While it is about to be cut.
  void Mark(bool isMarked);
};

// A honeycomb with a figure on it. It shows what it is given; the game edits the figure.
class Checker : public Component {
  COMPONENT(Checker, Component)
 public:
  Ref<SceneObject> checkerGridNode, shades, checkerLineNode, CheckerPointNode;
  // The templates of what it holds.
  std::string grid, point = "GridPoint", line = "GridLine";

  void GenCheckerGrid(Comb comb, float cell, float space, float y);
  // Bees and lines that are there stay; bees move to their cells.
  void Show(const Figure& figure, float seconds);
  void Clear();

  Vec2 PlaceOf(Dim cell) const;  // seen from the board's middle
  Vec2 WorldOf(Dim cell) const { return Host().ToWorld(PlaceOf(cell)); }
  // What a bee that is dropped there snaps to.
  std::optional<Dim> Adsorbent(Vec2 world) const;
  GridPoint* PointAt(Vec2 world) const;
  GridPoint* GetCheckerPoint(Dim cell) const;
  // The nearest line within a finger's width, but not where lines meet in a bee.
  GridLine* LineAt(Vec2 world) const;
  // Where a finger that wants that line finds no other, seen from the board's middle.
  std::optional<Vec2> GripOf(Dim one, Dim other) const;
  void Light(std::optional<Dim> cell);
  // Bees come one by one.
  void ShowItem();
  // Honey runs into these cells, one after the other.
  void Fill(const std::vector<Dim>& cells, float apart);

  void OnAnimate() override;

 private:
  SingleGameBase& Game() const;
  GridLine* GetLine(Dim one, Dim other) const;
  float BeeScale() const;

  Comb comb_;
  float cell_ = 0, space_ = 0;
  std::vector<Ref<CheckerGrid>> gridList_;
  std::vector<Ref<GridPoint>> gridItemList_;
  std::vector<Ref<GridLine>> gridLineList_;
  std::optional<Dim> lit_;
};

}  // namespace game25
