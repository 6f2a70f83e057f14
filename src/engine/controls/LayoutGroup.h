#pragma once
#include "engine/scene/Layout.h"

namespace engine {

// Lays the active children out in a row, a column or a grid, and fits the object to its content
// where asked. Rows and columns keep the children's own sizes (or what their content prefers, where
// a child has none), a grid gives them all the size of its cells. Without a direction it only fits.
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
  Align align = Align::Start, crossAlign = Align::Start;
  bool stretch = false;  // across a row or column, children take its whole breadth
  bool fitWidth = false, fitHeight = false;

  void Arrange() override;
  float PreferredWidth() override;
  float PreferredHeight(float width) override;
  void Changed() override;
};

}  // namespace engine
