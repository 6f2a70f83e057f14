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
  // The first child takes the cells that the last row of a grid would leave empty.
  bool wideFirst = false;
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
  Layout* Above() const override;
  // What the content wants. Asked from above before anything is placed: widths first, then the
  // heights that follow from them.
  float PreferredWidth() override;
  float PreferredHeight(float width) override;
  void Changed() override;

 private:
  struct Cells {
    int columns = 0, rows = 0;
    Vec2 size;
    Vec2 Total(Vec2 spacing) const;
  };
  // A child of a row or column and the size that it gets.
  struct Part {
    SceneObject* child;
    Vec2 size;
  };

  bool IsLine() const { return direction == Direction::Row || direction == Direction::Column; }
  int Along() const { return direction == Direction::Row ? 0 : 1; }
  Vec2 Padding() const { return {left + right, top + bottom}; }
  // This group and not the child decides on its size along an axis.
  bool Rules(const SceneObject& child, int axis) const;
  bool Fits(int axis) const;
  // Somebody takes a size from what the content wants along this axis.
  bool IsAsked(int axis) const;
  // What the object is by itself: fitted to its content, or else as it stands.
  static float OwnSize(const SceneObject& object, int axis, float width);
  float Fitted(int axis, float width);

  std::vector<Part> Parts() const;
  // Sizes the children along one axis. Without a room (NAN) each gets what it wants. True when some
  // of them share what is left over.
  bool SizeParts(std::vector<Part>& parts, int axis, float room) const;
  float Total(const std::vector<Part>& parts, int axis) const;
  float Content(int axis, float width) const;
  Cells CellsFor(int children, Vec2 room) const;
  void FitEmpty(SceneObject& child) const;
  void ArrangeLine();
  void ArrangeGrid();

  // What was measured last: it holds while `measured_` is true.
  float wantedWidth_ = NAN, wantedHeight_ = NAN, forWidth_ = NAN;
};

}  // namespace engine
