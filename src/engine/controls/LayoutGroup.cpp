/*
 * Places an object's active children in a line or grid and, where asked, sizes the object to its
 * content. Wishes are gathered from below: PreferredWidth and PreferredHeight ask the children's
 * content and keep the answers while `measured_` holds. Arrange then works from the top: it fits
 * the host first, sizes the parts and writes their boxes with Place. Widths come before heights,
 * because a height is asked for at a known width. Rules settles whether the group or the child
 * decides along an axis, so that the two do not both set one size.
 */
#include "engine/controls/LayoutGroup.h"

#include "engine/draw/Graphic.h"

namespace engine {
namespace {

// The distances that a child keeps from both sides of its place; none unless it is pinned to both.
struct Margin {
  bool pinned = false;
  float before = 0, after = 0;  // from the left or from the top
  float Both() const { return before + after; }
};
Margin MarginOf(const SceneObject& child, int axis) {
  const SceneObject::Distances& at = child.Pinned();
  const float before = axis == 0 ? at.left : at.top, after = axis == 0 ? at.right : at.bottom;
  // NAN marks a side that is not pinned. A child pinned to one side only therefore gets no margin
  // at all.
  if (std::isnan(before) || std::isnan(after)) return {};
  return {true, before, after};
}
// Its share of the room that is left over along a row or column.
float ShareOf(const SceneObject& child, int along) {
  // A positive Grow replaces the share of 1 that pinning gives: next to a pinned child, one with
  // Grow 2 gets two thirds of the rest.
  return child.Grow() > 0 ? child.Grow() : MarginOf(child, along).pinned ? 1 : 0;
}

LayoutGroup* GroupOf(const SceneObject* object) {
  // A disabled layout counts as none, and the type is checked before the cast.
  Layout* layout = object ? object->GetLayout() : nullptr;
  return layout && layout->IsEnabled() && layout->Type().Is(LayoutGroup::typeInfo)
             ? static_cast<LayoutGroup*>(layout)
             : nullptr;
}
// The group that places an object.
LayoutGroup* GroupAround(const SceneObject& object) {
  // A group without a direction only fits itself, so it does not count as placing its children.
  LayoutGroup* group = object.IgnoresLayout() ? nullptr : GroupOf(object.Parent());
  return group && group->direction != LayoutGroup::Direction::None ? group : nullptr;
}

// What the content of an object wants: its layout, or else what it shows. Negative: nothing.
float Preferred(const SceneObject& object, int axis, float width) {
  Component* content = GroupOf(&object);
  if (!content) content = object.GetGraphic();
  return content ? content->AskPreferred(axis, width) : -1;
}

// Puts a child's box at a place, seen from the upper left corner of the parent, y down.
void Place(SceneObject& child, Vec2 place, Vec2 size) {
  child.SetAnchors({0, 1}, {0, 1});
  child.SetExtraSize(size);
  const Vec2 pivot = child.Pivot();
  // The offset runs from the parent's upper left corner to the child's pivot, with y up. A 100 by
  // 40 box at (10, 20) with its pivot in the middle gets (60, -40).
  child.SetOffset({place.x + pivot.x * size.x, -place.y - (1 - pivot.y) * size.y});
}

// When the children need more than there is, `room` is negative: Center then overflows both ends
// alike, and End overflows the start.
float Shift(LayoutGroup::Align align, float room) {
  return align == LayoutGroup::Align::Start    ? 0
         : align == LayoutGroup::Align::Center ? room / 2
                                               : room;
}

}  // namespace

EXPOSE(LayoutGroup, direction, spacing, left, right, top, bottom, cell, columns, rows, byColumns,
       wideFirst, align, crossAlign, stretch, fitWidth, fitHeight, minSize, maxSize)

void LayoutGroup::Changed() { Host().RequestLayout(); }

void LayoutGroup::Fit(SceneObject& object, bool width, bool height) {
  // Leaves an object alone whose layout is of another type or is disabled.
  if (object.GetLayout() && !GroupOf(&object)) return;
  auto* group = object.GetLayout() ? static_cast<LayoutGroup*>(object.GetLayout())
                                   : object.Add<LayoutGroup>();
  // Fitting is only ever added here: asking for the width does not undo a height asked for
  // earlier.
  group->fitWidth = group->fitWidth || width;
  group->fitHeight = group->fitHeight || height;
  group->Changed();
}

// A child without a size follows its content from now on.
void LayoutGroup::FitEmpty(SceneObject& child) const {
  const LayoutGroup* group = GroupOf(&child);
  const auto isEmpty = [&](int axis, bool fits) {
    // A child that fits already, shares the rest along the line, has a size or has nothing to show
    // is left as it is.
    return !fits && !(axis == Along() && ShareOf(child, axis) > 0) && At(child.Size(), axis) <= 0 &&
           Preferred(child, axis, child.Width()) > 0;
  };
  const bool wide = isEmpty(0, group && group->fitWidth);
  const bool high = isEmpty(1, group && group->fitHeight);
  if (wide || high) Fit(child, wide, high);
}

// A grid decides both axes. A line decides along itself only for children that share the rest, and
// across itself for stretched or pinned ones.
bool LayoutGroup::Rules(const SceneObject& child, int axis) const {
  if (direction == Direction::Grid) return true;
  return axis == Along() ? ShareOf(child, axis) > 0 : stretch || MarginOf(child, axis).pinned;
}

bool LayoutGroup::Fits(int axis) const {
  if (!(axis == 0 ? fitWidth : fitHeight)) return false;
  const LayoutGroup* above = GroupAround(Host());
  // A group above that sets this size wins over the fit flag; otherwise each would overwrite the
  // other.
  return !above || !above->Rules(Host(), axis);
}

bool LayoutGroup::IsAsked(int axis) const {
  if (Fits(axis)) return true;
  const LayoutGroup* above = GroupAround(Host());
  // A size ruled from above can still matter: a stretched row in a column that fits its width
  // helps to decide how wide the column becomes. So the question passes up through lines until a
  // fitting group is found or the chain ends.
  return above && above->IsLine() && above->Rules(Host(), axis) && above->IsAsked(axis);
}

Layout* LayoutGroup::Above() const {
  return IsAsked(0) || IsAsked(1) ? GroupAround(Host()) : nullptr;
}

// ---- What the content wants ---------------------------------------------------------------------

float LayoutGroup::PreferredWidth() {
  // Either measuring method may be the first after `measured_` is cleared, so each drops both
  // remembered widths. NAN equals nothing, which also makes the next height count as unknown.
  if (!std::exchange(measured_, true)) wantedWidth_ = forWidth_ = NAN;
  if (std::isnan(wantedWidth_)) wantedWidth_ = Content(0, Host().Width());
  return wantedWidth_;
}

float LayoutGroup::PreferredHeight(float width) {
  if (!std::exchange(measured_, true)) wantedWidth_ = forWidth_ = NAN;
  // The height is kept for one width only; asking with another one measures again.
  if (forWidth_ != width) {
    wantedHeight_ = Content(1, width);
    forWidth_ = width;
  }
  return wantedHeight_;
}

float LayoutGroup::Content(int axis, float width) const {
  const float inner = width - left - right;
  if (direction == Direction::None) {
    Graphic* graphic = Host().GetGraphic();
    const float wanted = graphic ? graphic->AskPreferred(axis, inner) : -1;
    // A negative wish means no content and is passed on without padding, so that callers can tell
    // it from an empty size.
    return wanted < 0 ? -1 : std::ceil(wanted) + At(Padding(), axis);
  }
  std::vector<Part> parts = Parts();
  if (direction == Direction::Grid) {
    const Vec2 room{inner, Host().Height() - top - bottom};
    const Cells cells = CellsFor(static_cast<int>(parts.size()), room);
    return At(cells.Total(spacing) + Padding(), axis);
  }
  // Widths are sized even when the height is asked for, since each child's height is taken at its
  // own width. The NAN room lets every child have what it wants.
  SizeParts(parts, 0, axis == 0 ? NAN : inner);
  if (axis == 1) SizeParts(parts, 1, NAN);
  return Total(parts, axis) + At(Padding(), axis);
}

float LayoutGroup::Fitted(int axis, float width) {
  float size = axis == 0 ? PreferredWidth() : PreferredHeight(width);
  // Without content the present size stays, and the limits are not applied.
  if (size < 0) return At(Host().Size(), axis);
  const float most = At(maxSize, axis);
  if (most > 0 && size > most) {
    Graphic* graphic = axis == 0 && direction == Direction::None ? Host().GetGraphic() : nullptr;
    const float padding = left + right;
    // The graphic is asked again inside the limit, which can end narrower than `most`. With a
    // limit of 300 and paddings of 20 together, it gets 280 and the paddings are added back.
    size = graphic ? std::ceil(graphic->WidthWithin(most - padding)) + padding : most;
  }
  // Applied last, so the minimum wins if it is larger than the maximum.
  return std::max(size, At(minSize, axis));
}

float LayoutGroup::OwnSize(const SceneObject& object, int axis, float width) {
  LayoutGroup* group = GroupOf(&object);
  if (group && group->Fits(axis)) return group->Fitted(axis, width);
  const float size = At(object.Size(), axis);
  // A set size comes before the wish of the content; with neither, the result is 0.
  return size > 0 ? size : std::ceil(std::max(Preferred(object, axis, width), 0.f));
}

std::vector<LayoutGroup::Part> LayoutGroup::Parts() const {
  std::vector<Part> parts;
  parts.reserve(static_cast<size_t>(Host().ChildCount()));
  for (int i = 0; i < Host().ChildCount(); ++i)
    if (SceneObject* child = Host().Child(i); child->ActiveSelf() && !child->IgnoresLayout())
      parts.push_back({child, {}});
  return parts;
}

// Axis 0 must be done before axis 1, because `part.size.x` is the width at which heights are asked
// for.
bool LayoutGroup::SizeParts(std::vector<Part>& parts, int axis, float room) const {
  const float gap = At(spacing, axis);
  // One gap is added in advance since each child takes one off, the last included. With room 300,
  // gap 10, two children of 50 and one that shares, 310 - 60 - 60 - 10 leaves 180 for the third.
  float rest = room + gap, shares = 0;
  for (Part& part : parts) {
    const SceneObject& child = *part.child;
    const float margin = MarginOf(child, axis).Both();
    float& size = At(part.size, axis);
    if (!Rules(child, axis))
      size = OwnSize(child, axis, part.size.x);
    else if (std::isnan(room))
      size = std::ceil(std::max(Preferred(child, axis, part.size.x), 0.f));
    else if (axis == Along())
      shares += ShareOf(child, axis);
    else
      size = std::max(room - margin, 0.f);
    rest -= margin + size + gap;
  }
  // This is also the way out without a room: the NAN branch counts no shares, so `rest` is not
  // used.
  if (shares == 0) return false;
  for (Part& part : parts)
    if (const float share = ShareOf(*part.child, axis); share > 0)
      At(part.size, axis) = std::max(rest, 0.f) * share / shares;
  return true;
}

float LayoutGroup::Total(const std::vector<Part>& parts, int axis) const {
  float sum = 0, most = 0;
  for (const Part& part : parts) {
    const float size = At(part.size, axis) + MarginOf(*part.child, axis).Both();
    sum += size + At(spacing, axis);
    most = std::max(most, size);
  }
  // Across the line the largest child counts; along it the gap behind the last one is taken off
  // again.
  return axis != Along() ? most : parts.empty() ? 0 : sum - At(spacing, axis);
}

// ---- Places -------------------------------------------------------------------------------------

void LayoutGroup::Arrange() {
  if (!IsEnabled()) return;
  // The width is set first because the height is then measured at the host's new width.
  if (Fits(0)) Host().SetWidth(Fitted(0, 0));
  if (Fits(1)) Host().SetHeight(Fitted(1, Host().Width()));
  if (direction == Direction::Grid)
    ArrangeGrid();
  else if (direction != Direction::None)
    ArrangeLine();
}

void LayoutGroup::ArrangeLine() {
  const int along = Along(), across = 1 - along;
  std::vector<Part> parts = Parts();
  // Must come before the sizing: a child that starts to fit here is then measured as a fitting
  // group.
  for (const Part& part : parts) FitEmpty(*part.child);
  const Vec2 room = Host().Size() - Padding();
  // Braces evaluate from left to right, so the widths are ready when the heights are sized.
  const bool isShared[] = {SizeParts(parts, 0, room.x), SizeParts(parts, 1, room.y)};

  // Sharing children use up what is left, so there is nothing to align.
  float at = isShared[along] ? 0 : Shift(align, At(room, along) - Total(parts, along));
  for (const auto& [child, size] : parts) {
    const Margin before = MarginOf(*child, along), beside = MarginOf(*child, across);
    // Margins are part of what a child occupies, so alignment across moves it only within what
    // they leave.
    const float free = At(room, across) - beside.Both() - At(size, across);
    Vec2 place{left, top};
    At(place, along) += at + before.before;
    At(place, across) += beside.before + Shift(crossAlign, free);
    Place(*child, place, size);
    at += before.Both() + At(size, along) + At(spacing, along);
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
  // Rounds up: seven children in threes need (7 + 3 - 1) / 3 = 3 lines.
  const auto part = [](int count, int by) { return (count + by - 1) / by; };
  Cells cells;
  cells.size = cell;
  if (children == 0) return cells;
  if (columns > 0) {
    // With `wideFirst` the full number of columns stays even for fewer children, so that the first
    // can spread over the empty ones.
    cells.columns = wideFirst ? columns : std::min(columns, children);
    // Gaps come off before the division: 320 with three columns and gaps of 10 gives cells of 100.
    if (stretch)
      cells.size.x =
          (room.x - spacing.x * static_cast<float>(columns - 1)) / static_cast<float>(columns);
    cells.rows = part(children, columns);
  } else if (rows > 0) {
    cells.rows = std::min(rows, children);
    cells.columns = part(children, rows);
  } else if (byColumns) {
    // A height that follows the content sets no limit to wrap at, so all children go into one
    // column.
    cells.rows = fitHeight ? children : std::min(fitting(room.y, cell.y, spacing.y), children);
    cells.columns = part(children, cells.rows);
  } else {
    cells.columns = fitWidth ? children : std::min(fitting(room.x, cell.x, spacing.x), children);
    cells.rows = part(children, cells.columns);
  }
  return cells;
}

void LayoutGroup::ArrangeGrid() {
  const std::vector<Part> parts = Parts();
  if (parts.empty()) return;
  const Vec2 room = Host().Size() - Padding();
  const Cells cells = CellsFor(static_cast<int>(parts.size()), room);
  const Vec2 free = room - cells.Total(spacing);
  const Vec2 start{left + Shift(align, free.x), top + Shift(crossAlign, free.y)};
  const int line = std::max(1, byColumns ? cells.rows : cells.columns);
  // From here on `left` counts empty cells and hides the padding of that name, which `start` has
  // already used.
  const int left = wideFirst ? cells.columns * cells.rows - static_cast<int>(parts.size()) : 0;
  for (int n = 0; const Part& part : parts) {
    const int column = byColumns ? n / line : n % line, row = byColumns ? n % line : n / line;
    const Vec2 index{static_cast<float>(column), static_cast<float>(row)};
    const Vec2 more{n == 0 ? static_cast<float>(left) * (cells.size.x + spacing.x) : 0, 0};
    Place(*part.child, start + index * (cells.size + spacing), cells.size + more);
    // The first child also uses up the places it spreads over. Four children in three columns
    // leave two cells empty: the first spans three cells, `n` jumps to 3, and the others fill the
    // second row.
    n += n == 0 ? 1 + left : 1;
  }
}

}  // namespace engine
