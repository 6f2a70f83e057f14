#include "engine/controls/LayoutGroup.h"

#include "engine/draw/Graphic.h"

namespace engine {
namespace {

bool TakesPart(const SceneObject& child) { return child.ActiveSelf() && !child.IgnoresLayout(); }
// The distances that a child keeps from both sides of its place; none unless it is pinned to both.
struct Margin {
  bool pinned = false;
  float before = 0, after = 0;  // from the left or from the top
  float Both() const { return before + after; }
};
Margin MarginOf(const SceneObject& child, int axis) {
  const SceneObject::Distances& at = child.Pinned();
  const float before = axis == 0 ? at.left : at.top, after = axis == 0 ? at.right : at.bottom;
  if (std::isnan(before) || std::isnan(after)) return {};
  return {true, before, after};
}
// Its share of the room that is left over along a row or column.
float ShareOf(const SceneObject& child, int along) {
  return child.Grow() > 0 ? child.Grow() : MarginOf(child, along).pinned ? 1 : 0;
}

const LayoutGroup* GroupOf(const SceneObject* object) {
  const Layout* layout = object ? object->GetLayout() : nullptr;
  return layout && layout->IsEnabled() && layout->Type().Is(LayoutGroup::typeInfo)
             ? static_cast<const LayoutGroup*>(layout)
             : nullptr;
}

// What the content of an object wants: its layout, or else what it shows.
float Preferred(SceneObject& object, int axis) {
  const auto ask = [&](Component& component) {
    return component.AskPreferred(axis, axis == 0 ? 0 : object.Width());
  };
  if (const LayoutGroup* group = GroupOf(&object))
    if (group->direction != LayoutGroup::Direction::None) return ask(*object.GetLayout());
  return object.GetGraphic() ? ask(*object.GetGraphic()) : -1;
}

// Puts a child's box at a place, seen from the upper left corner of the parent, y down.
void Place(SceneObject& child, Vec2 place, Vec2 size) {
  child.SetAnchors({0, 1}, {0, 1});
  child.SetExtraSize(size);
  const Vec2 pivot = child.Pivot();
  child.SetOffset({place.x + pivot.x * size.x, -place.y - (1 - pivot.y) * size.y});
}

float Shift(LayoutGroup::Align align, float room) {
  return align == LayoutGroup::Align::Start    ? 0
         : align == LayoutGroup::Align::Center ? room / 2
                                               : room;
}

}  // namespace

EXPOSE(LayoutGroup, direction, spacing, left, right, top, bottom, cell, columns, rows, byColumns,
       align, crossAlign, stretch, fitWidth, fitHeight, minSize, maxSize)

void LayoutGroup::Changed() { Host().RequestLayout(); }

void LayoutGroup::Fit(SceneObject& object, bool width, bool height) {
  if (object.GetLayout() && !GroupOf(&object)) return;
  auto* group = object.GetLayout() ? static_cast<LayoutGroup*>(object.GetLayout())
                                   : object.Add<LayoutGroup>();
  group->fitWidth = group->fitWidth || width;
  group->fitHeight = group->fitHeight || height;
  group->Changed();
}

// The layout above may rule over a size that the object would fit to its content.
bool LayoutGroup::Fits(int axis) const {
  if (!(axis == 0 ? fitWidth : fitHeight)) return false;
  const LayoutGroup* above = Host().IgnoresLayout() ? nullptr : GroupOf(Host().Parent());
  if (!above || above->direction == Direction::None) return true;
  if (above->direction == Direction::Grid) return false;
  const int along = above->direction == Direction::Row ? 0 : 1;
  return axis == along ? ShareOf(Host(), along) <= 0
                       : !above->stretch && !MarginOf(Host(), axis).pinned;
}

Vec2 LayoutGroup::Limited(Vec2 size) const {
  for (const int axis : {0, 1}) {
    if (At(maxSize, axis) > 0) At(size, axis) = std::min(At(size, axis), At(maxSize, axis));
    At(size, axis) = std::max(At(size, axis), At(minSize, axis));
  }
  return size;
}

// ---- What the content wants ---------------------------------------------------------------------

float LayoutGroup::Content(int axis, float width) {
  if (direction == Direction::None) {
    Graphic* graphic = Host().GetGraphic();
    if (!graphic) return -1;
    const float inner = graphic->AskPreferred(axis, width - left - right);
    return inner < 0 ? -1 : std::ceil(inner) + At(Padding(), axis);
  }
  const bool isGrid = direction == Direction::Grid;
  const int along = direction == Direction::Row ? 0 : 1;
  float total = 0;
  int count = 0;
  for (int i = 0; i < Host().ChildCount(); ++i) {
    SceneObject& child = *Host().Child(i);
    if (!TakesPart(child)) continue;
    ++count;
    if (isGrid) continue;
    const Margin margin = MarginOf(child, axis);
    const bool ruled = margin.pinned || (axis == along ? child.Grow() > 0 : stretch);
    const float size = margin.Both() + (ruled ? std::ceil(std::max(Preferred(child, axis), 0.f))
                                              : At(child.Size(), axis));
    total = axis == along ? total + size : std::max(total, size);
  }
  if (isGrid) {
    const Vec2 room{width - left - right, Host().Height() - top - bottom};
    total = At(CellsFor(count, room).Total(spacing), axis);
  } else if (axis == along && count > 1) {
    total += At(spacing, axis) * static_cast<float>(count - 1);
  }
  return total + At(Padding(), axis);
}

float LayoutGroup::PreferredWidth() { return Content(0, Host().Width()); }
float LayoutGroup::PreferredHeight(float width) { return Content(1, width); }

// ---- Places -------------------------------------------------------------------------------------

void LayoutGroup::Arrange() {
  if (!IsEnabled()) return;
  for (const int axis : {0, 1}) {  // the height may depend on the width
    if (!Fits(axis)) continue;
    const float wanted = Content(axis, Host().Width());
    if (wanted < 0) continue;
    Vec2 size = Host().Size();
    At(size, axis) = wanted;
    At(size, axis) = At(Limited(size), axis);
    Host().SetSize(size);
  }
  if (direction == Direction::Grid)
    ArrangeGrid();
  else if (direction != Direction::None)
    ArrangeLine();

  // A layout above that gives this one its size may take its own from what is wanted here.
  const LayoutGroup* above = Host().IgnoresLayout() ? nullptr : GroupOf(Host().Parent());
  if (!above || direction == Direction::None) return;
  for (const int axis : {0, 1}) {
    if (!(axis == 0 ? above->fitWidth : above->fitHeight) || Fits(axis)) continue;
    const float wanted = Content(axis, Host().Width());
    if (std::exchange(At(wanted_, axis), wanted) != wanted) Host().RequestLayout();
  }
}

void LayoutGroup::ArrangeLine() {
  const int along = direction == Direction::Row ? 0 : 1, across = 1 - along;
  const Vec2 room = Host().Size() - Padding();
  const float gap = At(spacing, along);
  float rest = At(room, along) + gap, shares = 0;
  for (int i = 0; i < Host().ChildCount(); ++i) {
    SceneObject& child = *Host().Child(i);
    if (!TakesPart(child)) continue;
    rest -= gap + MarginOf(child, along).Both();
    if (const float share = ShareOf(child, along); share > 0) {
      shares += share;
      continue;
    }
    const Vec2 size = child.Size();
    if (size.x <= 0 || size.y <= 0) {
      const bool wide = size.x <= 0 && Preferred(child, 0) > 0;
      const bool high = size.y <= 0 && Preferred(child, 1) > 0;
      if (wide || high) Fit(child, wide, high);  // comes back here with its size
    }
    rest -= At(size, along);
  }

  float at = shares > 0 ? 0 : Shift(align, rest);
  for (int i = 0; i < Host().ChildCount(); ++i) {
    SceneObject& child = *Host().Child(i);
    if (!TakesPart(child)) continue;
    const Margin before = MarginOf(child, along), beside = MarginOf(child, across);
    const float breadth = At(room, across) - beside.Both();
    Vec2 size = child.Size();
    if (const float share = ShareOf(child, along); share > 0)
      At(size, along) = std::max(rest, 0.f) * share / shares;
    if (stretch || beside.pinned) At(size, across) = std::max(breadth, 0.f);
    Vec2 place{left, top};
    At(place, along) += at + before.before;
    At(place, across) += beside.before + Shift(crossAlign, breadth - At(size, across));
    Place(child, place, size);
    at += before.Both() + At(size, along) + gap;
  }
}

Vec2 LayoutGroup::Cells::Total(Vec2 spacing) const {
  const auto length = [](int count, float each, float gap) {
    return count <= 0 ? 0 : static_cast<float>(count) * (each + gap) - gap;
  };
  return {length(columns, size.x, spacing.x), length(rows, size.y, spacing.y)};
}

LayoutGroup::Cells LayoutGroup::CellsFor(int children, Vec2 room) const {
  const auto fitting = [](float space, float each, float gap) {
    // A hair more than the room, so that rounding never costs a column.
    return each + gap > 0 ? std::max(1, static_cast<int>((space + gap + 0.01f) / (each + gap))) : 1;
  };
  const auto part = [](int count, int by) { return (count + by - 1) / by; };
  Cells cells;
  cells.size = cell;
  if (children == 0) return cells;
  if (columns > 0) {
    cells.columns = std::min(columns, children);
    if (stretch)
      cells.size.x =
          (room.x - spacing.x * static_cast<float>(columns - 1)) / static_cast<float>(columns);
    cells.rows = part(children, columns);
  } else if (rows > 0) {
    cells.rows = std::min(rows, children);
    cells.columns = part(children, rows);
  } else if (byColumns) {
    cells.rows = fitHeight ? children : std::min(fitting(room.y, cell.y, spacing.y), children);
    cells.columns = part(children, cells.rows);
  } else {
    cells.columns = fitWidth ? children : std::min(fitting(room.x, cell.x, spacing.x), children);
    cells.rows = part(children, cells.columns);
  }
  return cells;
}

void LayoutGroup::ArrangeGrid() {
  int count = 0;
  for (int i = 0; i < Host().ChildCount(); ++i) count += TakesPart(*Host().Child(i));
  if (count == 0) return;
  const Vec2 room = Host().Size() - Padding();
  const Cells cells = CellsFor(count, room);
  const Vec2 free = room - cells.Total(spacing);
  const Vec2 start{left + Shift(align, free.x), top + Shift(crossAlign, free.y)};
  const int line = std::max(1, byColumns ? cells.rows : cells.columns);
  for (int i = 0, n = 0; i < Host().ChildCount(); ++i) {
    SceneObject& child = *Host().Child(i);
    if (!TakesPart(child)) continue;
    const int column = byColumns ? n / line : n % line, row = byColumns ? n % line : n / line;
    const Vec2 index{static_cast<float>(column), static_cast<float>(row)};
    Place(child, start + index * (cells.size + spacing), cells.size);
    ++n;
  }
}

}  // namespace engine
