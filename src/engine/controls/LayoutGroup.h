#pragma once
#include "engine/scene/Layout.h"

namespace engine {

// Lays the active children out in a row, a column or a grid, and fits the object to its content
// where asked. Rows and columns keep the children's own sizes (or what their content prefers, where
// a child has none), a grid gives them all the size of its cells. Without a direction it only fits.
//
// A child that is pinned to both sides across a row or column keeps its distances from them, inside
// the padding. One that is pinned on both sides along it, or has a `Grow`, shares the room that is
// left over.
class LayoutGroup : public Layout {
  COMPONENT(LayoutGroup, Layout)
 public:
  enum class Direction { None, Row, Column, Grid };
  enum class Align { Start, Center, End };

  Direction direction = Direction::None;
  Vec2 spacing;
  float left = 0, right = 0, top = 0, bottom = 0;  // paddings
  Vec2 cell{100, 100};
  // Of a grid: a fixed number of columns or of rows; 0 for both takes as many columns as fit.
  int columns = 0, rows = 0;
  bool byColumns = false;  // fills a column before the next one
  // Along the row or column and across it; of a grid from left to right and from the top down.
  Align align = Align::Start, crossAlign = Align::Start;
  // Across a row or column, children take its whole breadth; the cells of a grid with a fixed
  // number of columns share it.
  bool stretch = false;
  bool fitWidth = false, fitHeight = false;
  // Limits of a fitted size; 0: none. A text in a bubble is as wide as it needs up to its limit.
  Vec2 minSize, maxSize;

  // From now on the object is as wide or high as its content wants: what a text or a picture
  // without a size of its own does.
  static void Fit(SceneObject& object, bool width, bool height);

  void Arrange() override;
  float PreferredWidth() override;
  float PreferredHeight(float width) override;
  void Changed() override;

 private:
  struct Cells {
    int columns = 0, rows = 0;
    Vec2 size;
    Vec2 Total(Vec2 spacing) const;
  };

  Vec2 Padding() const { return {left + right, top + bottom}; }
  bool Fits(int axis) const;
  Vec2 Limited(Vec2 size) const;
  // What the object wants around its content, -1 where it wants nothing.
  float Content(int axis, float width);
  Cells CellsFor(int children, Vec2 room) const;
  void ArrangeLine();
  void ArrangeGrid();

  Vec2 wanted_{-1, -1};
};

}  // namespace engine
